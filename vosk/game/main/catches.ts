import type { Message } from '../../../v2/client/vosk-tolmo-adapter/hosted/game';
import type { VoskBossPoint } from '../../../v2/src/vosk/boss/boss-display';
import { CoinEffectData, CoinManager } from '../awards/CoinManager';
import { showBigWin } from '../awards/prizes';
import { flyEnvelope } from '../bonus/envelope-flight';
import { BONUS } from '../bonus/codes';
import { turnWinWheel } from '../bonus/win-wheel';
import { model } from '../room/GameModel';
import { after } from '../room/TimerManager';
import { BOSS } from '../sea/CourtFishManager';
import { FALL_SECONDS } from '../sea/farewells';
import { FishManager } from '../sea/FishManager';
import type { GameMain } from './GameMain';
import { startBonus, type HitFish } from './shots';

/** Game 38002 is told more of its fish. */
interface Catch extends HitFish {
  /** What the wheel multiplied the prize by. */
  readonly rr?: number;
  /** What the boss pays besides, in coins, and where it falls. */
  readonly bp?: number;
  readonly bps?: readonly VoskBossPoint[];
  /** What the fish itself has paid, in coins. */
  readonly voskImmediateReward?: number;
}

/** The boss loses his gold piece by piece as he goes down. */
const SHARE_SECONDS = 0.35;

/** Shows what a shot or a strike has done. */
export function showCatches(main: GameMain, weaponLevel: number, { s, hs, w }: Message): void {
  const [seat, hits, total] = [s as number, hs as readonly Catch[], w as number];
  const manager = FishManager.getInstance();
  const rates = hits.reduce((sum, { r }) => sum + r, 0);
  for (const hit of hits) {
    const { id, r: rate, b: bonus = BONUS.NONE, rr: ratio, bp: extra, bps } = hit;
    const fish = manager.find(id);
    if (!fish) continue;
    const { x, y } = fish.node.position;
    const isDead = rate > 0 || bonus > 0;
    manager.hitFish(fish, id, isDead, rate, bonus);
    if (!isDead) continue;
    const place = { position: { x, y }, seat, isCustom: model.isOwn(seat), type: fish.type };
    const pay = (coin: Partial<CoinEffectData>) =>
      CoinManager.getInstance().showPlayerGetCoin(Object.assign(new CoinEffectData(), place, coin));
    const score = hit.voskImmediateReward ?? (total * rate) / rates;
    if (bonus === BONUS.RED_ENVELOPE) {
      if (!place.isCustom) flyEnvelope(place.position, seat);
      startBonus(main, seat, weaponLevel, hit, place.position);
    } else if (ratio) {
      const showPrize = main.playerInfoUI.seat(seat).keepPrize(score);
      turnWinWheel(place.position, ratio, () => {
        pay({ fishid: id, fishRate: rate, score });
        showPrize();
      });
    } else pay({ fishid: id, fishRate: rate, score });
    if (fish.type === BOSS) {
      const prize = score + (extra ?? 0);
      const showPrize = main.playerInfoUI.seat(seat).keepPrize(prize);
      after(FALL_SECONDS, () => {
        showPrize();
        showBigWin(seat, prize);
      });
    }
    // The page around the game knows this share by its rate.
    for (const [i, { p, ...position }] of (extra ? (bps ?? [{ x, y, p: extra }]) : []).entries()) {
      pay({ type: BOSS, fishRate: 1, score: p, position, wait: (i + 1) * SHARE_SECONDS });
    }
  }
}
