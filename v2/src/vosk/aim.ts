import type { Point } from '../records/geometry';
import { POND } from './lightning-motion';

/** A cannon that only knows its heading aims at a point so far away. It lies beyond the screen. */
export const AIM_DISTANCE = 1800;

/** The nearest point at which a player can aim: strikes fall into the pond, and bullets fly on beyond it. */
export function aimWithin({ x, y }: Point, isStrike: boolean): Point {
  const beyond = isStrike ? 0 : AIM_DISTANCE;
  return { x: within(x, POND.width, beyond), y: within(y, POND.height, beyond) };
}

/** Whether a player's client would aim there. */
export function canAimAt(point: Point, isStrike: boolean): boolean {
  const { x, y } = aimWithin(point, isStrike);
  return x === point.x && y === point.y;
}

const within = (place: number, size: number, beyond: number) => Math.min(Math.max(place, 0 - beyond), size + beyond);
