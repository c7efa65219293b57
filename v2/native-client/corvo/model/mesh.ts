/*
 * Decodes each primitive of a mesh into flat arrays of corners and triangles. A primitive names
 * one vertex bundle and a span of indices; the bundle's attribute list gives the layout inside a
 * corner, and the span's length divided by the corner count gives the distance between corners.
 * Spans, stride and indices are checked before any channel is read, since the reads rely on those
 * bounds. Joints and weights come together or not at all, decided by the joints channel.
 */
import { viewOf } from '../../../src/packages/clip-container';
import { list } from '../../../src/packages/model/records';
import { fail, isInteger, requireValue } from '../../../src/primitives';

/** One piece of a mesh, drawn with one picture. */
export interface CorvoMeshShape {
  /** x, y and z of each corner. */
  readonly positions: Float32Array;
  readonly uv: Float32Array;
  readonly triangles: Uint16Array;
  /** Four for each corner. */
  readonly joints?: Uint16Array;
  readonly weights?: Float32Array;
}

/** Numbers of the graphics card's own types, and their bytes. */
const FLOAT = 5126;
const SHORT = 5123;
const BYTE = 5121;
const SIZES: Readonly<Record<number, number>> = { [FLOAT]: 4, [SHORT]: 2, [BYTE]: 1 };

/**
 * Indices have 16 bits, so with this many corners the highest valid index is 65,534.
 */
const MOST_CORNERS = 65_535;

interface Span {
  readonly offset: number;
  readonly length: number;
}

interface Channel {
  readonly type: number;
  readonly width: number;
  /** Within a corner. */
  readonly offset: number;
}

/** Reads a mesh from its record, a list that is read by position, and the file beside it. */
export function decodeCorvoMesh(record: unknown, bytes: Uint8Array): CorvoMeshShape[] {
  const [, extension, bundles, primitives] = list(record);
  const isMesh = extension === '.bin' && Array.isArray(bundles) && Array.isArray(primitives);
  if (!isMesh) return fail('CORVO_NATIVE_MESH_LAYOUT');
  return primitives.map((primitive) => decodePrimitive(bundles, primitive, bytes));
}

function decodePrimitive(bundles: readonly unknown[], primitive: unknown, bytes: Uint8Array): CorvoMeshShape {
  const [, used, indexSpan] = list(primitive);
  const [bundleAt, ...more] = list(used);
  // Exactly one bundle per primitive is accepted, because all channels are read with a single
  // stride and start.
  requireValue(isInteger(bundleAt) && more.length === 0, 'CORVO_NATIVE_MESH_PRIMITIVE');
  const [, count, cornerSpan, attributes] = list(bundles[bundleAt as number]);
  if (!Array.isArray(attributes)) return fail('CORVO_NATIVE_VERTEX_BUNDLE');
  const corners = spanOf(cornerSpan);
  const indices = spanOf(indexSpan);
  const fits = [corners, indices].every(({ offset, length }) => offset + length <= bytes.length);
  // An index has two bytes and a triangle three indices, hence multiples of 6. An empty index span
  // passes and gives no triangles.
  if (!isInteger(count, 3, MOST_CORNERS) || !fits || indices.length % 6 !== 0) return fail('CORVO_NATIVE_MESH_SIZE');

  const { channels, size } = channelsOf(attributes);
  const stride = corners.length / count;
  // The stride may exceed the summed channels, which leaves unused bytes after each corner, but
  // must not be smaller, or a corner would read into the next. Three corners in 60 bytes give 20,
  // just enough for three position floats and two uv floats.
  requireValue(Number.isInteger(stride) && stride >= size, 'CORVO_NATIVE_VERTEX_STRIDE');
  const view = viewOf(bytes);
  const triangles = Uint16Array.from({ length: indices.length / 2 }, (_, i) => {
    const index = view.getUint16(indices.offset + i * 2, true);
    return index < count ? index : fail('CORVO_NATIVE_VERTEX_INDEX');
  });

  /** A channel's numbers, one corner after the other. */
  const read = (name: string, width: number, types: readonly number[]): number[] => {
    const channel = channels.get(name);
    // A channel that isn't there has no width, so it fails here as well.
    if (channel?.width !== width || !types.includes(channel.type)) return fail(`CORVO_NATIVE_VERTEX_CHANNEL: ${name}`);
    const { type, offset } = channel;
    return Array.from({ length: count * width }, (_, i) => {
      // For uv at offset 12 with stride 20, i = 3 is the second number of the second corner: 20 +
      // 12 + 4 = 36 bytes past the start of the corners.
      const at = corners.offset + Math.floor(i / width) * stride + offset + (i % width) * SIZES[type]!;
      if (type === BYTE) return view.getUint8(at);
      const value = type === SHORT ? view.getUint16(at, true) : view.getFloat32(at, true);
      return Number.isFinite(value) ? value : fail('CORVO_NATIVE_VERTEX_VALUE');
    });
  };
  const floats = (name: string, width: number) => Float32Array.from(read(name, width, [FLOAT]));
  return {
    positions: floats('a_position', 3),
    uv: floats('a_uv0', 2),
    triangles,
    ...(channels.has('a_joints') && {
      joints: Uint16Array.from(read('a_joints', 4, [SHORT, BYTE])),
      weights: floats('a_weights', 4),
    }),
  };
}

/** Where numbers lie in the file: [20, length] from its start, or [13, offset, length]. */
function spanOf(value: unknown): Span {
  const [kind, ...numbers] = list(value);
  // Any other kind leaves both numbers undefined, which the next check turns into a failure.
  const [offset, length] = kind === 20 ? [0, numbers[0]] : kind === 13 ? numbers : [];
  return isInteger(offset) && isInteger(length) ? { offset, length } : fail('CORVO_NATIVE_MESH_VIEW');
}

function channelsOf(attributes: readonly unknown[]): { channels: ReadonlyMap<string, Channel>; size: number } {
  const channels = new Map<string, Channel>();
  let size = 0;
  for (const attribute of attributes) {
    const [, name, type, width] = list(attribute);
    const bytes = SIZES[type as number];
    if (typeof name !== 'string' || !bytes || !isInteger(width, 1, 4)) return fail('CORVO_NATIVE_VERTEX_ATTRIBUTE');
    // Channels lie in list order without gaps, so each offset is the size of all before it.
    // Reordering the attributes would change what is read.
    channels.set(name, { type: type as number, width, offset: size });
    size += bytes * width;
  }
  return { channels, size };
}
