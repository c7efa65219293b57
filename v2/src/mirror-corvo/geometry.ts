import { integer } from '../primitives';
import type { Point } from '../records/geometry';

export interface CorvoBounds {
  minX: number;
  maxX: number;
  minY: number;
  maxY: number;
}

export const CORVO_SOURCE_ID = 21008;
/** Names the world that client, authority and packages must agree on. */
export const corvoGeometryVersion = 'corvo-expanded-edge-v2';

/** The game's own plane; its y runs up. */
export const CORVO_PLANE = Object.freeze({ width: 960, height: 540 });
/** The world reaches a quarter of the plane beyond each edge: wide and tall screens show that too. */
export const CORVO_BOUNDS: Readonly<CorvoBounds> = Object.freeze({ minX: -240, maxX: 1200, minY: -135, maxY: 675 });
/** How far the eye stands before the plane's centre, which it sees under 60 degrees from top to bottom. */
export const corvoCameraZ = CORVO_PLANE.height / 2 / Math.tan(Math.PI / 6);

/** Six shots a second. */
export const corvoShotInterval = 1000 / 6;

/** Seats 0 and 1 sit at the bottom and fire up, seats 2 and 3 at the top and fire down. */
export const CORVO_GUN_BASES: readonly Readonly<Point>[] = [
  { x: 120, y: 62 },
  { x: 840, y: 62 },
  { x: 120, y: 478 },
  { x: 840, y: 478 },
];

const DEGREES = 180 / Math.PI;
const upwards = (seat: number) => (seat < 2 ? 1 : -1);

export function corvoGunBase(seat: number): Readonly<Point> {
  integer(seat, 0, CORVO_GUN_BASES.length - 1);
  return CORVO_GUN_BASES[seat]!;
}

/** Where a cannon points: 0 degrees across the field, positive angles towards smaller x. */
export const corvoDirection = (seat: number, angle: number): Point => ({
  x: -Math.sin(angle / DEGREES),
  y: Math.cos(angle / DEGREES) * upwards(seat),
});

/** The cannon's angle for a direction. */
export const corvoAngle = (seat: number, { x, y }: Point): number => Math.atan2(-x, y * upwards(seat)) * DEGREES;
