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

/** On straight lines between points of a time and a value; nothing before the first and after the last. */
export function onLine(points: readonly (readonly [time: number, value: number])[], t: number): number {
  const next = points.findIndex(([time]) => time >= t);
  const [before, after] = [points[next - 1], points[next]];
  return before && after ? before[1] + ((after[1] - before[1]) * (t - before[0])) / (after[0] - before[0]) : 0;
}
