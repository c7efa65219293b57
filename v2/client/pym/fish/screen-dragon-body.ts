import type { SceneNode } from '../../../../engine/index';
import type { PymArmatureActor } from '../art/actors';
import type { FishBody } from './fish-body';
import { torvaneDeathShift, TORVANE_FADE_DELAY_MS } from './torvane-death';
import { createTorvaneScreenPlayback } from './TorvaneScreenPlayback';

/** A screen dragon shows the moment of its flight that its pose names. Dying, it holds that pose and shakes. */
export function screenDragonBody(actor: PymArmatureActor, label: string, parent: SceneNode): FishBody {
  const { armature, node } = actor;
  const playback = createTorvaneScreenPlayback(armature, label);
  let y = 0;
  return {
    draw: ({ pose }) => playback.draw(pose.animationTimeSeconds ?? 0, pose.ended === true),
    die(death) {
      armature.animation.stop();
      node.visible = true;
      y = parent.y;
      return { exact: armature.animation.hasAnimation(death), delayMs: TORVANE_FADE_DELAY_MS };
    },
    tickDeath(ms) {
      parent.y = y + torvaneDeathShift(ms);
    },
    dispose: () => actor.dispose(),
  };
}
