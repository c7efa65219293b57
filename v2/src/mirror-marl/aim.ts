import type { Point } from '../records/geometry';
import type { MirrorMarlWorldDescriptor } from './records';

/** How far a cannon turns to either side for the laser of 5004, and for the weapons of 5001 and 5009. */
export const WIDEST_LASER = 110;
export const WIDEST_WEAPON = 125;

const REACH = 1000;
const DEGREES = 180 / Math.PI;

/** The upper seats look down into the sea. */
const side = (seat: number) => (seat < 2 ? 1 : -1);

/** The direction of a cannon's angle: 0 points from its seat straight into the sea, positive ones turn towards larger x. */
export function gunDirection(seat: number, angle: number): Point {
  const bearing = angle / DEGREES;
  return { x: Math.sin(bearing), y: Math.cos(bearing) * side(seat) };
}

/** The angle of a direction, in degrees. */
export const directionAngle = (seat: number, { x, y }: Point): number => Math.atan2(x, y * side(seat)) * DEGREES;

/** The angle at which a seat's cannon points to a point of the world. */
export const gunAngle = (seat: number, base: Point, { x, y }: Point): number =>
  directionAngle(seat, { x: x - base.x, y: y - base.y });

/** A point that a cannon aims at with this angle. */
export function aimPoint({ cannon }: MirrorMarlWorldDescriptor, seat: number, angle: number): Point {
  const { x, y } = cannon.seats[seat]!;
  const direction = gunDirection(seat, angle);
  return { x: x + direction.x * REACH, y: y + direction.y * REACH };
}
