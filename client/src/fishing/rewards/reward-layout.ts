import type { Point } from '../../../../v2/src/records/geometry';
import type { FishingPerspective } from '../../room/FishingPerspective';
import { fishingCannonPosition } from '../../shared/fishingGeometry';

export type RewardKind = 'fish' | 'total';

/** The size of a digit, and how far the next one stands. */
export const DIGIT = { width: 54, height: 63, advance: 49 } as const;
/** The first swing of a number enlarges it this much. */
const POP = 1.5;

export const rewardWidth = (text: string): number => (text.length - 1) * DIGIT.advance + DIGIT.width;

const SIZES = { total: { scale: 0.85, widest: 480 }, fish: { scale: 0.65, widest: 360 } } as const;

export function rewardScale(kind: RewardKind, width: number): number {
  const { scale, widest } = SIZES[kind];
  return Math.min(scale, widest / (width * POP));
}

/** The numbers of one shot stand in three columns and three rows above their fish. */
export const fishOffset = (index: number): Point => ({
  x: ((index % 3) - 1) * 24,
  y: -28 - (Math.floor(index / 3) % 3) * 24,
});

export interface RewardAnchor {
  readonly kind: RewardKind;
  readonly seat: number;
  /** Where the fish was, in the world. */
  readonly point: Point;
  readonly offset: Point;
  /** Of the whole number, scaled. */
  readonly width: number;
}

const TOTAL_Y = { bottom: 535, top: 155 } as const;
const UPPER = 130;
const LOWER = 540;

/** Where a number shows to this player: clear of the money panels, even at its largest. */
export function rewardPlace(
  { kind, seat, point, offset, width }: RewardAnchor,
  perspective: FishingPerspective,
): Point {
  const displaySeat = perspective.displaySeat(seat);
  const total = { x: fishingCannonPosition(displaySeat).x, y: displaySeat < 2 ? TOTAL_Y.bottom : TOTAL_Y.top };
  const at = kind === 'total' ? total : perspective.point(point);
  const half = (width * POP) / 2;
  const left = Math.max(180, 128 + half);
  const right = Math.min(1100, 1152 - half);
  return {
    x: Math.max(left, Math.min(at.x + offset.x, right)),
    y: Math.max(UPPER, Math.min(at.y + offset.y, LOWER)),
  };
}

/** Milliseconds and the scale that is reached then. */
const SWINGS = [
  [0, 1],
  [100, 1.5],
  [700 / 3, 0.9],
  [1000 / 3, 1.1],
  [1400 / 3, 1],
  [1600 / 3, 1.02],
  [600, 1],
] as const;

export const POP_MS = 600;

export function rewardPopScale(age: number): number {
  const after = SWINGS.findIndex(([at]) => at >= age);
  const [to, from] = [SWINGS[after], SWINGS[after - 1]];
  if (!to || !from) return 1;
  return from[1] + ((to[1] - from[1]) * (age - from[0])) / (to[0] - from[0]);
}
