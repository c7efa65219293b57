/*
 * Plays the opening burst, the warning, the explosion, the coin rain and the result around a boss.
 * `scene` opens or closes the burst when the boss comes or goes, and `tick` draws it until it has
 * ended. `die` starts the effects of a kill and names the winner from what `scene` has gathered.
 * Effects whose art is missing are left out.
 */
import type { Point } from '../../../../../engine/index';
import type { VoskHit, VoskScene } from '../../../../src/vosk/records';
import {
  createPelkoDragonKill,
  createPelkoDragonResult,
  createPelkoDragonWarning,
} from '../../art/effects/pelko/banners';
import { createPelkoCoinRain } from '../../art/effects/pelko/coin-rain';
import { effectNode } from '../../art/effects/room-effect';
import { createBurst, type Burst } from '../../art/models/burst';
import { STAGE } from '../../art/stage';
import { AMOUNT } from '../../room/seats/Seats';
import { isBossHere } from '../../room/events/Boss';
import type { VoskPart } from '../../room/joins';
import type { VoskPond } from '../../room/VoskPond';

const RESULT_AFTER_MS = 3000;

/** What is seen around the dragon of game 38003: the light that it comes from, and what its death brings. */
export class Dragon implements VoskPart {
  private isHere = false;
  /** Who was last at each seat: a shot may hit after its player has left. */
  private readonly names = new Map<number, string>();
  private opening: { readonly burst: Burst; readonly born: number } | undefined;

  constructor(private readonly room: VoskPond) {}

  scene(scene: VoskScene): void {
    for (const { seat, displayName } of scene.members) this.names.set(seat, displayName);
    const isHere = isBossHere(scene);
    // Without this, each further scene with the boss in it would start the opening again.
    if (isHere === this.isHere) return;
    this.isHere = isHere;
    if (isHere) this.open(scene);
    else this.close();
  }

  /** Players who enter later see the rest of it. */
  private open({ bossLifecycle, roomStatus, at }: VoskScene): void {
    const { art, effects, time, depth } = this.room;
    const { pelkoDragonOpening: opening, pelkoSpecialFx: fx } = art;
    // How long the boss has been here, never below 0. If it came at 10000 and the scene is of
    // 12500, the burst counts as born 2500 ms ago and the warning is handed the same 2500. Without
    // any time of arrival both start from 0.
    const elapsed = Math.max(0, at - (bossLifecycle?.spawnAt ?? roomStatus?.st ?? at));
    // The burst of an earlier boss may still be closing; its node would stay behind once `opening`
    // is overwritten.
    this.end();
    if (opening) {
      const node = this.middle('dragon-opening');
      this.opening = { burst: createBurst(node, opening, depth), born: time.now() - elapsed };
    }
    const warning = fx && createPelkoDragonWarning(effects.layer, fx);
    if (warning) effects.animateRoomEffect(warning, elapsed);
  }

  private close(): void {
    // The burst isn't removed here: `tick` goes on drawing it and destroys it when it reports its
    // end. Times are counted from its birth, as in `tick`.
    if (this.opening) this.opening.burst.close(this.room.time.now() - this.opening.born);
  }

  private end(): void {
    this.opening?.burst.node.destroy();
    this.opening = undefined;
  }

  tick(now: number): void {
    if (!this.opening) return;
    const { burst, born } = this.opening;
    if (burst.ended(now - born)) this.end();
    else burst.draw(now - born);
  }

  private middle(name: string) {
    return effectNode(this.room.effects.layer, name).at(STAGE.width / 2, STAGE.height / 2);
  }

  /** Somebody has caught it at that point. */
  die({ reward }: VoskHit, seat: number, at: Point): void {
    const { room } = this;
    const { art, effects, depth, play } = room;
    const { pelkoSpecialFx: fx, pelkoDragonExplosion: explosion, pelkoCoinRain: rain } = art;
    this.close();
    if (explosion) effects.animateRoomEffect(createBurst(this.middle('dragon-explosion'), explosion, depth));
    if (rain) effects.animateRoomEffect(createPelkoCoinRain(effects.layer, rain));
    // The plain title stands in only where `pelkoSpecialFx` is missing; then there is no kill
    // banner and no result either.
    const title = fx ? undefined : art.effects.get('pelkoBoss');
    if (title) effects.animate(effects.layer, title, at);
    if (!fx) return;
    effects.animateRoomEffect(createPelkoDragonKill(effects.layer, fx));
    play(fx.dragonKilledSound);
    // Read now and not after the wait, so a newcomer at the seat within those 3000 ms isn't named
    // as the winner.
    const winner = this.names.get(seat);
    if (winner === undefined || !AMOUNT.test(reward)) return;
    room.showPrizeIn(RESULT_AFTER_MS, seat, reward, () => {
      effects.animateRoomEffect(createPelkoDragonResult(effects.layer, fx, winner, reward));
      play(fx.resultSound);
    });
  }
}
