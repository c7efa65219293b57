import type { Point } from '../records/geometry';

export const FISHING_WORLD_SIZE = Object.freeze({ width: 1280, height: 720 });

/** By seat: bottom left, bottom right, top right, top left. */
export const FISHING_CANNON_POSITIONS: readonly Readonly<Point>[] = Object.freeze(
  [
    { x: 240, y: 660 },
    { x: 1040, y: 660 },
    { x: 1040, y: 60 },
    { x: 240, y: 60 },
  ].map((point) => Object.freeze(point)),
);

/** A seat that doesn't exist counts as the first. */
export const fishingCannonPosition = (seat = 0): Readonly<Point> =>
  FISHING_CANNON_POSITIONS[seat] ?? FISHING_CANNON_POSITIONS[0]!;

/** Whether a body is at least partly in a picture of this size. Only then can shots hit it, or be locked on it. */
export const reachesInto = (
  { width, height }: { readonly width: number; readonly height: number },
  { x, y }: Readonly<Point>,
  radius: number,
): boolean => x > -radius && x < width + radius && y > -radius && y < height + radius;
