import type { Point } from '../../../src/records/geometry';

/** Curves over a share of a motion, which they take as 0 to 1 whatever it is. */
type Ease = (share: number) => number;

export const clamped: Ease = (share) => Math.min(1, Math.max(0, share));

const eased =
  (curve: Ease): Ease =>
  (share) =>
    curve(clamped(share));

/** Takes a step back first. */
export const backIn = eased((t) => t ** 2 * (2.70158 * t - 1.70158));
/** Goes a little too far, and returns. */
export const backOut = eased((t) => 1 + (t - 1) ** 2 * (2.70158 * (t - 1) + 1.70158));
export const quadOut = eased((t) => 1 - (1 - t) ** 2);
export const circOut = eased((t) => Math.sqrt(1 - (1 - t) ** 2));
export const cubicInOut = eased((t) => (t < 0.5 ? 4 * t ** 3 : 1 - (2 - 2 * t) ** 3 / 2));

/** The point at a share of the way, which may be another one along y. */
export const between = (from: Point, to: Point, alongX: number, alongY = alongX): Point => ({
  x: from.x + (to.x - from.x) * alongX,
  y: from.y + (to.y - from.y) * alongY,
});
