import type { Point } from '../records/geometry';

/** The stage that the family's games are played on, and the walls that a lightning ball bounces off. */
export const POND = Object.freeze({ width: 1920, height: 1080 });

export interface Bounce {
  readonly position: Point;
  /** A unit vector. */
  readonly direction: Point;
}

/** A ball's straight way over a distance, folded at the walls. */
export function moveVoskLightning(position: Point, direction: Point, distance: number): Bounce {
  const x = fold(position.x + direction.x * distance, direction.x, POND.width);
  const y = fold(position.y + direction.y * distance, direction.y, POND.height);
  return { position: { x: x.at, y: y.at }, direction: { x: x.heading, y: y.heading } };
}

function fold(unfolded: number, heading: number, size: number): { at: number; heading: number } {
  const lap = ((unfolded % (2 * size)) + 2 * size) % (2 * size);
  if (lap === 0) return { at: 0, heading: Math.abs(heading) };
  if (lap === size) return { at: size, heading: -Math.abs(heading) };
  return lap < size ? { at: lap, heading } : { at: 2 * size - lap, heading: -heading };
}
