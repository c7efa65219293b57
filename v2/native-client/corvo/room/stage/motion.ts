import type { Point } from '../../../../src/records/geometry';

const MIDDLE = { x: 480, y: 270 };

/** From one place to another in a wide bow by the middle of the pond, while t goes from 0 to 1. */
export function bow(from: Point, to: Point, t: number): Point {
  const s = 1 - t;
  const bend = 3 * s * s * t + 3 * s * t * t;
  return {
    x: s * s * s * from.x + bend * MIDDLE.x + t * t * t * to.x,
    y: s * s * s * from.y + bend * MIDDLE.y + t * t * t * to.y,
  };
}

export const share = (value: number): number => Math.min(1, Math.max(0, value));

/** Falls to its place and bounces there. */
export function bounceOut(t: number): number {
  const span = 2.75;
  if (t < 1 / span) return 7.5625 * t * t;
  if (t < 2 / span) return 7.5625 * (t - 1.5 / span) ** 2 + 0.75;
  if (t < 2.5 / span) return 7.5625 * (t - 2.25 / span) ** 2 + 0.9375;
  return 7.5625 * (t - 2.625 / span) ** 2 + 0.984375;
}

/** Shoots past its place and swings back. */
export function elasticOut(t: number): number {
  if (t <= 0) return 0;
  return t >= 1 ? 1 : 1 + 2 ** (-10 * t) * Math.sin(((t - 0.075) * 2 * Math.PI) / 0.3);
}

/** On straight lines between points of a time and a value; nothing before the first and after the last. */
export function onLine(points: readonly (readonly [time: number, value: number])[], t: number): number {
  const next = points.findIndex(([time]) => time >= t);
  const [before, after] = [points[next - 1], points[next]];
  return before && after ? before[1] + ((after[1] - before[1]) * (t - before[0])) / (after[0] - before[0]) : 0;
}
