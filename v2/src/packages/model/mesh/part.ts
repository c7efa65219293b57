import type { M7011MeshMaterial } from '../material/mesh-material';
import type { PelkoNodeMotion } from '../motion/node-motion';
import type { M7011Skin } from '../motion/skin';

/** One piece of a model that is drawn at once. Parts of one model may be shared: nobody may change them. */
export interface M7011MeshPart extends M7011MeshMaterial {
  /** x, y and z of each vertex, in the model's space. */
  readonly points: Float32Array;
  readonly uvs: Float32Array;
  readonly uvs2?: Float32Array;
  readonly normals?: Float32Array;
  /** x, y, z and the side that the third direction lies on. */
  readonly tangents?: Float32Array;
  readonly vertexColors?: Float32Array;
  readonly indices: Uint16Array;
  readonly skin?: M7011Skin;
  readonly motion?: PelkoNodeMotion;
  /** Parts with the same key have the same vertices, and may take over each other's buffers. */
  readonly geometry?: string;
  /** The bone that carries the part, and the part's points in that bone's space. */
  readonly attachment?: { readonly path: string; readonly points: Float32Array };
}
