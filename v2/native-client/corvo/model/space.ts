import { corvoCameraZ, CORVO_PLANE } from '../../../src/mirror-corvo/geometry';
import type { Vector3 } from '../../../src/mirror-corvo/source';
import type { CorvoPose } from '../../../src/mirror-corvo/world/pose';
import type { Point } from '../../../src/records/geometry';

const MIDDLE = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2 };

/** Where the eye sees a point of the room, on the plane with y downwards. */
export function seenPoint({ x, y, z }: Vector3): Point {
  const near = corvoCameraZ / Math.max(1, corvoCameraZ - z);
  return { x: MIDDLE.x + (x - MIDDLE.x) * near, y: MIDDLE.y - (y - MIDDLE.y) * near };
}

export const isBeforeEye = ({ z }: Vector3): boolean => z < corvoCameraZ - 1;

/** A vector of a model as it lies in the room. */
export const turned = (
  { right, up, forward }: Pick<CorvoPose, 'right' | 'up' | 'forward'>,
  x: number,
  y: number,
  z: number,
): Vector3 => ({
  x: right.x * x + up.x * y + forward.x * z,
  y: right.y * x + up.y * y + forward.y * z,
  z: right.z * x + up.z * y + forward.z * z,
});
