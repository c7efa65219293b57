import type { Point } from '../../records/geometry';
import type { VoskPath } from './path-table';

export interface PathPlace extends Point {
  /** Radians, counter-clockwise from the right. */
  readonly heading: number;
}

/** Where a fish is after so much time on its path. Past the end it swims on straight. */
export function placeOnPath({ nodes }: VoskPath, elapsedMs: number): PathPlace {
  let left = Math.max(0, elapsedMs);
  let index = 0;
  while (index < nodes.length - 2 && left >= nodes[index]!.ms) left -= nodes[index++]!.ms;
  const [from, to] = [nodes[index]!, nodes[index + 1]!];
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const share = left / from.ms;
  return { x: from.x + dx * share, y: from.y + dy * share, heading: Math.atan2(dy, dx) };
}
