import type { Point } from '../records/geometry';

export interface CorvoSeatPlates {
  readonly credit: Point;
  readonly bet: Point;
  /** The sign of a seat that is free. */
  readonly wait: Point;
  /** The plate of free shots, and how far beside its middle their number stands. */
  readonly free: Point;
  readonly digits: number;
}

/** Where each place on the screen has its plates, on the game's own plane: 0 and 1 at the bottom, 2 and 3 at the top. */
// prettier-ignore
export const CORVO_SEAT_PLATES: readonly CorvoSeatPlates[] = [
  { credit: { x: 112, y: 26 },  bet: { x: 286.611, y: 24 },  wait: { x: 292.626, y: 39.77 },   free: { x: 120.901, y: 82 },  digits: 11.431 },
  { credit: { x: 862, y: 25 },  bet: { x: 676.37, y: 24 },   wait: { x: 675.072, y: 39.77 },   free: { x: 835.749, y: 82 },  digits: -12.799 },
  { credit: { x: 112, y: 504 }, bet: { x: 286.548, y: 516 }, wait: { x: 293.726, y: 498.413 }, free: { x: 120.901, y: 456 }, digits: 11.526 },
  { credit: { x: 862, y: 504 }, bet: { x: 675.975, y: 516 }, wait: { x: 674.601, y: 497.218 }, free: { x: 835.749, y: 456 }, digits: -15.887 },
];
