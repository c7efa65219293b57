import type { Mirror7011Point } from '../records';

/** A fish's way: cubic Bézier pieces, each of which starts where the last one ended. */
export interface Mirror7011Path {
  readonly id: number;
  readonly points: readonly Mirror7011Point[];
}

export interface Mirror7011Pose {
  position: Mirror7011Point;
  /** Heading in degrees: 0 points along z, positive values turn towards x. */
  rotationY: number;
}

/** Degrees of a heading on the ground. */
export const headingOf = (x: number, z: number): number => (Math.atan2(x, z) * 180) / Math.PI;

/** Where a fish is that has swum a share of its way, 0 to 1, and where it heads. */
export function poseOn({ points }: Mirror7011Path, share: number): Mirror7011Pose {
  const pieces = (points.length - 1) / 3;
  const way = Math.min(1, Math.max(0, share)) * pieces;
  const piece = Math.min(pieces - 1, Math.floor(way));
  const [a, b, c, d] = points.slice(piece * 3, piece * 3 + 4) as [
    Mirror7011Point,
    Mirror7011Point,
    Mirror7011Point,
    Mirror7011Point,
  ];
  const t = way - piece;
  const s = 1 - t;
  const place = (axis: keyof Mirror7011Point) =>
    s * s * s * a[axis] + 3 * s * s * t * b[axis] + 3 * s * t * t * c[axis] + t * t * t * d[axis];
  const speed = (axis: keyof Mirror7011Point) =>
    s * s * (b[axis] - a[axis]) + 2 * s * t * (c[axis] - b[axis]) + t * t * (d[axis] - c[axis]);
  return {
    position: { x: place('x'), y: place('y'), z: place('z') },
    rotationY: headingOf(speed('x'), speed('z')),
  };
}

const SEGMENTS = 64;

export function pathLength(path: Mirror7011Path): number {
  let last = poseOn(path, 0).position;
  let length = 0;
  for (let segment = 1; segment <= SEGMENTS; segment++) {
    const { position } = poseOn(path, segment / SEGMENTS);
    length += Math.hypot(position.x - last.x, position.y - last.y, position.z - last.z);
    last = position;
  }
  return length;
}
