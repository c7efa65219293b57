import { VertexMesh } from '../../../engine/index';
import type { M7011MeshPiece } from '../../../v2/src/packages/model/mesh/pieces';
import type { M7011Skeleton } from '../../../v2/src/packages/model/motion/rig';
import { Asset } from '../assets/asset';
import { solidVertex } from './shaders';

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

export class DrawnPiece {
  /** As they were read, for particles that each show the piece. */
  readonly points: Float32Array;
  readonly uvs: Float32Array;
  readonly indices: Uint16Array;
  /** The joints of the skeleton that its vertices name, by the numbers that they have for them. None of a stiff one. */
  readonly joints: readonly number[];
  readonly vertices: VertexMesh;

  constructor({ points, uvs, normals, tangents, colors, joints, weights, indices }: M7011MeshPiece) {
    const isBent = !!joints && !!weights;
    // A vertex may name joints that don't hold it.
    this.joints = isBent ? [...new Set(joints.filter((_, i) => weights[i]! > 0))] : [];
    const places = new Map(this.joints.map((joint, place) => [joint, place]));
    const count = points.length / 3;
    this.points = points;
    this.uvs = uvs ?? new Float32Array(count * 2);
    this.indices = indices;
    this.vertices = new VertexMesh(solidVertex(isBent, !!tangents), count, indices);
    const { vertices: out, stride } = this.vertices;
    for (let i = 0; i < count; i++) {
      const at = i * stride;
      for (let k = 0; k < 3; k++) out[at + k] = points[i * 3 + k]!;
      for (let k = 0; k < 2; k++) out[at + 3 + k] = this.uvs[i * 2 + k]!;
      for (let k = 0; k < 3; k++) out[at + 5 + k] = normals?.[i * 3 + k] ?? 0;
      for (let k = 0; k < 4; k++) {
        out[at + 8 + k] = colors?.[i * 4 + k] ?? 1;
        if (tangents) out[at + stride - 4 + k] = tangents[i * 4 + k]!;
        if (!isBent) continue;
        out[at + 12 + k] = places.get(joints[i * 4 + k]!) ?? 0;
        out[at + 16 + k] = weights[i * 4 + k]!;
      }
    }
  }
}
