/*
 * Renders a textured solid into a flat picture without a 3D engine. `cornersOf` turns the points
 * towards the viewer, `likeness` fits them to the picture, then fills triangle by triangle,
 * keeping the nearest dot and fetching its colour from the coat. There is no perspective: distance
 * decides what hides what, not size. Every piece needs uvs, and there must be at least one
 * triangle, or the bounds become infinite.
 */
import type { MeshPiece } from '../../../v2/src/packages/write';
import { picture, type Canvas } from '../../kit';

/** Dots of its longer side. */
const SIDE = 640;
const DEGREE = Math.PI / 180;

interface Corner {
  readonly x: number;
  readonly y: number;
  /** Towards whoever looks. */
  readonly near: number;
  readonly u: number;
  readonly v: number;
}

/** Corners as one sees them who stands before the body, a little above it and to its side. */
function cornersOf({ points, uvs }: MeshPiece, aside: number, above: number): Corner[] {
  // Turns about the upright axis, then tilts. With both angles 0, the point (1, 2, 3) gives x 1, y
  // -2 and near 3; y changes sign because pictures count downwards.
  const [sinA, cosA] = [Math.sin(aside * DEGREE), Math.cos(aside * DEGREE)];
  const [sinB, cosB] = [Math.sin(above * DEGREE), Math.cos(above * DEGREE)];
  return Array.from({ length: points.length / 3 }, (_, i) => {
    const [x, y, z] = [points[i * 3]!, points[i * 3 + 1]!, points[i * 3 + 2]!];
    const ahead = z * cosA - x * sinA;
    return {
      x: x * cosA + z * sinA,
      y: ahead * sinB - y * cosB,
      near: ahead * cosB + y * sinB,
      u: uvs![i * 2]!,
      v: uvs![i * 2 + 1]!,
    };
  });
}

/** A picture of a solid body, for lists and signs. Degrees say from where it is seen. */
export function likeness(pieces: readonly MeshPiece[], coat: Canvas, aside: number, above: number): Canvas {
  const triangles = pieces.flatMap((piece) => {
    const corners = cornersOf(piece, aside, above);
    return Array.from({ length: piece.indices.length / 3 }, (_, i) =>
      [0, 1, 2].map((k) => corners[piece.indices[i * 3 + k]!]!),
    );
  });
  const all = triangles.flat();
  const [left, top] = [Math.min(...all.map(({ x }) => x)), Math.min(...all.map(({ y }) => y))];
  const [wide, high] = [Math.max(...all.map(({ x }) => x)) - left, Math.max(...all.map(({ y }) => y)) - top];
  const scale = SIDE / Math.max(wide, high);
  const [width, height] = [Math.ceil(wide * scale), Math.ceil(high * scale)];
  // One number per dot, so a colour is copied whole.
  const colours = new Uint32Array(coat.getContext('2d').getImageData(0, 0, coat.width, coat.height).data.buffer);
  const depths = new Float32Array(width * height).fill(-Infinity);

  return picture(width, height, (pen) => {
    const seen = pen.createImageData(width, height);
    const dots = new Uint32Array(seen.data.buffer);
    for (const triangle of triangles) {
      const [a, b, c] = triangle.map((corner) => ({
        ...corner,
        x: (corner.x - left) * scale,
        y: (corner.y - top) * scale,
      })) as [Corner, Corner, Corner];
      // Twice the signed area. Dividing by it makes the weights positive for either winding, so
      // back faces are drawn too; triangles seen edge-on are skipped.
      const area = (b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y);
      if (Math.abs(area) < 1e-6) continue;
      const [firstX, lastX] = [Math.floor(Math.min(a.x, b.x, c.x)), Math.min(width - 1, Math.max(a.x, b.x, c.x))];
      const [firstY, lastY] = [Math.floor(Math.min(a.y, b.y, c.y)), Math.min(height - 1, Math.max(a.y, b.y, c.y))];
      for (let y = firstY; y <= lastY; y++) {
        for (let x = firstX; x <= lastX; x++) {
          const ofB = ((x - a.x) * (c.y - a.y) - (c.x - a.x) * (y - a.y)) / area;
          const ofC = ((b.x - a.x) * (y - a.y) - (x - a.x) * (b.y - a.y)) / area;
          const ofA = 1 - ofB - ofC;
          const dot = y * width + x;
          const near = a.near * ofA + b.near * ofB + c.near * ofC;
          // A negative weight means the dot lies outside. At equal depth the earlier triangle
          // stays.
          if (Math.min(ofA, ofB, ofC) < 0 || near <= depths[dot]!) continue;
          depths[dot] = near;
          const [u, v] = [a.u * ofA + b.u * ofB + c.u * ofC, a.v * ofA + b.v * ofB + c.v * ofC];
          // A u of exactly 1 would give column 256 in a coat 256 wide, hence the limit of 255.
          const column = Math.min(coat.width - 1, Math.floor(u * coat.width));
          dots[dot] = colours[Math.min(coat.height - 1, Math.floor(v * coat.height)) * coat.width + column]!;
        }
      }
    }
    pen.putImageData(seen, 0, 0);
  });
}
