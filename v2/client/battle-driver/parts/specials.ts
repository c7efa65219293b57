import type { PymWheelView } from '../../../src/records/pym';
import { calls, state } from '../../main';
import { Dragon7001Features } from '../../pym/specials/Dragon7001Features';
import { pymPresentationBlocked } from '../blocking';
import { showMode } from '../controls/attack-mode';
import { driver, type Scene } from '../driver';
import { finishFeature, stepWheel } from '../room/feature-steps';

/** The projection has checked it. */
type WheelReply = Promise<{ state: PymWheelView }>;

/** The special presentation, tied to the authority, the player's fire and whatever else covers the controls. */
export const makeSpecials = (scene: Scene): Dragon7001Features =>
  new Dragon7001Features(scene.design, scene.view, {
    action: (wheel, stage, attempt) => stepWheel(wheel, stage, attempt) as WheelReply,
    finish: (wheel, attempt) => finishFeature(wheel, attempt) as WheelReply,
    fail: (error) => calls.fail(error),
    stop: () => {
      state.held = false;
    },
    paidChange() {
      driver.pymAuto = false;
      if (scene.view.pymMode === 'auto') showMode(scene, 'normal');
    },
    controlsBlocked: () => pymPresentationBlocked() || scene.parts.packBonus?.blocking === true,
    cinematics: () => scene.parts.torvaneCinematics,
  });
