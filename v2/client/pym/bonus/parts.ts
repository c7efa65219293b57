/*
 * Joins one `SourcePackBonus` to the battle's driver. What the bonus needs from outside, such as
 * steps, the finish, errors and the server's clock, goes through the callbacks given to its
 * constructor. What the driver wants of it, such as `sync` and `tick`, goes through the returned
 * object, which keeps no state of its own.
 */
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { serverTime, type Scene } from '../../battle-driver/driver';
import type { Roles } from '../../battle-driver/parts/roles';
import { finishFeature, stepBonus } from '../../battle-driver/room/feature-steps';
import { calls, state } from '../../main';
import { SourcePackBonus } from './SourcePackBonus';
import type { BonusReply } from './StepRelay';

/** How the battle's driver calls the bonus games of 7003 and 7004. The projection has checked all states. */
export function makePackBonus({ design, parts }: Scene): Roles['packBonus'] {
  const bonus = new SourcePackBonus(design, {
    // Read anew at each call, so a change of route is noticed; undefined while there is no route.
    own: () => state.route?.sessionId,
    action: (feature, stage, choice, attempt) => stepBonus(feature, stage, choice, attempt) as BonusReply,
    finish: (feature, attempt) => finishFeature(feature, attempt) as BonusReply,
    stop() {
      state.held = false;
    },
    fail: (error) => calls.fail(error),
    clock: () => serverTime(),
    shake: (...cue) => parts.backgroundShakes?.cue(...cue),
  });
  return {
    sync: (states) => bonus.sync(states as SourceBonusState[]),
    capture: (capture) => bonus.capture(capture),
    tick: () => bonus.tick(),
    clear: () => bonus.clear(),
    evidence: () => bonus.evidence(),
    // A getter, since a plain property would keep the value from the moment the object was made.
    get blocking() {
      return bonus.blocking;
    },
    get presenting() {
      return bonus.presenting;
    },
    get obscuring() {
      return bonus.presenting;
    },
  };
}
