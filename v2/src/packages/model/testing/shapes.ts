/*
 * Gives meshes as flat lists of numbers: a spindle computed ring by ring, and a fixed square.
 * Indices name points by their place in those lists, three to a triangle.
 */
import type { MeshPiece } from '../../write';

const SIDES = 24;
const RINGS = 16;

/** A spindle along x from -1 to 1, thickest in its middle. With `bends`, its half towards -1 hangs on the second joint. */
export function spindle(thickness: number, bends = false): MeshPiece {
  const points: number[] = [];
  const normals: number[] = [];
  const uvs: number[] = [];
  const weights: number[] = [];
  const indices: number[] = [];
  // Both loops include their end, which makes 17 rings of 25 points. The last point of a ring
  // repeats the first place with v at 1, so the picture closes.
  for (let ring = 0; ring <= RINGS; ring++) {
    for (let side = 0; side <= SIDES; side++) {
      const x = (ring / RINGS) * 2 - 1;
      const angle = (side / SIDES) * 2 * Math.PI;
      const radius = thickness * Math.sqrt(Math.max(0, 1 - x * x));
      points.push(x, Math.cos(angle) * radius, Math.sin(angle) * radius);
      normals.push(x * thickness, Math.cos(angle), Math.sin(angle));
      uvs.push(ring / RINGS, side / SIDES);
      // Grows from 0 at x = 0 to 1 at x = -0.5; at -0.25 both joints hold half.
      const share = Math.min(1, Math.max(0, -x * 2));
      weights.push(1 - share, share, 0, 0);
      if (ring === RINGS || side === SIDES) continue;
      const at = ring * (SIDES + 1) + side;
      const next = at + SIDES + 1;
      indices.push(at, next + 1, next, at, at + 1, next + 1);
    }
  }
  // Four joints for each point, 0 to 3, matching its four weights.
  const joints = weights.map((_, i) => i % 4);
  return { points, normals, uvs, indices, ...(bends && { joints, weights }) };
}

/** A square from -1 to 1 that faces z. */
export const SQUARE: MeshPiece = {
  points: [-1, -1, 0, 1, -1, 0, 1, 1, 0, -1, 1, 0],
  uvs: [0, 1, 1, 1, 1, 0, 0, 0],
  normals: [0, 0, 1, 0, 0, 1, 0, 0, 1, 0, 0, 1],
  tangents: [1, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 1],
  indices: [0, 1, 2, 0, 2, 3],
};
