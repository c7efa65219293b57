import type { Armature } from './runtime';

/**
 * Stands an armature still at a moment of an animation, from where the state's `currentTime` moves it. The runtime never
 * changes a part's picture in an animation that hasn't run, so this one runs first, for no time at all.
 */
export function standStill(armature: Armature, label: string, seconds = 0) {
  const state = armature.animation.gotoAndPlayByTime(label, seconds, 1);
  armature.advanceTime(0);
  state?.stop();
  return state;
}
