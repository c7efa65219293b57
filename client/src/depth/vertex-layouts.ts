import { VERTEX, VertexMesh, type VertexField } from '../../../engine/index';
import { m7011LitSurface, type M7011MeshPart } from '../../../v2/src/packages/model';

/** Every 3D vertex begins with the point as the camera clips it, x, y, z and w, and the picture's coordinates. */
const PLAIN: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 4 },
  { place: VERTEX.a_uv, size: 2 },
];
const OWN = 3;

/** What follows is the caller's to fill: see each line. */
export const LAYOUTS = {
  plain: PLAIN,
  /** The point in the world. */
  world: [...PLAIN, { place: OWN, size: 3 }],
  /** The normal, and the way to the eye, both in the world. */
  lit: [...PLAIN, { place: OWN, size: 3 }, { place: OWN + 1, size: 3 }],
  /** The normal and the tangent with its side, both as the camera sees them. */
  coin: [...PLAIN, { place: OWN, size: 3 }, { place: OWN + 1, size: 4 }],
  /** Red, green, blue and alpha from 0 to 1. */
  particle: [...PLAIN, { place: VERTEX.a_color, size: 4 }],
} satisfies Record<string, readonly VertexField[]>;

export const UV_OFFSET = 4;

export function layoutOf({ originalSurface }: M7011MeshPart, isCoin: boolean): readonly VertexField[] {
  if (isCoin) return LAYOUTS.coin;
  if (!originalSurface) return LAYOUTS.plain;
  if (m7011LitSurface(originalSurface)) return LAYOUTS.lit;
  return originalSurface.shader === 'FleetingLight' ? LAYOUTS.world : LAYOUTS.plain;
}

export const strideOf = (layout: readonly VertexField[]): number => layout.reduce((sum, { size }) => sum + size, 0);

/** The vertices of a part, with its picture's coordinates in place. */
export function partMesh({ points, uvs, indices }: M7011MeshPart, layout: readonly VertexField[]): VertexMesh {
  const mesh = new VertexMesh(layout, points.length / 3, indices);
  for (let i = 0; i < uvs.length; i++) {
    mesh.vertices[(i >> 1) * mesh.stride + UV_OFFSET + (i & 1)] = uvs[i]!;
  }
  return mesh;
}

/** Pairs of triangles, four vertices each. */
export function quadIndices(count: number): Uint16Array {
  const corners = [0, 1, 2, 0, 2, 3];
  return Uint16Array.from({ length: count * 6 }, (_, i) => Math.floor(i / 6) * 4 + corners[i % 6]!);
}
