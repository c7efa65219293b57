import type { FishingPerspective } from '../../../client/src/room/FishingPerspective';
import type { SceneNode } from '../../../engine/index';
import type { Point } from '../../src/records/geometry';
import type { FishPose } from './fish';

/**
 * Turns a fish to face from `at` to `next`. Players at the upper edge see the field flipped, and no fish may swim on its
 * back there: its pose is that of the way they see, flipped back.
 */
export function turnFish(
  node: SceneNode,
  { mirrored, point }: FishingPerspective,
  at: Point,
  next: Point,
  poseFor: (at: Point, next: Point) => FishPose,
): FishPose {
  const pose = mirrored ? poseFor(point(at), point(next)) : poseFor(at, next);
  const { rotation = 0, scale = 1, flipX = false, flipY = false } = pose;
  node.scale(flipX ? -scale : scale, flipY === mirrored ? scale : -scale).rotation = mirrored ? -rotation : rotation;
  return pose;
}
