import type { MeshPiece } from '../../../v2/src/packages/write';
import type { Vector } from './nodes';

/** A part of a picture, in shares: left, top, right, lower edge. */
export type Patch = readonly [left: number, top: number, right: number, bottom: number];

export const WHOLE: Patch = [0, 0, 1, 1];

interface Turned {
  /** From one end to the other: the place along the axis, and how far the surface is from it. */
  readonly profile: readonly (readonly [along: number, radius: number])[];
  /** Which way the axis runs. A picture goes around it, from its upper side on; along an upright axis from the front on. */
  readonly axis: 'up' | 'ahead';
  readonly at?: Vector;
  readonly patch?: Patch;
  readonly sides?: number;
  /** How much flatter than round it is, across and upwards. */
  readonly flat?: readonly [across: number, up: number];
  /** Seen from within. */
  readonly hollow?: boolean;
}

/** A body as a potter's wheel makes it. "Ahead" is z. */
export function turned({
  profile,
  axis,
  at = [0, 0, 0],
  patch = WHOLE,
  sides = 18,
  flat = [1, 1],
  hollow = false,
}: Turned): MeshPiece {
  const [left, top, right, bottom] = patch;
  const points: number[] = [];
  const uvs: number[] = [];
  const indices: number[] = [];
  const from = profile[0]![0];
  const length = profile.at(-1)![0] - from || 1;
  for (const [along, radius] of profile) {
    for (let side = 0; side <= sides; side++) {
      const angle = (side / sides) * 2 * Math.PI;
      const [across, up] = [Math.sin(angle) * radius * flat[0], Math.cos(angle) * radius * flat[1]];
      const place: Vector = axis === 'ahead' ? [across, up, along] : [across, along, up];
      points.push(place[0] + at[0], place[1] + at[1], place[2] + at[2]);
      uvs.push(left + (right - left) * (side / sides), top + (bottom - top) * ((along - from) / length));
    }
  }
  const way = (length > 0 === (axis === 'ahead')) !== hollow ? 1 : -1;
  for (let ring = 0; ring + 1 < profile.length; ring++) {
    for (let side = 0; side < sides; side++) {
      const a = ring * (sides + 1) + side;
      const [b, c, d] = [a + 1, a + sides + 1, a + sides + 2];
      indices.push(...(way > 0 ? [a, c, d, a, d, b] : [a, d, c, a, b, d]));
    }
  }
  return { points, uvs, indices };
}

/** A flat piece in the picture's own shape, spanned from its middle to the right and up. It is seen from its front. */
export function sheet(middle: Vector, right: Vector, up: Vector, patch: Patch = WHOLE): MeshPiece {
  const [left, top, end, bottom] = patch;
  const corner = (x: number, y: number) => middle.map((each, i) => each + right[i]! * x + up[i]! * y);
  const points = [corner(-1, -1), corner(1, -1), corner(1, 1), corner(-1, 1)].flat();
  const uvs = [left, bottom, end, bottom, end, top, left, top];
  return { points, uvs, indices: [0, 1, 2, 0, 2, 3] };
}

/** The round part of such a piece. */
export function disc(
  middle: Vector,
  right: Vector,
  up: Vector,
  [left, top, end, bottom]: Patch = WHOLE,
  sides = 28,
): MeshPiece {
  const points: number[] = [...middle];
  const uvs: number[] = [(left + end) / 2, (top + bottom) / 2];
  const indices: number[] = [];
  for (let side = 0; side < sides; side++) {
    const angle = (side / sides) * 2 * Math.PI;
    const [x, y] = [Math.cos(angle), Math.sin(angle)];
    points.push(...middle.map((each, i) => each + right[i]! * x + up[i]! * y));
    uvs.push(left + ((end - left) * (1 + x)) / 2, top + ((bottom - top) * (1 - y)) / 2);
    indices.push(0, side + 1, ((side + 1) % sides) + 1);
  }
  return { points, uvs, indices };
}

/** The same with the ways in which its surface looks. It is round where its faces meet. */
export function withNormals(piece: MeshPiece): MeshPiece {
  const { points, indices } = piece;
  const place = (i: number) => [points[i * 3]!, points[i * 3 + 1]!, points[i * 3 + 2]!] as const;
  const keyOf = (i: number) =>
    place(i)
      .map((each) => each.toFixed(2))
      .join();
  const sums = new Map<string, [number, number, number]>();
  for (let i = 0; i < indices.length; i += 3) {
    const corners = [indices[i]!, indices[i + 1]!, indices[i + 2]!];
    const [a, b, c] = corners.map(place) as [Vector, Vector, Vector];
    const [ux, uy, uz] = [b[0] - a[0], b[1] - a[1], b[2] - a[2]];
    const [vx, vy, vz] = [c[0] - a[0], c[1] - a[1], c[2] - a[2]];
    // As long as the face is large.
    const normal = [uy * vz - uz * vy, uz * vx - ux * vz, ux * vy - uy * vx] as const;
    for (const key of new Set(corners.map(keyOf))) {
      const sum = sums.get(key) ?? [0, 0, 0];
      sums.set(key, [sum[0] + normal[0], sum[1] + normal[1], sum[2] + normal[2]]);
    }
  }
  const normals = Array.from({ length: points.length / 3 }, (_, i) => {
    const sum = sums.get(keyOf(i)) ?? [0, 1, 0];
    const length = Math.hypot(...sum) || 1;
    return sum.map((each) => each / length);
  });
  return { ...piece, normals: normals.flat() };
}

export const moved = (piece: MeshPiece, [x, y, z]: Vector): MeshPiece => ({
  ...piece,
  points: Array.from(piece.points, (each, i) => each + [x, y, z][i % 3]!),
});

/** How bright the faces of a block are, as places along a strip whose ends lie above. */
const FACES = [
  { normal: [0, 1, 0], right: [1, 0, 0], up: [0, 0, -1], light: 0.02 },
  { normal: [0, 0, 1], right: [1, 0, 0], up: [0, 1, 0], light: 0.14 },
  { normal: [0, 0, -1], right: [-1, 0, 0], up: [0, 1, 0], light: 0.8 },
  { normal: [1, 0, 0], right: [0, 0, -1], up: [0, 1, 0], light: 0.26 },
  { normal: [-1, 0, 0], right: [0, 0, 1], up: [0, 1, 0], light: 0.22 },
  { normal: [0, -1, 0], right: [1, 0, 0], up: [0, 0, 1], light: 0.5 },
] as const;

/** A box by its half sides. */
export function block(half: Vector, at: Vector, [left, top, right, bottom]: Patch): MeshPiece[] {
  const along = (axis: Vector): Vector => [axis[0] * half[0], axis[1] * half[1], axis[2] * half[2]];
  return FACES.map(({ normal, right: across, up, light }) => {
    const out = along(normal);
    const middle: Vector = [at[0] + out[0], at[1] + out[1], at[2] + out[2]];
    const shade = left + (right - left) * light;
    return sheet(middle, along(across), along(up), [shade, top, shade + (right - left) * 0.04, bottom]);
  });
}
