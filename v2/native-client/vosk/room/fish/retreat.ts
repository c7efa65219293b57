import type { Point } from '../../../../../engine/index';
import { wayOut } from '../../../../src/presentation/way-out';
import { STAGE } from '../../art/stage';

/** Where a fish swims that makes room for others, and how long that takes. */
export interface Exit {
  readonly to: Point;
  readonly ms: number;
  /** It is gone before it has left the pond. */
  readonly fades?: true;
}

/** `heading` is in radians, anticlockwise from the right. */
export function swimOff(from: Point, heading: number): Exit {
  const way = wayOut({ x: 0, y: 0, ...STAGE }, from, { x: Math.cos(heading), y: Math.sin(heading) });
  return { to: { x: from.x + 2500 * way.x, y: from.y + 2500 * way.y }, ms: 1500 };
}

/** In game 38003 they only begin to go: two fifths of the way to the edge before them, the way they last moved. */
export function pelkoRetreatTarget({ x, y }: Point, step: Point): Exit {
  const until = (at: number, by: number, size: number) => (by === 0 ? Infinity : ((by > 0 ? size : 0) - at) / by);
  const steps = 0.4 * Math.max(0, Math.min(until(x, step.x, STAGE.width), until(y, step.y, STAGE.height)));
  const to = Number.isFinite(steps) ? { x: x + step.x * steps, y: y + step.y * steps } : { x, y };
  return { to, ms: 2000, fades: true };
}
