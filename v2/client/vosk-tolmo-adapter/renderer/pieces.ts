/*
 * Puts together the parts that sync single effects of the game: lightning, chains, laser, waves,
 * the boss and immediate captures. Each one is wrapped so that it is installed at the first
 * `get()`, and its disposal joins the room's undos only then. The makers look up the scripts and
 * managers they need when they run, so a room that never asks for a piece never touches them.
 */
import type { Constructor } from '../../vosk-page/game-engine';
import type { BulletScript, Coin } from '../hosted/game';
import type { LightManager } from '../hosted/lightning';
import { installTolmoWdBossSync, type BonusComingWave } from '../syncs/boss-sync';
import { installVoskLaserPresentation } from '../syncs/laser';
import { installTolmoQvLightningEffects } from '../syncs/lightning-effects';
import { installTolmoLightningSync } from '../syncs/lightning-sync';
import { installTolmoWaveSync } from '../syncs/wave-sync';
import type { FishBook } from './fish/FishBook';
import { installWdImmediateCapture } from './impacts/immediate-capture';
import { showEvidence } from './room/diagnostics';
import type { HostedRoom } from './room/HostedRoom';
import { OnDemand } from './room/OnDemand';

/** What keeps single shows of the game in step with the authority. Most rooms never see them all. */
export function createPieces(room: HostedRoom, book: FishBook) {
  const { game, main, fishManager, now, undos } = room;
  const hasSeatNodes = game === 38001;
  // All pieces share the room's undos, so undoing the room also disposes of those that were made.
  const onDemand = <Piece extends { dispose(): void }>(make: () => Piece) => new OnDemand(undos, make);
  return {
    lightning: onDemand(() => {
      const bullet = room.ownScript<Constructor<BulletScript>>('Bullet');
      return installTolmoLightningSync(room.manager('BulletManager'), bullet, hasSeatNodes, now, room.cloneNode);
    }),
    chains: onDemand(() => {
      // `cloneNode` is handed over without its room, which works because it is an arrow function.
      const manager = room.ownScript<Constructor<LightManager> & { getInstance(): LightManager }>('LightManager');
      return installTolmoQvLightningEffects(manager, room.cloneNode);
    }),
    laser: onDemand(() =>
      installVoskLaserPresentation(
        room.manager('BulletManager'),
        room.manager('TimerManager'),
        room.engine,
        hasSeatNodes,
      ),
    ),
    waves: onDemand(() => installTolmoWaveSync(main, fishManager, room.manager('TimerManager'), room.engine.Animation)),
    boss: onDemand(() => {
      // The boss turns round with the stage of the two far seats.
      showEvidence(room, '__voskBossFlip', () => () => room.info.isFlip);
      // `book.get` is passed on by itself below, so it must not rely on being called as a method
      // of the book.
      const title = room.ownScript<Constructor<BonusComingWave>>('BonusComingWave');
      return installTolmoWdBossSync(main, fishManager, book.get, title, now);
    }),
    immediateCapture: onDemand(() => {
      // Does nothing in a game whose bullet manager has no such method.
      const cancelLocks = (fishId: number) => room.manager('BulletManager').cancellockFishBullet?.(fishId);
      const coins = {
        // Looked up for each coin: others may watch the coins by then.
        showPlayerGetCoin: (coin: Coin) => room.manager('CoinManager').showPlayerGetCoin(coin),
        // Makes an instance of the game's own coin class each time, so no two captures share a
        // record.
        makeCoin: () => new (room.script<Constructor<Coin>>('WDSetting', 'CoinEffectData'))(),
        makePosition: (x: number, y: number) => new room.engine.Vec2(x, y),
      };
      return installWdImmediateCapture(main, fishManager, cancelLocks, coins, room.init.ownSeat);
    }),
  };
}
