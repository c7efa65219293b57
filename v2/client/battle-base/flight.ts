import {
  sampleProjectile,
  type FlightSegment,
  type ProjectileSample as FlightPoint,
} from '../../../client/src/room/FishingProjectilePath';
import { segmentHeading } from '../../src/presentation/shot-heading';
import { weaponFlight, type FlightBounds } from '../../src/pym/weapon-flight';
import type { Point } from '../../src/records/geometry';

export { sampleProjectile, type FlightPoint };

/** It grows while the shot follows a fish. */
export interface FlightPath {
  readonly segments: FlightSegment[];
  readonly duration: number;
}

/** No shot flies longer. */
export const LONGEST_FLIGHT_MS = 6000;
const BOUNCES = 128;
const RADIANS = Math.PI / 180;
/** Any point along the heading will do. */
const AHEAD = 100;

/** The timed way through the points, at a speed in units per second. */
export function flightPath(points: readonly Point[], speed: number, startsAt = 0): FlightPath {
  const segments: FlightSegment[] = [];
  let end = startsAt;
  for (let i = 1; i < points.length; i++) {
    const [from, to] = [points[i - 1]!, points[i]!];
    const length = Math.hypot(to.x - from.x, to.y - from.y);
    if (length === 0) continue;
    const start = end;
    end += (length / speed) * 1000;
    segments.push({ from, to, start, end, angle: segmentHeading(from, to) });
  }
  return { segments, duration: end };
}

/** A shot that has lost its target goes on as it flies now, back and forth between the edges. */
export function flyStraight(path: FlightPath, age: number, speed: number, bounds: FlightBounds): FlightPath {
  const from = sampleProjectile(path, age);
  const heading = from.angle * RADIANS;
  const aim = { x: from.x + Math.sin(heading) * AHEAD, y: from.y - Math.cos(heading) * AHEAD };
  return flightPath(weaponFlight(from, aim, { speed, bounces: BOUNCES }, bounds), speed, age);
}

const STEP_MS = 20;
const STEPS_A_FRAME = 300;
/** Nearer than this a shot has no heading of its own. */
const TOUCHING = 0.001;

/** A shot that follows its target only leaves the muzzle along the flight that it was launched with. */
export function leaveMuzzle({ segments }: FlightPath): FlightPath {
  const first = segments[0];
  if (!first || first.end <= STEP_MS) return { segments: segments.slice(0, 1), duration: first?.end ?? 0 };
  const { x, y } = sampleProjectile({ segments, duration: STEP_MS }, STEP_MS);
  return { segments: [{ ...first, to: { x, y }, end: STEP_MS }], duration: STEP_MS };
}

/** Leads a shot towards where its target is now, up to its present age. */
export function flyTowards(path: FlightPath, age: number, speed: number, target: Point): FlightPath {
  const { segments } = path;
  let last = segments.at(-1);
  if (!last) return path;
  let { duration } = path;
  for (let step = 0; step < STEPS_A_FRAME && duration <= age && duration < LONGEST_FLIGHT_MS; step++) {
    const from: Point = last.to;
    const [dx, dy] = [target.x - from.x, target.y - from.y];
    const distance = Math.hypot(dx, dy);
    const share = distance > TOUCHING ? Math.min(distance, (speed * STEP_MS) / 1000) / distance : 0;
    const to = { x: from.x + dx * share, y: from.y + dy * share };
    const end = Math.min(LONGEST_FLIGHT_MS, duration + STEP_MS);
    last = { from, to, start: duration, end, angle: share ? segmentHeading(from, to) : last.angle };
    segments.push(last);
    duration = end;
  }
  return { segments, duration };
}
