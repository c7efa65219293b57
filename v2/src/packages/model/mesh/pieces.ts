import { requireValue } from '../../../primitives';
import { findAttributes, FORMATS, type M7011MeshLayout } from './layout';
import { jointsOf, readFloats, readIndices, readJoints, verticesOf } from './numbers';

/** One piece of a mesh, as it was made: each has a material. What its vertices lack is left out. */
export interface M7011MeshPiece {
  /** x, y and z. */
  readonly points: Float32Array;
  readonly uvs?: Float32Array;
  readonly normals?: Float32Array;
  /** x, y, z and the side that the third direction lies on. */
  readonly tangents?: Float32Array;
  /** Red, green, blue and alpha from 0 to 1. */
  readonly colors?: Float32Array;
  /** Four joints of the skeleton, and their weights. */
  readonly joints?: Uint16Array;
  readonly weights?: Float32Array;
  readonly indices: Uint16Array;
}

const WANTED = {
  a_position: FORMATS.vec3,
  a_normal: FORMATS.vec3,
  a_tangent: FORMATS.vec4,
  a_texCoord: FORMATS.vec2,
  a_color: FORMATS.vec4,
  a_joints: FORMATS.joints,
  a_weights: FORMATS.vec4,
};

/** Reads a mesh file for an engine that places, colours and bends it itself. */
export const readMeshPieces = (bytes: Uint8Array, layout: M7011MeshLayout): M7011MeshPiece[] =>
  layout.primitives.map((primitive) => {
    const { view, attributes } = verticesOf(bytes, layout, primitive);
    const { offsets, size } = findAttributes(attributes, WANTED);
    const floats = (name: keyof typeof WANTED, width: number) => readFloats(bytes, view, offsets.get(name), width);
    const points = floats('a_position', 3);
    requireValue(points && size === view.stride, 'M7011_SOURCE_VERTEX_LAYOUT');
    return {
      points,
      uvs: floats('a_texCoord', 2),
      normals: floats('a_normal', 3),
      tangents: floats('a_tangent', 4),
      colors: floats('a_color', 4),
      joints: readJoints(bytes, view, offsets.get('a_joints'), jointsOf(layout, primitive)),
      weights: floats('a_weights', 4),
      indices: readIndices(bytes, primitive.indexView, view.count),
    };
  });
