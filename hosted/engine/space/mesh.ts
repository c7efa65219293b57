import { VERTEX, VertexMesh, type VertexField } from '../../../engine/index';
import { INFLUENCE_FIELDS, PLACED, writeInfluences } from '../../../models';
import type { M7011MeshPiece } from '../../../v2/src/packages/model/mesh/pieces';
import type { M7011Skeleton } from '../../../v2/src/packages/model/motion/rig';
import type { M7011SkinWeights } from '../../../v2/src/packages/model/motion/skin';
import { Asset } from '../assets/asset';

/** Triangles in space, in pieces that each have a material. All renderers that name one share its vertices. */
export class Mesh extends Asset {
  pieces: readonly DrawnPiece[] = [];

  take(pieces: readonly M7011MeshPiece[]): void {
    this.pieces = pieces.map((piece) => new DrawnPiece(piece));
  }
}

/** The bones that a mesh hangs on, as they stood when it was made. */
export class Skeleton extends Asset {
  joints: M7011Skeleton['joints'] = [];
  inverseBind: M7011Skeleton['inverseBind'] = [];
}

const [, NORMAL] = PLACED.attributes.a_normal!;
const [, TANGENT] = PLACED.attributes.a_tangent!;

/** The numbers of a vertex: the point, the picture's coordinates, the normal, the colour, and the tangent where it has one. */
const FIELDS: readonly VertexField[] = [
  { place: VERTEX.a_position, size: 3 },
  { place: VERTEX.a_uv, size: 2 },
  { place: NORMAL, size: 3 },
  { place: VERTEX.a_color, size: 4 },
];
/** Where its directions begin. */
export const NORMAL_AT = 5;
export const TANGENT_AT = 12;

export class DrawnPiece {
  /** As they were read, for particles that each show the piece. */
  readonly points: Float32Array;
  readonly uvs: Float32Array;
  readonly indices: Uint16Array;
  readonly vertices: VertexMesh;
  readonly hasTangents: boolean;
  /** Of one that bends. */
  readonly skin: M7011SkinWeights | undefined;
  private jointCount = -1;

  constructor({ points, uvs, normals, tangents, colors, joints, weights, indices }: M7011MeshPiece) {
    const count = points.length / 3;
    this.points = points;
    this.uvs = uvs ?? new Float32Array(count * 2);
    this.indices = indices;
    this.hasTangents = !!tangents;
    this.skin = joints && weights && { joints, weights };
    this.vertices = this.makeVertices();
    const { vertices: out, stride } = this.vertices;
    for (let i = 0; i < count; i++) {
      const at = i * stride;
      for (let k = 0; k < 3; k++) out[at + k] = points[i * 3 + k]!;
      for (let k = 0; k < 2; k++) out[at + 3 + k] = this.uvs[i * 2 + k]!;
      for (let k = 0; k < 3; k++) out[at + NORMAL_AT + k] = normals?.[i * 3 + k] ?? 0;
      for (let k = 0; k < 4; k++) {
        out[at + 8 + k] = colors?.[i * 4 + k] ?? 1;
        if (tangents) out[at + TANGENT_AT + k] = tangents[i * 4 + k]!;
      }
    }
  }

  /** For the graphics card, which bends it: the skeleton has so many joints. */
  hangOn(jointCount: number): void {
    if (!this.skin || jointCount === this.jointCount) return;
    this.jointCount = jointCount;
    writeInfluences(this.vertices, TANGENT_AT + (this.hasTangents ? 4 : 0), this.skin, jointCount);
    this.vertices.upload();
  }

  /** Vertices of its own for whoever bends them without that. */
  copyVertices(): VertexMesh {
    const copy = this.makeVertices();
    copy.vertices.set(this.vertices.vertices);
    return copy;
  }

  private makeVertices(): VertexMesh {
    const layout = [
      ...FIELDS,
      ...(this.hasTangents ? [{ place: TANGENT, size: 4 }] : []),
      ...(this.skin ? INFLUENCE_FIELDS : []),
    ];
    return new VertexMesh(layout, this.points.length / 3, this.indices);
  }
}
