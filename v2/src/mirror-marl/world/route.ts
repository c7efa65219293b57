import type { Point } from '../../records/geometry';

/** A straight piece before or after a path's curve. */
export interface MarlLead {
  from: Point;
  to: Point;
  distance: number;
}

/** A fish's way through the world: a Bézier curve of 2 to 10 control points, with straight leads where given. */
export interface MarlPath {
  id: number;
  points: Point[];
  /** Length of the curve. */
  distance: number;
  /** Length of the whole way; without leads it may be missing. */
  totalDistance?: number;
  leadIn?: MarlLead;
  leadOut?: MarlLead;
}

const between = (a: Point, b: Point, share: number): Point => ({
  x: a.x + (b.x - a.x) * share,
  y: a.y + (b.y - a.y) * share,
});

export const routeLength = ({ totalDistance, distance }: Pick<MarlPath, 'distance' | 'totalDistance'>): number =>
  totalDistance ?? distance;

/** The curve's point at a parameter from 0 to 1. */
export function curvePoint(points: readonly Point[], at: number): Point {
  const xs = points.map(({ x }) => x);
  const ys = points.map(({ y }) => y);
  for (let left = points.length - 1; left > 0; left--) {
    for (let i = 0; i < left; i++) {
      xs[i]! += (xs[i + 1]! - xs[i]!) * at;
      ys[i]! += (ys[i + 1]! - ys[i]!) * at;
    }
  }
  return { x: xs[0]!, y: ys[0]! };
}

/** Where a fish is that has covered a share of its way, 0 to 1. On the curve the share is the curve's parameter. */
export function routePoint(path: MarlPath, share: number): Point {
  const { leadIn, leadOut, distance, points } = path;
  let covered = Math.min(1, Math.max(0, share)) * routeLength(path);
  if (leadIn) {
    if (covered <= leadIn.distance) return between(leadIn.from, leadIn.to, covered / leadIn.distance);
    covered -= leadIn.distance;
  }
  if (leadOut && covered > distance) {
    return between(leadOut.from, leadOut.to, Math.min(1, (covered - distance) / leadOut.distance));
  }
  return curvePoint(points, Math.min(1, covered / distance));
}
