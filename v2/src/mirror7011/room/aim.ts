import type { Mirror7011Point } from '../records';
import { mirror7011Point } from './entities';

/** Where shots may be: x from left to right, z from top to down. */
export interface Mirror7011Bounds {
  left: number;
  right: number;
  top: number;
  down: number;
}

type Ground = Pick<Mirror7011Point, 'x' | 'z'>;

/** An aim any closer has no direction. */
const NEAREST = 1;

/** The target, or the point where the way to it leaves the bounds. */
export function mirror7011BoundAim(
  origin: Ground,
  target: unknown,
  { left, right, top, down }: Mirror7011Bounds,
): Mirror7011Point | undefined {
  const { x, z } = origin;
  if (!mirror7011Point(target) || ![x, z, left, right, top, down].every(Number.isFinite)) return undefined;
  if (x < left || x > right || z < top || z > down) return undefined;
  const dx = target.x - x;
  const dz = target.z - z;
  if (Math.hypot(dx, dz) <= NEAREST) return undefined;
  const part = Math.min(1, partWithin(x, dx, left, right), partWithin(z, dz, top, down));
  return { x: clamp(x + dx * part, left, right), y: target.y, z: clamp(z + dz * part, top, down) };
}

/** How much of the way stays between two edges. */
function partWithin(from: number, way: number, low: number, high: number): number {
  if (way === 0) return 1;
  return ((way > 0 ? high : low) - from) / way;
}

const clamp = (value: number, low: number, high: number) => Math.min(high, Math.max(low, value));
