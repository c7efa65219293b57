import type { Point } from '../../records/geometry';
import { PELKO_CHECKS } from './checks';

/** Where the game of 38003 counts its pointer from, as a point of the paths. The two far seats see the stage turned. */
function origin(seat: number): Point {
  PELKO_CHECKS.integer(seat, 0, 3);
  return { x: 960, y: seat < 2 ? 500 : 580 };
}

export function pelkoMouseToPath({ x, y }: Point, seat: number): Point {
  const from = origin(seat);
  return { x: x + from.x, y: y + from.y };
}

export function pelkoPathToMouse({ x, y }: Point, seat: number): Point {
  const from = origin(seat);
  return { x: x - from.x, y: y - from.y };
}
