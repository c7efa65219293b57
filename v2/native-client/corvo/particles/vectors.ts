import type { Vector3 } from '../../../src/mirror-corvo/source';

export const added = (a: Vector3, b: Vector3): Vector3 => ({ x: a.x + b.x, y: a.y + b.y, z: a.z + b.z });

export const scaled = ({ x, y, z }: Vector3, by: number): Vector3 => ({ x: x * by, y: y * by, z: z * by });

/** So long, in the vector's direction; nothing has none. */
export function along(vector: Vector3, length: number): Vector3 {
  const own = Math.hypot(vector.x, vector.y, vector.z);
  return scaled(vector, own > 0 ? length / own : 0);
}

/** So long, upright on both. */
export const across = (a: Vector3, b: Vector3, length: number): Vector3 =>
  along({ x: a.y * b.z - a.z * b.y, y: a.z * b.x - a.x * b.z, z: a.x * b.y - a.y * b.x }, length);
