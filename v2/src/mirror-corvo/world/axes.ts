import type { Vector3 } from '../source';

/** A model's own directions in the world. */
export interface CorvoAxes {
  right: Vector3;
  up: Vector3;
  forward: Vector3;
}

export const identityAxes = (): CorvoAxes => ({
  right: { x: 1, y: 0, z: 0 },
  up: { x: 0, y: 1, z: 0 },
  forward: { x: 0, y: 0, z: 1 },
});

/** Axes of a fish that heads along a vector and keeps its sides level. */
export function axesAlong({ x, y, z }: Vector3): CorvoAxes {
  const level = Math.hypot(z, x);
  if (level === 0 || x * x + y * y + z * z < 1e-12) return identityAxes();
  const right = { x: z / level, y: 0, z: -x / level };
  const up = { x: y * right.z - z * right.y, y: z * right.x - x * right.z, z: x * right.y - y * right.x };
  return { right, up, forward: { x, y, z } };
}
