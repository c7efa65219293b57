/*
 * Connects the bonus games to the room's requests, the server's clock and the shaking background.
 * States and captures come in through `sync` and `capture`, and the player's steps go out through
 * `stepBonus` and `finishFeature`, whose untyped replies are cast here. What the games cover or
 * still owe is read back through the getters.
 */
import type { SourceBonusState } from '../../../src/records/pym-bonus';
import { calls, state } from '../../main';
import { SourcePackBonus } from '../../pym/bonus/SourcePackBonus';
import type { BonusReply } from '../../pym/bonus/StepRelay';
import { serverTime, type Scene } from '../driver';
import { abandonFeature, finishFeature, stepBonus } from '../room/feature-steps';
import { letGo } from '../stop-fire';
import type { Roles } from './roles';

/** How the battle's driver calls the bonus games beside the wheel. The projection has checked all states. */
export function makePackBonus({ design, parts }: Scene): Roles['packBonus'] {
  const bonus = new SourcePackBonus(design, {
    own: () => state.route?.sessionId,
    action: (feature, stage, choice) => stepBonus(feature, stage, choice) as BonusReply,
    finish: (feature) => finishFeature(feature) as BonusReply,
    abandon: abandonFeature,
    stop: letGo,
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
    // These are getters because the bonus changes long after this object is made; plain fields
    // would keep their first values.
    get blocking() {
      return bonus.blocking;
    },
    get presenting() {
      return bonus.presenting;
    },
    get unseen() {
      return bonus.unseen;
    },
    get obscuring() {
      return bonus.presenting;
    },
  };
}
