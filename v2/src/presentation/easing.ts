import type { Point } from '../records/geometry';

/** How much of a motion's way is covered after a share of its time. Below 0 and above 1 it stays at its ends. */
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
/** Goes past its end a few times before it rests there. */
export const elasticOut = eased((t) =>
  t === 0 || t === 1 ? t : 1 + 2 ** (-10 * t) * Math.sin(((t - 0.075) * 2 * Math.PI) / 0.3),
);

/** Each hop with the middle of its curve, and how far it stays above the one before. */
const HOPS = [
  { ends: 1, middle: 0, height: 0 },
  { ends: 2, middle: 1.5, height: 0.75 },
  { ends: 2.5, middle: 2.25, height: 0.9375 },
  { ends: Infinity, middle: 2.625, height: 0.984375 },
];

/** Falls to its end and bounces there. */
export const bounceOut = eased((t) => {
  const { middle, height } = HOPS.find(({ ends }) => t * 2.75 < ends)!;
  return 7.5625 * (t - middle / 2.75) ** 2 + height;
});

export const mix = (from: number, to: number, share: number): number => from + (to - from) * share;

/** The point at a share of the way, which may be another one along y. */
export const between = (from: Point, to: Point, alongX: number, alongY = alongX): Point => ({
  x: mix(from.x, to.x, alongX),
  y: mix(from.y, to.y, alongY),
});
