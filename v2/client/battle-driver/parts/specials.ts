/*
 * Builds the special presentation and the dragon bonus with their ties to the rest of the battle.
 * Wheel steps and endings go out as room requests, failures go to `calls.fail`, and fire is
 * stopped through `letGo` or `calls.stopFire`.
 */
import type { PymWheelView } from '../../../src/records/pym';
import { calls } from '../../main';
import { Dragon7001Bonus } from '../../pym/specials/Dragon7001Bonus';
import { Dragon7001Features } from '../../pym/specials/Dragon7001Features';
import { pymPresentationBlocked, pymRewardLayerObscured } from '../blocking';
import type { Scene } from '../driver';
import { abandonFeature, finishFeature, stepWheel } from '../room/feature-steps';
import { letGo } from '../stop-fire';

/** The projection has checked it. */
type WheelReply = Promise<{ state: PymWheelView }>;

/** Ties the special presentation to the authority, the player's fire and whatever else covers the controls. */
export const makeSpecials = (scene: Scene): Dragon7001Features =>
  new Dragon7001Features(scene.design, scene.view, {
    action: (wheel, stage) => stepWheel(wheel, stage) as WheelReply,
    finish: (wheel) => finishFeature(wheel) as WheelReply,
    abandon: abandonFeature,
    fail: (error) => calls.fail(error),
    stop: letGo,
    // Ends the fire only in 'auto' mode; in any other mode a change of the paid cannon leaves it
    // alone.
    paidChange() {
      // A lock stays.
      if (scene.view.pymMode === 'auto') calls.stopFire();
    },
    // Either reason is enough to block the controls. A missing bonus part counts as not blocking.
    controlsBlocked: () => pymPresentationBlocked() || scene.parts.packBonus?.blocking === true,
    // Looked up on each call, and undefined when the cinematics couldn't be made.
    cinematics: () => scene.parts.torvaneCinematics,
  });

export const makeDragonBonus = ({ view, parts }: Scene): Dragon7001Bonus =>
  new Dragon7001Bonus(view.ownerBonusLayer, (...cue) => parts.backgroundShakes?.cue(...cue), pymRewardLayerObscured);
