import type { Point } from '../../../../../engine/index';
import { STAGE } from '../../art/stage';

/** Where a fish swims that makes room for others, and how long that takes. */
export interface WayOut {
  readonly to: Point;
  readonly ms: number;
  /** It is gone before it has left the pond. */
  readonly fades?: true;
}

export const swimOff = ({ x, y }: Point, heading: number): WayOut => ({
  to: { x: x + 2500 * Math.cos(heading), y: y + 2500 * Math.sin(heading) },
  ms: 1500,
});

/** In game 38003 they only begin to go: two fifths of the way to the edge before them. */
export function pelkoRetreatTarget({ x, y }: Point, heading: number): WayOut {
  const [dx, dy] = [Math.cos(heading), Math.sin(heading)];
  const until = (at: number, step: number, size: number) => ((step > 0 ? size : 0) - at) / step;
  const way = 0.4 * Math.min(until(x, dx, STAGE.width), until(y, dy, STAGE.height));
  return { to: { x: x + dx * way, y: y + dy * way }, ms: 2000, fades: true };
}
