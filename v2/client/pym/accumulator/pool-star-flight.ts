import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';

/** The flight's row of the pack's `PoolStarConfig`. Times in milliseconds, lengths in the pack's own pixels. */
export interface PoolStarConfig {
  readonly flyTime: number;
  /** How long the coins stay after they have arrived. */
  readonly delayEndTime: number;
  readonly startScale: number;
  readonly endScale: number;
  /** A way that bends once instead of twice. */
  readonly isTwiceBezier: boolean;
  /** The most flights at once. */
  readonly moduleLimit: number;
  readonly centerOffsets: readonly [x: number, y: number];
  readonly centerOffsets1: readonly [x: number, y: number];
}

/** Where each of the five coins of a flight keeps beside the others on its way. */
export const LANES: readonly Point[] = [
  { x: 0, y: -80 },
  { x: -80, y: 0 },
  { x: 80, y: 0 },
  { x: -50, y: 80 },
  { x: 50, y: 80 },
].map(({ x, y }) => ({ x: x * SOURCE_SCALE, y: y * SOURCE_SCALE }));

/** A coin's place `elapsed` milliseconds after the start. All begin at the origin and end on the target. */
export function ombrelPoolStarPosition(
  origin: Point,
  target: Point,
  lane: number,
  elapsed: number,
  { flyTime, isTwiceBezier, centerOffsets, centerOffsets1 }: PoolStarConfig,
): Point {
  const t = Math.min(1, Math.max(0, elapsed / flyTime));
  const u = 1 - t;
  const bend = ([x, y]: readonly [number, number]): Point => ({
    x: target.x + LANES[lane]!.x + x * SOURCE_SCALE,
    y: target.y + LANES[lane]!.y + y * SOURCE_SCALE,
  });
  const last = bend(centerOffsets);
  const first = bend(centerOffsets1);
  const way: readonly (readonly [share: number, point: Point])[] = isTwiceBezier
    ? [
        [u ** 2, origin],
        [2 * u * t, last],
        [t ** 2, target],
      ]
    : [
        [u ** 3, origin],
        [3 * u ** 2 * t, first],
        [3 * u * t ** 2, last],
        [t ** 3, target],
      ];
  return way.reduce((sum, [share, { x, y }]) => ({ x: sum.x + share * x, y: sum.y + share * y }), { x: 0, y: 0 });
}
