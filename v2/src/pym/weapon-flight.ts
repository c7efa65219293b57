import type { Point } from '../records/geometry';

export interface FlightBounds {
  left: number;
  right: number;
  top: number;
  bottom: number;
}

const STAGE: FlightBounds = { left: 0, right: 1280, top: 0, bottom: 720 };
const FLIGHT_SECONDS = 6;
const MAX_BOUNCES = 128;
/** Edges that are as near as this are hit together: a corner. */
const CORNER = 1e-6;

/** The way of a straight shot: from the muzzle towards the aim and back from every edge, for six seconds. */
export function weaponFlight(
  origin: Point,
  aim: Point,
  { speed, bounces }: { speed: number; bounces: number },
  { left, right, top, bottom }: FlightBounds = STAGE,
): Point[] {
  const path = [{ x: origin.x, y: origin.y }];
  const distance = Math.hypot(aim.x - origin.x, aim.y - origin.y);
  if (distance === 0) return path;
  let { x, y } = origin;
  let toX = (aim.x - x) / distance;
  let toY = (aim.y - y) / distance;
  let length = speed * FLIGHT_SECONDS;
  const segments = Math.min(bounces, MAX_BOUNCES) + 1;
  for (let segment = 0; segment < segments && length > 0; segment += 1) {
    const side = toX === 0 ? Infinity : ((toX > 0 ? right : left) - x) / toX;
    const level = toY === 0 ? Infinity : ((toY > 0 ? bottom : top) - y) / toY;
    const edge = Math.max(0, Math.min(side, level));
    const travelled = Math.min(edge, length);
    x += toX * travelled;
    y += toY * travelled;
    path.push({ x: thousandth(x), y: thousandth(y) });
    length -= travelled;
    if (side <= edge + CORNER) toX = -toX;
    if (level <= edge + CORNER) toY = -toY;
  }
  return path;
}

/** Adding 0 turns −0 into 0. */
const thousandth = (value: number): number => Math.round(value * 1000) / 1000 + 0;
