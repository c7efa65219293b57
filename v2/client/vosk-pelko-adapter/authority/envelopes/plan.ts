import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { FishId } from '../../hosted/fish';
import type { PelkoPush } from '../../renderer/PelkoDriver';
import type { RoarAward } from '../../syncs/roar/award';
import type { ProjectilePose } from '../../syncs/shots/projectile-pose';

/**
 * What one envelope will do to the game. It is made and checked as a whole before anything of it is done, so that a bad
 * envelope leaves no trace.
 */
export interface Plan {
  readonly pushes: PelkoPush[];
  /** The fish that come into the game with a message. */
  readonly brings: Map<PelkoPush, readonly VoskSceneFish[]>;
  /** Fish that leave without being caught. */
  readonly removed: FishId[];
  /** Fish that move by a clock of their own. */
  readonly bosses: VoskSceneFish[];
  readonly bombs: VoskSceneFish[];
  /** New shots, or all of them. */
  shots: readonly ProjectilePose[];
  hasAllShots: boolean;
  roar?: RoarAward;
}

export const emptyPlan = (): Plan => ({
  pushes: [],
  brings: new Map(),
  removed: [],
  bosses: [],
  bombs: [],
  shots: [],
  hasAllShots: false,
});

export function planPush({ pushes, brings }: Plan, push: PelkoPush, fish?: readonly VoskSceneFish[]): void {
  pushes.push(push);
  if (fish) brings.set(push, fish);
}
