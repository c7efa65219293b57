import type { Armature } from '../art/skeletal/runtime';

/** Holds an armature at a time of an animation. The pose shows with the armature's next step. */
export function poseArmature({ animation }: Armature, label: string, seconds: number): void {
  const held = animation.lastAnimationState;
  // Starting an animation anew for each frame would build all its timelines again.
  if (held?.name === label && !held.isPlaying) held.currentTime = seconds;
  else animation.gotoAndStopByTime(label, seconds);
}
