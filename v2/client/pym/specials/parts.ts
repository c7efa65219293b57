/*
 * Builds the special features and the dragon bonus for a scene and wires them to the rest of the
 * battle through callbacks. Wheel steps and errors go out through these, while blocking and
 * cinematics are asked for at each call.
 */
import type { PymWheelView } from '../../../src/records/pym';
import { pymPresentationBlocked, pymRewardLayerObscured } from '../../battle-driver/blocking';
import { showMode } from '../../battle-driver/controls/attack-mode';
import { driver, type Scene } from '../../battle-driver/driver';
import { finishFeature, stepWheel } from '../../battle-driver/room/feature-steps';
import { calls, state } from '../../main';
import { Dragon7001Bonus } from './Dragon7001Bonus';
import { Dragon7001Features } from './Dragon7001Features';

/** The projection has checked it. */
type WheelReply = Promise<{ state: PymWheelView }>;

/** Ties the special presentation to the authority, the player's fire and whatever else covers the controls. */
export const makeSpecials = (scene: Scene): Dragon7001Features =>
  new Dragon7001Features(scene.design, scene.view, {
    action: (wheel, stage, attempt) => stepWheel(wheel, stage, attempt) as WheelReply,
    finish: (wheel, attempt) => finishFeature(wheel, attempt) as WheelReply,
    fail: (error) => calls.fail(error),
    stop() {
      state.held = false;
    },
    // Ends automatic fire when the paid cannon changes; the mode display is touched only if it
    // stands on auto.
    paidChange() {
      driver.pymAuto = false;
      if (scene.view.pymMode === 'auto') showMode(scene, 'normal');
    },
    // A scene without a pack bonus counts as not blocking.
    controlsBlocked: () => pymPresentationBlocked() || scene.parts.packBonus?.blocking === true,
    cinematics: () => scene.parts.torvaneCinematics,
  });

/**
 * A cue is dropped while the scene has no background shakes.
 */
export const makeDragonBonus = ({ view, parts }: Scene): Dragon7001Bonus =>
  new Dragon7001Bonus(view.ownerBonusLayer, (...cue) => parts.backgroundShakes?.cue(...cue), pymRewardLayerObscured);
