import type { Armature } from '../art';

/** How long one round of an animation takes at the armature's pace, in milliseconds; 0 for one that it lacks. */
export function labelLength({ animation }: Armature, label: string): number {
  const seconds = animation.animations[label]?.duration ?? 0;
  return Math.max(0, (seconds * 1000) / (animation.timeScale || 1));
}
