import type { Rect } from '../geometry';
import type { SceneNode } from '../node/node';
import type { Material } from './material';
import { MeshLayer } from './mesh-layer';
import { VERTEX } from './shader';
import { VertexMesh, type VertexField } from './vertex-mesh';

/** Vertices in a node's own plane: x and y, the picture's coordinates, and a colour. */
export const FLAT_VERTEX: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 2 },
  { place: VERTEX.a_uv, size: 2 },
  { place: VERTEX.a_color, size: 4 },
];

const WHITE = [1, 1, 1, 1];

/**
 * Triangles in a node's plane with a material of their own, for what `node.draw` can't do: a shader, a blending, or a colour
 * for each vertex that may carry anything. They lie above the node's drawing. Thousands may be drawn anew in every frame.
 */
export class FlatTriangles {
  private readonly mesh = new VertexMesh(FLAT_VERTEX, 4, new Uint32Array(6));
  private vertexCount = 0;

  constructor(node: SceneNode, material: Material) {
    this.mesh.indexCount = 0;
    new MeshLayer(node, [{ mesh: this.mesh, material, visible: true }], { bounds: () => this.bounds() });
    node.once('destroyed', () => this.mesh.destroy());
  }

  clear(): this {
    this.vertexCount = this.mesh.indexCount = 0;
    return this;
  }

  /** Two numbers for each point and coordinate. Colours go from 0 to 1: one for all, or four numbers for each vertex. */
  add(
    points: ArrayLike<number>,
    uvs: ArrayLike<number>,
    indices: ArrayLike<number>,
    colors: ArrayLike<number> = WHITE,
  ): this {
    const { mesh, vertexCount: first } = this;
    const count = points.length / 2;
    const step = colors.length > 4 ? 4 : 0;
    mesh.reserve(first + count, mesh.indexCount + indices.length);
    const { vertices } = mesh;
    for (let i = 0, at = first * mesh.stride; i < count; i++, at += mesh.stride) {
      vertices[at] = points[i * 2]!;
      vertices[at + 1] = points[i * 2 + 1]!;
      vertices[at + 2] = uvs[i * 2]!;
      vertices[at + 3] = uvs[i * 2 + 1]!;
      for (let channel = 0; channel < 4; channel++) vertices[at + 4 + channel] = colors[i * step + channel]!;
    }
    for (let i = 0; i < indices.length; i++) mesh.indices[mesh.indexCount + i] = first + indices[i]!;
    this.vertexCount += count;
    mesh.indexCount += indices.length;
    mesh.upload(this.vertexCount * mesh.stride);
    mesh.uploadIndices(mesh.indexCount);
    return this;
  }

  private bounds(): Rect {
    const { vertices, stride } = this.mesh;
    let [left, top, right, bottom] = [Infinity, Infinity, -Infinity, -Infinity];
    for (let i = 0; i < this.vertexCount; i++) {
      left = Math.min(left, vertices[i * stride]!);
      right = Math.max(right, vertices[i * stride]!);
      top = Math.min(top, vertices[i * stride + 1]!);
      bottom = Math.max(bottom, vertices[i * stride + 1]!);
    }
    return left > right
      ? { x: 0, y: 0, width: 0, height: 0 }
      : { x: left, y: top, width: right - left, height: bottom - top };
  }
}
