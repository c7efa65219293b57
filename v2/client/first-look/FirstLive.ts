/*
 * Passes nets and lightning to one shared `FishingLiveEffects`, so a single `tick` moves both on
 * and a single `clear` ends both. The owner has to keep calling `tick` with the same clock that it
 * gives as `now`.
 */
import { FishingLiveEffects } from '../../../client/src/fishing/effects/FishingLiveEffects';
import { playOriginalLightning } from '../../../client/src/fishing/effects/FishingOriginalLightning';
import type { SceneNode } from '../../../engine/index';
import type { Point } from '../../src/records/geometry';
import type { ShotEvent } from '../battle-base/shot-event';
import { FIRST_LOOK } from '../battle-driver/first-look';

/** Nets where shots have hit, and the lightning between captured fish. */
export class FirstLive {
  private readonly effects: FishingLiveEffects;

  constructor(parent: SceneNode) {
    this.effects = new FishingLiveEffects(parent);
  }

  net(effect: string, { x, y }: Point, now: number, { id, seat, scale }: { id: string; seat: number; scale: number }) {
    // The net table is read at each hit, so it need not be there when this object is made.
    this.effects.play(effect, id, seat, x, y, now, 0, 0, scale, FIRST_LOOK.nets);
  }

  lightning(event: ShotEvent, now: number): void {
    playOriginalLightning(this.effects, event, now);
  }

  tick(now: number): void {
    this.effects.tick(now);
  }

  clear(): void {
    this.effects.clear();
  }
}
