import { CORVO_BOUNDS, CORVO_PLANE, type CorvoBounds } from '../geometry';
import type { CorvoCurve, CorvoPathRow, Vector3 } from '../source';
import { axesAlong } from './axes';
import { FIRST_BOSS_PATH } from './curves';
import type { CorvoPathPoint, CorvoWorldPath } from './pose';

/** A straight path has so many pieces in the contract. */
const PIECES = 56;
/** Fish turn from piece to piece: where a path bends, pieces are shorter, down to one in so many. */
const SHORTEST = 6;
const LARGEST_TURN = Math.cos((1.6 * Math.PI) / 180);
/** Bosses that come towards the viewer show him their side all the same. */
const BOSS_DEPTH = 0.35;
const FINE_STEPS = 400;
/** The largest fish is out of sight so far beyond the world's edge. */
const OUTSIDE = 150;
const LEAD_STEP = 10;
const PLANE: CorvoBounds = { minX: 0, maxX: CORVO_PLANE.width, minY: 0, maxY: CORVO_PLANE.height };

/** A path as the contract holds it: points that a fish passes at an even pace, with its axes at each. */
export function sampledPath({ id, runningTime, curveList }: CorvoPathRow): CorvoWorldPath {
  const line = withLeads(curveList.flatMap(fineLine));
  const lengths = lengthsOf(line);
  const whole = lengths.at(-1)!;
  const steps = PIECES * SHORTEST;
  const places = Array.from({ length: steps + 1 }, (_, step) => placeAt(line, lengths, (whole * step) / steps));
  const stops = stopsAlong(places);
  return {
    id,
    points: stops.map((step) => passed(places[step]!, (runningTime * step) / steps)),
    axes: stops.map((_, piece) => {
      const end = Math.max(1, piece);
      const { x, y, z } = directionBetween(places[stops[end - 1]!]!, places[stops[end]!]!);
      const seen = id < FIRST_BOSS_PATH ? z : z * BOSS_DEPTH;
      return roundedAxes(directionBetween({ x: 0, y: 0, z: 0 }, { x, y, z: seen }));
    }),
  };
}

/** The places that end a piece. */
function stopsAlong(places: readonly Vector3[]): number[] {
  const last = places.length - 1;
  const headings = places.slice(1).map((place, i) => directionBetween(places[i]!, place));
  const stops = [0];
  for (let step = 1; step < last; step++) {
    const from = stops.at(-1)!;
    const [a, b] = [headings[from]!, headings[step]!];
    const isBent = a.x * b.x + a.y * b.y + a.z * b.z < LARGEST_TURN;
    if (isBent || step - from >= SHORTEST) stops.push(step);
  }
  return [...stops, last];
}

function fineLine({ start, control1, control2, end }: CorvoCurve): Vector3[] {
  return Array.from({ length: FINE_STEPS + 1 }, (_, step) => {
    const t = step / FINE_STEPS;
    const s = 1 - t;
    const axis = (key: keyof Vector3) =>
      s * s * s * start[key] + 3 * s * s * t * control1[key] + 3 * s * t * t * control2[key] + t * t * t * end[key];
    return { x: axis('x'), y: axis('y'), z: axis('z') };
  });
}

/** Curves that end on the margin which only wide screens show are led on until no fish can be seen at their ends. */
function withLeads(line: readonly Vector3[]): Vector3[] {
  const [first, second] = line as [Vector3, Vector3];
  const [previous, last] = line.slice(-2) as [Vector3, Vector3];
  return [
    ...lead(first, directionBetween(second, first)).reverse(),
    ...line,
    ...lead(last, directionBetween(previous, last)),
  ];
}

function lead(end: Vector3, { x, y, z }: Vector3): Vector3[] {
  const points: Vector3[] = [];
  // An end on the plane itself is meant to be seen.
  if (isWithin(end, PLANE, 0)) return points;
  let place = end;
  while (isWithin(place, CORVO_BOUNDS, OUTSIDE)) {
    place = { x: place.x + x * LEAD_STEP, y: place.y + y * LEAD_STEP, z: place.z + z * LEAD_STEP };
    points.push(place);
  }
  return points;
}

const isWithin = ({ x, y }: Vector3, { minX, maxX, minY, maxY }: CorvoBounds, margin: number) =>
  x > minX - margin && x < maxX + margin && y > minY - margin && y < maxY + margin;

function directionBetween(from: Vector3, to: Vector3): Vector3 {
  const [x, y, z] = [to.x - from.x, to.y - from.y, to.z - from.z];
  const length = Math.hypot(x, y, z);
  return { x: x / length, y: y / length, z: z / length };
}

function lengthsOf(line: readonly Vector3[]): number[] {
  let length = 0;
  return line.map((place, index) => {
    const before = line[Math.max(0, index - 1)]!;
    length += Math.hypot(place.x - before.x, place.y - before.y, place.z - before.z);
    return length;
  });
}

function placeAt(line: readonly Vector3[], lengths: readonly number[], length: number): Vector3 {
  const end = Math.max(
    1,
    lengths.findIndex((reached) => reached >= length - 1e-6),
  );
  const [from, to] = [line[end - 1]!, line[end]!];
  const share = (length - lengths[end - 1]!) / (lengths[end]! - lengths[end - 1]!);
  return {
    x: from.x + (to.x - from.x) * share,
    y: from.y + (to.y - from.y) * share,
    z: from.z + (to.z - from.z) * share,
  };
}

const rounded = (value: number, digits: number) => Number(value.toFixed(digits));

const vector = ({ x, y, z }: Vector3, digits: number): Vector3 => ({
  x: rounded(x, digits),
  y: rounded(y, digits),
  z: rounded(z, digits),
});

const passed = (place: Vector3, elapsed: number): CorvoPathPoint => ({
  ...vector(place, 2),
  elapsed: rounded(elapsed, 4),
});

function roundedAxes(heading: Vector3) {
  const { right, up, forward } = axesAlong(heading);
  return { right: vector(right, 5), up: vector(up, 5), forward: vector(forward, 5) };
}
