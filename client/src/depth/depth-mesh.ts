import { VertexMesh, type VertexField } from '../../../engine/index';
import type { M7011MeshPart } from '../../../v2/src/packages/model';
import { UV_OFFSET } from './vertex-layouts';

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
