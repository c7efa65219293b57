import type { Point } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';

/** Where a fish swims that makes room for others, and how long that takes. */
export interface WayOut {
  readonly to: Point;
  readonly ms: number;
  /** It is gone before it has left the pond. */
  readonly fades?: true;
}

/** Straight on: `heading` is in radians, anticlockwise from the right. */
export const swimOff = ({ x, y }: Point, heading: number): WayOut => ({
  to: { x: x + 2500 * Math.cos(heading), y: y + 2500 * Math.sin(heading) },
  ms: 1500,
});

/** In game 38003 they only begin to go: two fifths of the way to the edge before them, the way they last moved. */
export function pelkoRetreatTarget({ x, y }: Point, step: Point): WayOut {
  const until = (at: number, by: number, size: number) => (by === 0 ? Infinity : ((by > 0 ? size : 0) - at) / by);
  const steps = 0.4 * Math.min(until(x, step.x, STAGE.width), until(y, step.y, STAGE.height));
  const to = Number.isFinite(steps) ? { x: x + step.x * steps, y: y + step.y * steps } : { x, y };
  return { to, ms: 2000, fades: true };
}
