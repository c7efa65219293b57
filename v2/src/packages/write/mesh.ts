import { FORMAT_SIZES, FORMATS, TRIANGLES, type M7011MeshLayout, type VertexAttribute } from '../model/mesh/layout';

/** One piece of a mesh that has one material. Lists hold the numbers of all vertices in a row. */
export interface MeshPiece {
  /** x, y and z. */
  readonly points: ArrayLike<number>;
  readonly uvs?: ArrayLike<number>;
  readonly uvs2?: ArrayLike<number>;
  readonly normals?: ArrayLike<number>;
  /** x, y, z and the side of the third direction: 1 or -1. */
  readonly tangents?: ArrayLike<number>;
  /** Red, green, blue and alpha from 0 to 1. */
  readonly colors?: ArrayLike<number>;
  /** Four joints, and four weights. */
  readonly joints?: ArrayLike<number>;
  readonly weights?: ArrayLike<number>;
  /** Three for each triangle; seen from its front they run anticlockwise. */
  readonly indices: ArrayLike<number>;
}

const ATTRIBUTES = [
  ['points', 'a_position', FORMATS.vec3],
  ['normals', 'a_normal', FORMATS.vec3],
  ['uvs', 'a_texCoord', FORMATS.vec2],
  ['uvs2', 'a_texCoord1', FORMATS.vec2],
  ['tangents', 'a_tangent', FORMATS.vec4],
  ['colors', 'a_color', FORMATS.vec4],
  ['joints', 'a_joints', FORMATS.joints],
  ['weights', 'a_weights', FORMATS.vec4],
] as const;

interface Block {
  readonly offset: number;
  readonly bytes: Uint8Array;
}

/** A mesh file and what it takes to read it. */
export function writeMesh(pieces: readonly MeshPiece[]): { layout: M7011MeshLayout; bytes: Uint8Array<ArrayBuffer> } {
  const blocks: Block[] = [];
  let end = 0;
  const place = (bytes: Uint8Array, count: number) => {
    const view = { offset: end, length: bytes.length, count, stride: bytes.length / count };
    blocks.push({ offset: end, bytes });
    // Numbers of four bytes begin at a multiple of them.
    end += Math.ceil(bytes.length / 4) * 4;
    return view;
  };
  const vertexBundles = pieces.map((piece) => {
    const count = piece.points.length / 3;
    const { bytes, attributes } = writeVertices(piece, count);
    return { view: place(bytes, count), attributes };
  });
  const primitives = pieces.map(({ indices }, i) => {
    const bytes = new Uint8Array(Uint16Array.from(indices).buffer);
    return { primitiveMode: TRIANGLES, vertexBundelIndices: [i], indexView: place(bytes, indices.length) };
  });
  const file = new Uint8Array(end);
  for (const { offset, bytes } of blocks) file.set(bytes, offset);
  return { layout: { primitives, vertexBundles }, bytes: file };
}

function writeVertices(piece: MeshPiece, count: number): { bytes: Uint8Array; attributes: VertexAttribute[] } {
  const used = ATTRIBUTES.filter(([field]) => piece[field]);
  const stride = used.reduce((sum, [, , format]) => sum + FORMAT_SIZES[format]!, 0);
  const view = new DataView(new ArrayBuffer(count * stride));
  let within = 0;
  for (const [field, , format] of used) {
    const numbers = piece[field]!;
    const size = FORMAT_SIZES[format]!;
    const each = format === FORMATS.joints ? 2 : 4;
    const width = size / each;
    if (numbers.length !== count * width) throw new Error(`PACKAGE_MESH_VERTICES: ${field}`);
    for (let i = 0; i < numbers.length; i++) {
      const at = Math.floor(i / width) * stride + within + (i % width) * each;
      if (each === 2) view.setUint16(at, numbers[i]!, true);
      else view.setFloat32(at, numbers[i]!, true);
    }
    within += size;
  }
  return {
    bytes: new Uint8Array(view.buffer),
    attributes: used.map(([, name, format]) => ({ name, format })),
  };
}
