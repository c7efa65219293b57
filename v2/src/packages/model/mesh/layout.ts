import { fail, isRecord, requireValue } from '../../../primitives';

/** Where numbers of one sort lie in a mesh file. */
export interface BufferView {
  readonly offset: number;
  /** Bytes in all. */
  readonly length: number;
  readonly count: number;
  /** Bytes for each. */
  readonly stride: number;
}

/** How a mesh file is to be read. Names are spelled as packages spell them. */
export interface M7011MeshLayout {
  readonly primitives: readonly MeshPrimitive[];
  readonly vertexBundles: readonly VertexBundle[];
  readonly jointMaps?: readonly (readonly number[])[];
}

export interface MeshPrimitive {
  readonly primitiveMode: number;
  readonly vertexBundelIndices: readonly number[];
  readonly indexView: BufferView;
  readonly jointMapIndex?: number;
}

export interface VertexBundle {
  readonly view: BufferView;
  readonly attributes: readonly VertexAttribute[];
}

export interface VertexAttribute {
  readonly name: string;
  readonly format: number;
}

export const TRIANGLES = 7;

/** Formats of vertex attributes: their bytes by number. */
export const FORMATS = { color8: 9, vec2: 21, vec3: 32, joints: 42, vec4: 44 };
export const FORMAT_SIZES: Readonly<Record<number, number>> = {
  [FORMATS.color8]: 4,
  [FORMATS.vec2]: 8,
  [FORMATS.vec3]: 12,
  [FORMATS.joints]: 8,
  [FORMATS.vec4]: 16,
};

const MOST_ELEMENTS = 1_000_000;

export function checkView(view: BufferView, bytes: Uint8Array): void {
  const { offset, length, count, stride } = isRecord(view) ? (view as unknown as BufferView) : NO_VIEW;
  const sound =
    [offset, length, count, stride].every((each) => Number.isSafeInteger(each) && each >= 0) &&
    offset + length <= bytes.length &&
    count * stride === length &&
    count <= MOST_ELEMENTS;
  requireValue(sound, 'M7011_SOURCE_MESH_BUFFER');
}

const NO_VIEW = { offset: NaN, length: NaN, count: NaN, stride: NaN };

export interface FoundAttributes {
  /** Byte offsets within a vertex, by name. */
  readonly offsets: ReadonlyMap<string, number>;
  /** Bytes of all attributes. */
  readonly size: number;
}

/** The attributes whose names and formats are wanted. */
export function findAttributes(
  attributes: readonly VertexAttribute[],
  wanted: Readonly<Record<string, number>>,
): FoundAttributes {
  const offsets = new Map<string, number>();
  let size = 0;
  for (const { name, format } of attributes) {
    if (wanted[name] === format) offsets.set(name, size);
    size += FORMAT_SIZES[format] ?? fail(`M7011_SOURCE_VERTEX_FORMAT:${format}`);
  }
  return { offsets, size };
}
