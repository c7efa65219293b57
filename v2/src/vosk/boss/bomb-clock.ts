/*
 * Turns elapsed time into a whole frame, the frame into a rotation, and that rotation into a
 * flattened outline. Nothing is kept between calls, so equal times give equal poses.
 */
import { requireValue } from '../../primitives';
import type { Point } from '../../records/geometry';
import { isFiniteNumber } from '../numbers';
import { PELKO_BOSS_FPS } from './boss-clock';

/** How far the bomb fish of 38003 has tumbled. */
export interface PelkoBombPose {
  readonly version: 1;
  readonly frame: number;
  readonly elapsedMs: number;
  readonly frozen: boolean;
  /** A quaternion. */
  readonly rotation: readonly [x: number, y: number, z: number, w: number];
}

const RADIANS_PER_FRAME = 0.05;

export function samplePelkoBombClock(elapsedMs: number, frozen = false): PelkoBombPose {
  requireValue(isFiniteNumber(elapsedMs, 0), 'PELKO_BOMB_CLOCK');
  // The small addend keeps a time that stands for a whole frame from slipping to the frame before
  // through rounding.
  const frame = Math.floor((elapsedMs * PELKO_BOSS_FPS) / 1000 + 1e-8);
  const angle = (frame + 1) * RADIANS_PER_FRAME;
  const sine = Math.sin(angle / 2);
  const cosine = Math.cos(angle / 2);
  // The product of a turn about z followed by one about x, both by minus the angle. Its length is
  // 1 for every angle, so it needs no normalising.
  return {
    version: 1,
    frame,
    elapsedMs,
    frozen,
    rotation: [-sine * cosine, -sine * sine, -cosine * sine, cosine * cosine],
  };
}

/** The points turned with the bomb, as seen from the front. */
export function projectPelkoBombPolygon(points: readonly Point[], { rotation }: PelkoBombPose): Point[] {
  const [x, y, z, w] = rotation;
  // The points have no depth, so the upper left 2x2 of the rotation matrix is enough. On frame 0,
  // (100, 0) lands near (99.9, -5).
  const a = 1 - 2 * (y * y + z * z);
  const b = 2 * (x * y - z * w);
  const c = 2 * (x * y + z * w);
  const d = 1 - 2 * (x * x + z * z);
  return points.map((point) => ({ x: a * point.x + b * point.y, y: c * point.x + d * point.y }));
}
