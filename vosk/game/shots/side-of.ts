import type { Point } from '../../../v2/src/records/geometry';

/**
 * The point of a fish that is nearest to the bullet that has hit it. The authority tells the hits: here the bullet may still be
 * elsewhere, on a slow phone even at its cannon.
 */
export function sideOf(fish: Point, radius: number, { x, y }: Point): Point {
  const away = Math.hypot(x - fish.x, y - fish.y);
  const share = Math.min(1, radius / 2 / (away || 1));
  return { x: fish.x + (x - fish.x) * share, y: fish.y + (y - fish.y) * share };
}
