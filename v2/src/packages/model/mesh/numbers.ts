/*
 * Checks where a primitive's vertices and indices lie, and copies them out of the file into typed
 * arrays. verticesOf has to run first, because the readers take the views as already checked. They
 * read every number as little-endian.
 */
import { fail, requireValue } from '../../../primitives';
import { viewOf } from '../../clip-container';
import {
  checkView,
  TRIANGLES,
  type BufferView,
  type M7011MeshLayout,
  type MeshPrimitive,
  type VertexBundle,
} from './layout';

/**
 * Indices end up in 16 bits. With this many vertices the highest valid index is 65534, which still
 * fits.
 */
const MOST_VERTICES = 65535;

/** Where the vertices of a primitive lie, once it is known to be made of triangles that lie within the file. */
export function verticesOf(
  bytes: Uint8Array,
  { vertexBundles }: M7011MeshLayout,
  { primitiveMode, vertexBundelIndices: bundles, indexView }: MeshPrimitive,
): VertexBundle {
  requireValue(primitiveMode === TRIANGLES && bundles?.length === 1, 'M7011_SOURCE_MESH_TOPOLOGY');
  const bundle = vertexBundles[bundles[0]!] ?? fail('M7011_SOURCE_VERTEX_BUNDLE');
  checkView(bundle.view, bytes);
  checkView(indexView, bytes);
  const { stride, count } = indexView;
  // readIndices takes any stride other than 2 for four bytes, so other strides must stop here.
  const isIndexed = bundle.view.count <= MOST_VERTICES && (stride === 2 || stride === 4) && count % 3 === 0;
  requireValue(isIndexed, 'M7011_SOURCE_MESH_INDEX');
  return bundle;
}

/** What joint numbers in the vertices stand for; themselves where there is no map. */
export const jointsOf = ({ jointMaps }: M7011MeshLayout, { jointMapIndex }: MeshPrimitive) =>
  jointMapIndex === undefined ? undefined : jointMaps?.[jointMapIndex];

/** Nothing where the vertices have no such numbers. */
export function readFloats(
  bytes: Uint8Array,
  { offset, stride, count }: BufferView,
  within: number | undefined,
  width: number,
): Float32Array | undefined {
  if (within === undefined) return undefined;
  const view = viewOf(bytes);
  const out = new Float32Array(count * width);
  for (let vertex = 0; vertex < count; vertex++) {
    // The attributes of a vertex lie side by side: with an offset of 100, 12 bytes within and a
    // stride of 32, vertex 2 starts at 176.
    const start = offset + within + vertex * stride;
    for (let i = 0; i < width; i++) out[vertex * width + i] = view.getFloat32(start + i * 4, true);
  }
  return out;
}

export function readJoints(
  bytes: Uint8Array,
  { offset, stride, count }: BufferView,
  within: number | undefined,
  map: readonly number[] | undefined,
): Uint16Array | undefined {
  if (within === undefined) return undefined;
  const view = viewOf(bytes);
  return Uint16Array.from({ length: count * 4 }, (_, i) => {
    // Four joints for each vertex: i = 6 is vertex 1 and its joint 2, which lies 4 bytes into the
    // attribute.
    const joint = view.getUint16(offset + within + stride * (i >> 2) + 2 * (i & 3), true);
    // A number that the map lacks stays as it is, while one mapped to 0 does become 0.
    return map?.[joint] ?? joint;
  });
}

export function readIndices(bytes: Uint8Array, { offset, stride, count }: BufferView, vertices: number): Uint16Array {
  const view = viewOf(bytes);
  return Uint16Array.from({ length: count }, (_, i) => {
    const at = offset + stride * i;
    const index = stride === 2 ? view.getUint16(at, true) : view.getUint32(at, true);
    // Compared before the array cuts it to 16 bits, where 65536 would turn into a valid-looking 0.
    return index < vertices ? index : fail('M7011_SOURCE_MESH_INDEX_RANGE');
  });
}
