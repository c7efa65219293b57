import type { SceneNode } from '../../../../../engine/index';
import type { Point } from '../../../../src/records/geometry';
import type { PymArmatureActor } from '../../art';
import type { RollSounds } from './RollSounds';

/** What all acts of a roll share. Places are where the player sees them. */
export interface RollStageSet {
  readonly root: SceneNode;
  /** Where the boss was caught, and the cannon that caught it. */
  readonly from: Point;
  readonly cannon: Point;
  readonly sounds: RollSounds;
  /** Shakes the sea; `name` tells the shakes of a roll apart. */
  shake(name: string, now: number): void;
}

/** One thing that a roll shows. */
export interface Act {
  /** `ms` counts from the roll's start and stands still while something covers it. */
  tick(ms: number, now: number): void;
  dispose(): void;
  /** Moved by the pack's clock; it rests with the roll. */
  readonly figure?: PymArmatureActor;
}

/** Runs its work the first time it is asked. */
export function once<Given extends unknown[]>(work: (...given: Given) => void): (...given: Given) => void {
  let done = false;
  return (...given) => {
    if (done) return;
    done = true;
    work(...given);
  };
}
