import { allocate } from '../../projection/allocate';
import type { Point } from '../../records/geometry';
import type { BossCourse, Curve } from './curves';

/** A point on a fish's way, and the time from there to the next one. The last one's is 0. */
export interface VoskPathNode extends Point {
  readonly ms: number;
}

/** All clients must come to the same numbers, so only operations with one exact result are used. */
const between = (a: Point, b: Point) => Math.sqrt((b.x - a.x) ** 2 + (b.y - a.y) ** 2);

const FINE = 240;

/** The points of a line at equal distances, and its length. */
function spaced(line: readonly Point[], count: number): { points: Point[]; length: number } {
  const lengths = [0];
  for (let i = 1; i < line.length; i++) lengths.push(lengths[i - 1]! + between(line[i - 1]!, line[i]!));
  const length = lengths.at(-1)!;
  let index = 1;
  const points = Array.from({ length: count }, (_, nth) => {
    const wanted = (length * nth) / (count - 1);
    while (index < line.length - 1 && lengths[index]! < wanted) index += 1;
    const [from, to] = [line[index - 1]!, line[index]!];
    const share = (wanted - lengths[index - 1]!) / (lengths[index]! - lengths[index - 1]!);
    return { x: from.x + (to.x - from.x) * share, y: from.y + (to.y - from.y) * share };
  });
  return { points, length };
}

const hundredths = (value: number) => Math.round(value * 100) / 100;

function timed(points: readonly Point[], ms: number): VoskPathNode[] {
  const shares = allocate(ms, Array<number>(points.length - 1).fill(1));
  return points.map(({ x, y }, index) => ({ x: hundredths(x), y: hundredths(y), ms: shares[index] ?? 0 }));
}

function cubic([x1, y1, x2, y2, x3, y3, x4, y4]: Curve, t: number): Point {
  const u = 1 - t;
  const [a, b, c, d] = [u * u * u, 3 * u * u * t, 3 * u * t * t, t * t * t];
  return { x: a * x1 + b * x2 + c * x3 + d * x4, y: a * y1 + b * y2 + c * y3 + d * y4 };
}

/** A curve as the games read it: nodes with the time between them, for a fish that swims so many units in a second. */
export function curveNodes(curve: Curve, speed: number, count = 14): VoskPathNode[] {
  const line = Array.from({ length: FINE + 1 }, (_, index) => cubic(curve, index / FINE));
  const { points, length } = spaced(line, count);
  return timed(points, Math.round((length * 1000) / speed));
}

/** A smooth line through all points of a course. */
export function courseNodes({ points, nodes, ms }: BossCourse): VoskPathNode[] {
  const at = (index: number) => points[Math.min(points.length - 1, Math.max(0, index))]!;
  const line: Point[] = [];
  for (let span = 0; span < points.length - 1; span++) {
    const [[x0, y0], [x1, y1], [x2, y2], [x3, y3]] = [at(span - 1), at(span), at(span + 1), at(span + 2)];
    const curve: Curve = [
      x1,
      y1,
      x1 + (x2 - x0) / 6,
      y1 + (y2 - y0) / 6,
      x2 - (x3 - x1) / 6,
      y2 - (y3 - y1) / 6,
      x2,
      y2,
    ];
    for (let step = span === 0 ? 0 : 1; step <= FINE / 4; step++) line.push(cubic(curve, step / (FINE / 4)));
  }
  return timed(spaced(line, nodes).points, ms);
}

/** A straight way at an even speed. */
export const lineNodes = (from: Point, to: Point, speed: number): VoskPathNode[] =>
  timed([from, to], Math.round((between(from, to) * 1000) / speed));
