/*
 * Clamps an aim to the field, whose sides the caller may set while top and bottom are fixed.
 */
import { requireValue } from '../../../src/primitives';
import type { Point } from '../../../src/records/geometry';

const TOP = 90;
const BOTTOM = 605;

/** The nearest point that may be aimed at. */
export function pymLockFallbackAim({ x, y }: Point, { left, right } = { left: 0, right: 1280 }): Point {
  // Checked first, since NaN would pass through `Math.min` and `Math.max` into the result.
  requireValue(Number.isFinite(x) && Number.isFinite(y), 'INVALID_WORLD_AIM');
  return { x: Math.min(right, Math.max(left, x)), y: Math.min(BOTTOM, Math.max(TOP, y)) };
}
