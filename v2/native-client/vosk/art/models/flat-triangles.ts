import type { Matrix4 } from '../../../../src/packages/model';

/** Points, three numbers each, in another space. */
export function applyMatrix(points: Float32Array, m: Matrix4): Float32Array {
  const out = new Float32Array(points.length);
  for (let i = 0; i < points.length; i += 3) {
    const [x, y, z] = [points[i]!, points[i + 1]!, points[i + 2]!];
    for (let axis = 0; axis < 3; axis++) {
      out[i + axis] = m[axis]! * x + m[axis + 4]! * y + m[axis + 8]! * z + m[axis + 12]!;
    }
  }
  return out;
}

/** Triangles as a node draws them, y downwards. */
export interface FlatPart {
  readonly positions: Float32Array;
  /** The farthest triangle first; equally far ones as they came. */
  readonly indices: Uint16Array;
  /** Of all points on average: more is nearer. */
  readonly depth: number;
}

export function flatTriangles(points: Float32Array, indices: Uint16Array): FlatPart {
  const count = points.length / 3;
  const positions = new Float32Array(count * 2);
  let sum = 0;
  for (let i = 0; i < count; i++) {
    positions[2 * i] = points[3 * i]!;
    positions[2 * i + 1] = -points[3 * i + 1]!;
    sum += points[3 * i + 2]!;
  }
  return { positions, indices: painterOrder(indices, points), depth: count ? sum / count : 0 };
}

export function painterOrder(indices: Uint16Array, points: Float32Array): Uint16Array {
  const z = (i: number) => points[3 * indices[i]! + 2]!;
  const triangles = Array.from({ length: indices.length / 3 }, (_, i) => ({
    at: 3 * i,
    depth: z(3 * i) + z(3 * i + 1) + z(3 * i + 2),
  }));
  triangles.sort((one, other) => one.depth - other.depth);
  return Uint16Array.from(triangles.flatMap(({ at }) => [indices[at]!, indices[at + 1]!, indices[at + 2]!]));
}
