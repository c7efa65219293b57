import type { SceneNode } from '../../../../engine/index';
import { poseArmature } from '../art/armature';
import type { Armature } from '../art/skeletal/runtime';

const FRAME_RATE = 30;

/** Plays a screen dragon's flight in step with its pose, whole frame by whole frame. */
export interface TorvaneScreenPlayback {
  /** -1 before the first. */
  readonly frame: number;
  draw(seconds: number, ended: boolean): void;
}

export function createTorvaneScreenPlayback(armature: Armature, label: string): TorvaneScreenPlayback {
  const rate = armature.armatureData.frameRate || FRAME_RATE;
  const node = armature.display as SceneNode;
  let frame = -1;
  // The pack's clock must not move the dragon.
  armature.animation.stop();
  return {
    get frame() {
      return frame;
    },
    draw(seconds, ended) {
      node.visible = !ended;
      if (ended) return;
      const next = Math.floor(Number.isFinite(seconds) ? Math.max(0, seconds) * rate : 0);
      if (next === frame) return;
      frame = next;
      poseArmature(armature, label, frame / rate);
      armature.animation.stop();
    },
  };
}
