import type { MirrorMarlWorldDescriptor } from '../../../src/mirror-marl/records';
import type { Point } from '../../../src/records/geometry';

const REACH = 1000;
const DEGREES = 180 / Math.PI;

/** The upper seats look down into the sea. */
const side = (seat: number) => (seat < 2 ? 1 : -1);

/** The cannon's angle in degrees: 0 points straight into the sea, positive angles turn towards larger x. */
export const angleOf = (direction: Point, seat: number): number =>
  Math.atan2(direction.x, direction.y * side(seat)) * DEGREES;

/** A point that a cannon aims at with this angle. */
export function aimPoint({ cannon }: MirrorMarlWorldDescriptor, seat: number, angle: number): Point {
  const { x, y } = cannon.seats[seat]!;
  const bearing = angle / DEGREES;
  return { x: x + Math.sin(bearing) * REACH, y: y + side(seat) * Math.cos(bearing) * REACH };
}
