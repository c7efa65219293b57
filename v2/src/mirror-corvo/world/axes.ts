import type { Quaternion } from '../../packages/model/space/vector';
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

/** The turn that leads x, y and z to the axes, which are at right angles to each other. */
export function turnOf({ right, up, forward }: CorvoAxes): Quaternion {
  const [r, u, f] = [unit(right), unit(up), unit(forward)];
  const trace = r.x + u.y + f.z;
  if (trace > 0) {
    const s = Math.sqrt(trace + 1) * 2;
    return [(u.z - f.y) / s, (f.x - r.z) / s, (r.y - u.x) / s, s / 4];
  }
  if (r.x > u.y && r.x > f.z) {
    const s = Math.sqrt(1 + r.x - u.y - f.z) * 2;
    return [s / 4, (u.x + r.y) / s, (f.x + r.z) / s, (u.z - f.y) / s];
  }
  if (u.y > f.z) {
    const s = Math.sqrt(1 + u.y - r.x - f.z) * 2;
    return [(u.x + r.y) / s, s / 4, (f.y + u.z) / s, (f.x - r.z) / s];
  }
  const s = Math.sqrt(1 + f.z - r.x - u.y) * 2;
  return [(f.x + r.z) / s, (f.y + u.z) / s, s / 4, (r.y - u.x) / s];
}

function unit({ x, y, z }: Vector3): Vector3 {
  const length = Math.hypot(x, y, z) || 1;
  return { x: x / length, y: y / length, z: z / length };
}
