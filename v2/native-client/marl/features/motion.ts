import type { Point } from '../../../../engine/index';

/** How much of a span of time has gone by, from 0 to 1. */
export const share = (elapsed: number, span = 1): number => Math.min(1, Math.max(0, elapsed / span));

/** A value on its way during a span of time. */
export const ramp = (from: number, to: number, elapsed: number, span = 1): number =>
  from + (to - from) * share(elapsed, span);

export const onWay = (from: Point, to: Point, way: number): Point => ({
  x: from.x + (to.x - from.x) * way,
  y: from.y + (to.y - from.y) * way,
});

/** Takes a step back first. */
export const backIn = (t: number): number => t ** 2 * (2.70158 * t - 1.70158);

export const radians = (degrees: number): number => (degrees * Math.PI) / 180;

export const CENTRE: Point = { x: 640, y: 360 };
