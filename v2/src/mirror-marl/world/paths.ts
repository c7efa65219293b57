import type { Point } from '../../records/geometry';
import { BOUNDS } from './bounds';
import { curvePoint, type MarlLead, type MarlPath } from './route';
import { TANABATA_PATH_IDS } from './tanabata-path';
import { SAMPLING_SEGMENTS } from './terms';

/** Far enough outside for the largest fish to be out of sight. */
const OUTSIDE = 220;
/** The sea's own heights and widths, without the margin that only wide screens show. */
const SEA = { width: 1280, height: 720 };

const round = (value: number) => Math.round(value * 10) / 10;
const point = (x: number, y: number): Point => ({ x: round(x), y: round(y) });

/** Between 0 and 1, spread evenly over the routes and never the same for two of them. */
const spread = (route: number, root: number) => ((route + 1) * Math.sqrt(root)) % 1;

/**
 * The ways of ordinary fish, by number from 1: lanes for the large ones, swells, and dives between top and bottom.
 * With leads the curve ends at the world's edges, without them outside.
 */
export function openRoutes(count: number, withLeads: boolean): MarlPath[] {
  const margin = withLeads ? 0 : OUTSIDE;
  return Array.from({ length: count }, (_, index) => {
    const points = isDive(index + 1) ? dive(index, margin) : crossing(index, margin);
    if (index % 2 === 1) points.reverse();
    return measured(index + 1, points, withLeads);
  });
}

/** Large fish keep to the lanes: a dive would show them for a moment only. */
export const isLane = (id: number) => id % 4 === 1;
const isDive = (id: number) => id % 4 === 0;

function crossing(route: number, margin: number): Point[] {
  const low = BOUNDS.minX - margin;
  const high = BOUNDS.maxX + margin;
  const swing = isLane(route + 1) ? 0.3 : 1;
  const middle = 0.15 + 0.7 * spread(route, 2);
  return [3, 5, 7, 11].map((root, step) => {
    const height = middle + swing * (spread(route, root) - 0.5);
    return point(low + ((high - low) * step) / 3, SEA.height * height);
  });
}

function dive(route: number, margin: number): Point[] {
  const low = BOUNDS.minY - margin;
  const high = BOUNDS.maxY + margin;
  const side = route % 8 < 4 ? 1 : -1;
  return [2, 3, 5, 7].map((root, step) => {
    // From one side to the other: a fish is drawn for the side where its path begins, and would return on its back.
    const across = side * (0.2 * (step - 2) + 0.2 * spread(route, root));
    return point(SEA.width * (0.5 + across), low + ((high - low) * step) / 3);
  });
}

/**
 * The festival fish's tour: it comes in from the left, swims from side to side along all 22 pieces, each starting where the
 * last one ended, and leaves to the left. It turns round only where a piece ends, or it would lie on its back.
 */
export function tanabataTour(): MarlPath[] {
  const pieces = TANABATA_PATH_IDS.length;
  const stops = Array.from({ length: pieces + 1 }, (_, stop) => {
    const [side, end] = [stop % 2 === 0 ? -1 : 1, stop % 4 < 2 ? -1 : 1];
    const isOutside = stop === 0 || stop === pieces;
    const across = isOutside ? BOUNDS.minX - OUTSIDE : SEA.width * (0.5 + side * (0.22 + 0.16 * spread(stop, 2)));
    return point(across, SEA.height * (0.5 + end * (0.14 + 0.08 * spread(stop, 3))));
  });
  /** Both pieces that meet at a stop rise or fall alike there, so the fish turns without a jerk. */
  const rise = (stop: number) => ((stops[stop + 1] ?? stops[stop]!).y - (stops[stop - 1] ?? stops[stop]!).y) / 2;
  return TANABATA_PATH_IDS.map((id, piece) => {
    const [from, to] = [stops[piece]!, stops[piece + 1]!];
    const leaving = point(from.x, from.y + rise(piece));
    const arriving = point(to.x, to.y - rise(piece + 1));
    return measured(id, [from, leaving, arriving, to], false);
  });
}

function measured(id: number, points: Point[], withLeads: boolean): MarlPath {
  const distance = curveLength(points);
  if (!withLeads) return { id, points, distance, totalDistance: distance };
  const [first, second] = points as [Point, Point];
  const [last, previous] = [points.at(-1)!, points.at(-2)!];
  const leadIn = lead(outside(first, second), first);
  const leadOut = lead(last, outside(last, previous));
  return { id, points, distance, totalDistance: distance + leadIn.distance + leadOut.distance, leadIn, leadOut };
}

/** The point beyond a curve's end, straight on. */
function outside(end: Point, neighbour: Point): Point {
  const length = Math.hypot(end.x - neighbour.x, end.y - neighbour.y);
  const share = OUTSIDE / length;
  return point(end.x + (end.x - neighbour.x) * share, end.y + (end.y - neighbour.y) * share);
}

const lead = (from: Point, to: Point): MarlLead => ({
  from: { ...from },
  to: { ...to },
  distance: Math.hypot(to.x - from.x, to.y - from.y),
});

function curveLength(points: readonly Point[]): number {
  let length = 0;
  let last = points[0]!;
  for (let segment = 1; segment <= SAMPLING_SEGMENTS; segment++) {
    const next = curvePoint(points, segment / SAMPLING_SEGMENTS);
    length += Math.hypot(next.x - last.x, next.y - last.y);
    last = next;
  }
  return length;
}
