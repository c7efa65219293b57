import { fishingCannonPosition, FISHING_WORLD_SIZE } from '../../v2/src/combat/fishingGeometry';
import type { ServerMs } from '../../v2/src/records/authority';
import type { Point, Rect } from '../../v2/src/records/geometry';

/** The play field. Shots bounce at its edges. */
export const FIELD: Readonly<Rect> = Object.freeze({ x: 0, y: 0, ...FISHING_WORLD_SIZE });

/** From a cannon's pivot to the end of its barrel. */
const BARREL = 200 / 3;

/** A straight flight; `direction` has length 1. */
export interface Flight {
  readonly from: Point;
  readonly direction: Point;
  /** World units per second. */
  readonly speed: number;
  readonly since: ServerMs;
}

export const distance = (a: Point, b: Point) => Math.hypot(b.x - a.x, b.y - a.y);

const along = (from: Point, direction: Point, length: number): Point => ({
  x: from.x + direction.x * length,
  y: from.y + direction.y * length,
});

/** Straight up when the points are one. */
export function directionTo(from: Point, to: Point): Point {
  const length = distance(from, to);
  return length > 0 ? { x: (to.x - from.x) / length, y: (to.y - from.y) / length } : { x: 0, y: -1 };
}

export function launchFrom(seat: number, aim: Point): { muzzle: Point; direction: Point } {
  const cannon = fishingCannonPosition(seat);
  const direction = directionTo(cannon, aim);
  return { muzzle: along(cannon, direction, BARREL), direction };
}

/** Folds an endless straight line back into `low..high`; `turned` when an odd number of bounces led there. */
function fold(value: number, low: number, high: number): { value: number; turned: boolean } {
  const width = high - low;
  const lap = (((value - low) % (2 * width)) + 2 * width) % (2 * width);
  return lap <= width ? { value: low + lap, turned: false } : { value: high - (lap - width), turned: true };
}

/** Where a flight is and where it heads, after all bounces. */
export function flightAt({ from, direction, speed, since }: Flight, now: ServerMs): { place: Point; direction: Point } {
  const straight = along(from, direction, (Math.max(0, now - since) * speed) / 1000);
  const x = fold(straight.x, FIELD.x, FIELD.x + FIELD.width);
  const y = fold(straight.y, FIELD.y, FIELD.y + FIELD.height);
  return {
    place: { x: x.value, y: y.value },
    direction: { x: x.turned ? -direction.x : direction.x, y: y.turned ? -direction.y : direction.y },
  };
}

/** How far along the way from `from` to `to`, 0 to 1, a circle is touched first; nothing when it is missed. */
export function touchedAt(from: Point, to: Point, centre: Point, radius: number): number | undefined {
  const [dx, dy] = [to.x - from.x, to.y - from.y];
  const [cx, cy] = [centre.x - from.x, centre.y - from.y];
  const outside = cx * cx + cy * cy - radius * radius;
  if (outside <= 0) return 0;
  const length2 = dx * dx + dy * dy;
  const nearest = cx * dx + cy * dy;
  const root = nearest * nearest - length2 * outside;
  if (nearest <= 0 || root < 0) return undefined;
  const share = (nearest - Math.sqrt(root)) / length2;
  return share <= 1 ? share : undefined;
}
