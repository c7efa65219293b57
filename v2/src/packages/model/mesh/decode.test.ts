/*
 * Checks decodeBinary on a mesh from writeMesh: a triangle, and a copy of it with its points all
 * at 9. The first test follows points, directions and the fields that each part receives. The
 * table then spoils copies of the layout and expects a certain refusal for each, and the last test
 * has an untextured part left out instead. The bytes stay the same throughout; only layout,
 * materials and options vary.
 */
import { expect, test } from 'vitest';
import { writeMesh } from '../../write';
import { fromEuler } from '../space/vector';
import { decodeBinary } from './decode';
import type { M7011MeshLayout } from './layout';

const IMAGE = { image: 'skin.png' };
const COIN = { ...IMAGE, coinSurface: {} as never };
const TRIANGLE = {
  points: [0, 0, 0, 1, 0, 0, 0, 2, 0],
  uvs: [0, 0, 1, 0, 0, 1],
  uvs2: [5, 5, 5, 5, 5, 5],
  normals: [1, 0, 0, 1, 0, 0, 1, 0, 0],
  tangents: [1, 0, 0, -1, 1, 0, 0, -1, 1, 0, 0, -1],
  colors: [1, 0, 0, 1, 1, 0, 0, 1, 1, 0, 0, 1],
  indices: [0, 1, 2],
};
const { layout, bytes } = writeMesh([TRIANGLE, { ...TRIANGLE, points: [9, 9, 9, 9, 9, 9, 9, 9, 9] }]);

test('parts are moved by their transforms and hold what their material needs', () => {
  // The scale comes first, then the quarter turn about z, then the move: (1, 0, 0) becomes (2, 0,
  // 0), (0, 2, 0) and at last (0, 2, 7).
  const stretched = { p: { x: 0, y: 0, z: 7 }, q: fromEuler({ x: 0, y: 0, z: 90 }), s: { x: 2, y: 1, z: 1 } };
  const [coin, plain] = decodeBinary(bytes, layout, [stretched], [COIN, IMAGE], { geometry: 'mesh' });
  // Adding 0 turns -0 into 0, since toEqual tells the two apart.
  const rounded = (numbers: Float32Array) => Array.from(numbers, (value) => Math.round(value * 100) / 100 + 0);
  expect(rounded(coin!.points)).toEqual([0, 0, 7, 0, 2, 7, -2, 0, 7]);
  // Stretched surfaces take their tangents along and tilt their normals back.
  expect(rounded(coin!.tangents!.subarray(0, 4))).toEqual([0, 2, 0, -1]);
  // The normal (1, 0, 0) is divided by the scale of 2 and turned onto y. Its length isn't brought
  // back to 1.
  expect(rounded(coin!.normals!.subarray(0, 3))).toEqual([0, 0.5, 0]);
  expect([...coin!.indices]).toEqual(TRIANGLE.indices);
  expect(coin!.geometry).toBe('mesh:0');
  // The file holds normals, tangents and a second set of coordinates for this part too, but its
  // material asks for none of them.
  expect(Object.keys(plain!).sort()).toEqual(['geometry', 'image', 'indices', 'points', 'uvs', 'vertexColors']);
  expect([...decodeBinary(bytes, layout, [], [IMAGE], { secondaryUv: true })[0]!.uvs2!]).toEqual(TRIANGLE.uvs2);
});

/** The first primitive alone, with some of it changed. */
function changed(change: (first: Changing) => void): M7011MeshLayout {
  // A deep copy, so that what one case spoils doesn't reach the next.
  const copy = structuredClone(layout) as unknown as Changing['whole'];
  const primitive = copy.primitives[0]!;
  copy.primitives = [primitive];
  change({ whole: copy, primitive, bundle: copy.vertexBundles[0]! });
  return copy;
}
type Mutable<Type> = Type extends object ? { -readonly [Key in keyof Type]: Mutable<Type[Key]> } : Type;
interface Changing {
  whole: Mutable<M7011MeshLayout>;
  primitive: Mutable<M7011MeshLayout['primitives'][number]>;
  bundle: Mutable<M7011MeshLayout['vertexBundles'][number]>;
}
const untextured = ({ bundle }: Changing) => {
  // The attribute keeps its place and format, so the sizes still add up to the stride and only the
  // search by name misses it.
  for (const each of bundle.attributes) if (each.name === 'a_texCoord') each.name = 'other';
};

test.each<{
  why: string;
  change: (first: Changing) => void;
  code: string;
  material?: typeof IMAGE;
}>([
  { why: 'of lines', change: ({ primitive }) => (primitive.primitiveMode = 1), code: 'MESH_TOPOLOGY' },
  { why: 'without vertices', change: ({ primitive }) => (primitive.vertexBundelIndices = [5]), code: 'VERTEX_BUNDLE' },
  { why: 'beyond its file', change: ({ bundle }) => (bundle.view.offset = bytes.length), code: 'MESH_BUFFER' },
  { why: 'of an odd size', change: ({ bundle }) => (bundle.view.count = 2), code: 'MESH_BUFFER' },
  {
    why: 'that ends within a triangle',
    // Two indices of two bytes fill four bytes, so the view itself is sound and only the count, no
    // multiple of three, is refused.
    change: ({ primitive }) => Object.assign(primitive.indexView, { count: 2, length: 4 }),
    code: 'MESH_INDEX',
  },
  { why: 'of an unknown form', change: ({ bundle }) => (bundle.attributes[0]!.format = 1), code: 'VERTEX_FORMAT:1' },
  { why: 'with a gap', change: ({ bundle }) => bundle.attributes.pop(), code: 'VERTEX_LAYOUT' },
  { why: 'without a picture', change: untextured, code: 'VERTEX_LAYOUT' },
  {
    why: 'of a coin without normals',
    change: ({ bundle }) => (bundle.attributes[1]!.name = 'other'),
    code: 'MATERIAL_BASIS',
    material: COIN,
  },
  {
    why: 'with an index too high',
    // The second vertex's first picture coordinate: 1 as a float is no small index.
    change: ({ primitive, bundle }) => (primitive.indexView.offset = bundle.view.stride + 24),
    code: 'MESH_INDEX_RANGE',
  },
])('a mesh $why is refused', ({ change, code, material = IMAGE }) => {
  expect(() => decodeBinary(bytes, changed(change), [], [material])).toThrow(`M7011_SOURCE_${code}`);
});

test('parts without a picture can be left out', () => {
  // The same layout is refused in the table above; the option makes it an empty list.
  expect(decodeBinary(bytes, changed(untextured), [], [IMAGE], { skipUntextured: true })).toEqual([]);
});
