import type { Turn } from '../../hosted/engine';

/** A quaternion as a seat sees it: the two first seats see the scene turned by half about the line of sight. */
export function turnedForSeat([x, y, z, w]: readonly [number, number, number, number], seat: number): Turn {
  return seat < 2 ? { x: -y, y: x, z: w, w: -z } : { x, y, z, w };
}
