import type { Point, Rect } from '../records/geometry';

/** How far it is from a place into a stretch, below zero towards smaller numbers. */
const inwards = (at: number, from: number, length: number): number =>
  Math.max(from - at, 0) + Math.min(from + length - at, 0);

/**
 * Which way a fish flees that swims `ahead`: straight on. One that is only coming in draws back, for ahead of it lies the
 * whole sea.
 */
export function wayOut({ x, y, width, height }: Rect, at: Point, ahead: Point): Point {
  const isComingIn = ahead.x * inwards(at.x, x, width) + ahead.y * inwards(at.y, y, height) > 0;
  return isComingIn ? { x: -ahead.x, y: -ahead.y } : ahead;
}
