/*
 * Poses a skeleton of its own at a few moments of an animation and joins the corners of the
 * pictures shown into one box. Actors made from the same data are not moved by it.
 */
import { applyAnimation, Skeleton } from '../../../src/skeleton';
import type { DecodedSkeleton } from './decode';

/** How much room a skeleton takes, looked at three times in an animation: many skeletons don't say. */
export function skeletonBounds({ skeleton: data }: DecodedSkeleton, name?: string): { width: number; height: number } {
  const animation = name === undefined ? undefined : data.findAnimation(name);
  // A duration of 1.5 gives 0, 0.5 and 1. Without an animation, or with an unknown name, the
  // skeleton is measured once as it stands at rest.
  const moments = animation?.duration ? [0, 1 / 3, 2 / 3].map((share) => share * animation.duration) : [0];
  const skeleton = new Skeleton(data);
  let [left, bottom, right, top] = [Infinity, Infinity, -Infinity, -Infinity];
  for (const moment of moments) {
    if (animation) applyAnimation(skeleton, animation, moment);
    skeleton.updateWorldTransform();
    for (const slot of skeleton.drawOrder) {
      if (!slot.picture) continue;
      const corners: number[] = [];
      skeleton.worldCorners(slot, slot.picture.corners, corners);
      for (let i = 0; i < corners.length; i += 2) {
        left = Math.min(left, corners[i]!);
        right = Math.max(right, corners[i]!);
        bottom = Math.min(bottom, corners[i + 1]!);
        top = Math.max(top, corners[i + 1]!);
      }
    }
  }
  // The edges are still infinite and crossed if no slot had a picture.
  return right < left ? { width: 0, height: 0 } : { width: right - left, height: top - bottom };
}
