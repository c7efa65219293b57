/*
 * Reads small hand-made import documents and checks how their numbers become objects. An instance
 * begins with the number of its mask, which leads to a class and its fields; a negative number
 * goes through the table of references instead. The cases share this layout and differ in where a
 * reference, a parent or a list of children is kept. Refusals are told apart by the codes passed
 * in.
 */
import { expect, test } from 'vitest';
import { readImport } from './import-document';

// A root with two children: one lies within the other's list, the other is referred to through the table.
const document = [
  1,
  ['377als4WxKNLxSCqvg+C2M'],
  ['_defaultClip'],
  [
    ['cc.Prefab', ['data']],
    ['cc.Node', ['_name', '_parent', '_children']],
  ],
  [
    [0, 0, 0],
    [1, 0, 1, 2, 3],
    [1, 0, 2],
  ],
  [
    [
      [
        [0, 1],
        [1, 'root', null, [[2, 'inner'], -1]],
        [1, 'far', -2, []],
      ],
      0,
      [0, 0, 2, 0, 0, 1],
      0,
      [0, -3, 'texture'],
      [0, 'plain-id', 7],
    ],
  ],
];

test('a packed record gives its objects by number, by reference and nested in each other', () => {
  const record = readImport(document, 0);
  const { data } = record.fields(0)!;
  const root = record.fields(data.data)!;
  const [inner, far] = root.data._children as unknown[];
  expect(root.kind).toBe('cc.Node');
  // This child stands in the list itself, so its fields are read from the array and not by a
  // number.
  expect(record.fields(inner)).toMatchObject({ kind: 'cc.Node', data: { _name: 'inner' } });
  // The child is -1, the first triple, whose last number is 2.
  expect(record.resolve(far)).toBe(record.instances[2]);
  expect(record.fields(far)!.data).toEqual({ _name: 'far', _parent: 1, _children: [] });
  // The nested node has no number in the document and is appended after the three listed
  // instances. The prefab has no name.
  expect(record.instances.map((each) => record.fields(each)?.data._name)).toEqual([undefined, 'root', 'far', 'inner']);
  // Mask 2 has room for one value, so two make it no object.
  expect(record.fields([2, 'too', 'long'])).toBeUndefined();
  // A key of 0 looks up the table of names, while -3 means place 2 in a list. The id 7 lies beyond
  // the table and comes out empty.
  expect(record.dependencies).toEqual([
    { uuid: '377als4WxKNLxSCqvg+C2M', field: '_defaultClip' },
    { uuid: 'plain-id', field: 2 },
    { uuid: '', field: 'texture' },
  ]);
});

const codes = { format: 'FORMAT', instances: 'EMPTY' };

test('one asset has a file to itself; other versions and empty places are refused', () => {
  // Without a position, the record's entries follow the five shared ones directly instead of lying
  // in a list of records.
  const alone = [...document.slice(0, 5), ...((document[5] as unknown[])[0] as unknown[])];
  expect(readImport(alone).instances).toEqual(readImport(document, 0).instances);
  expect(() => readImport([2, ...document.slice(1)], 0, codes)).toThrow('FORMAT');
  expect(() => readImport(document, 1, codes)).toThrow('FORMAT');
  expect(() => readImport([1, [], [], [], [], []], undefined, codes)).toThrow('EMPTY');
});

test('an object may learn from the list’s second half what it refers to', () => {
  const classes = [['cc.Node', ['_name', '_children', '_parent', '_components']]];
  // The nodes' mask holds only a name, so a parent can reach them through the links alone.
  const masks = [
    [0, 0, 1, 0],
    [0, 0, 0],
  ];
  const nodes = [
    [0, 'root', [-1, -2]],
    [1, 'left'],
    [1, 'right'],
  ];
  // Two references that the root holds; from the third on: of node 2 the field 0 is node 0.
  const references = [0, 0, 1, 0, 0, 2, 2, 0, 0, 2];
  // Ten numbers are three triples and a last 2, which says that links begin at the third triple.
  const record = readImport([1, [], ['_parent'], classes, masks, nodes, 0, references, 0, [], []]);
  // The left node has no link, so it gets no parent at all.
  expect([1, 2].map((node) => record.fields(node)!.data)).toEqual([{ _name: 'left' }, { _name: 'right', _parent: 0 }]);
  expect(record.resolve(-2)).toBe(record.instances[2]);
});

// The cases differ in whether the first entry is a child or a list around the children. A string
// in it rules out a wrapper; a nameless copy holds only references and is told by its parent or
// its prefab info.
test.each([
  { why: 'a list', children: [[1, 'first', -1], -2], names: ['first', 'second'] },
  { why: 'a list in another', children: [[[1, 'first', -1], -2], 0, 0], names: ['first', 'second'] },
  { why: 'references in another list', children: [[-2, -2]], names: ['second', 'second'] },
  { why: 'a list that begins with a copy, which has no name', children: [[2, -1, [3, 'id']], -2] },
  { why: 'one whose copy doesn’t name its parent', children: [[4, [3, 'id']], -2] },
])('a node’s children are $why', ({ children, names = [undefined, 'second'] }) => {
  const classes = [
    ['cc.Node', ['_name', '_parent', '_children', '_prefab']],
    ['cc.PrefabInfo', ['fileId']],
  ];
  // Mask 2 gives a parent and a prefab, mask 4 a prefab alone.
  const masks = [
    [0, 0, 2, 2],
    [0, 0, 1, 2],
    [0, 1, 3, 1],
    [1, 0, 1],
    [0, 3, 1],
  ];
  const nodes = [
    [0, 'root', children],
    [1, 'second', 0],
  ];
  const record = readImport([1, [], [], classes, masks, nodes, 0, [0, 0, 0, 0, 0, 1], 0, [], []]);
  const read = record.fields(0)!.data._children as unknown[];
  expect(read.map((child) => record.fields(child)?.data._name)).toEqual(names);
});

test('where no version counts, masks may end with their last field', () => {
  const model = [[0, 'fish', [{ name: 'body' }]]];
  const document = [0, [], [], [['cc.Model', ['_name', 'nodes']]], [[0, 0, 1]], model, 0, [], 0, [], []];
  expect(readImport(document, undefined, { ...codes, isPlain: true }).fields(0)!.data).toEqual({
    _name: 'fish',
    nodes: [{ name: 'body' }],
  });
  // Without the plain flag, version 0 is refused before any mask is read.
  expect(() => readImport(document, undefined, codes)).toThrow('FORMAT');
});

test('a pack of textures lists their settings and images', () => {
  const textures = {
    type: 'cc.Texture2D',
    data: [
      ['2,2,0,0,0,0', ['image@0a1b2']],
      ['1,1,2,2,0,0', []],
    ],
  };
  // The instance is a plain object here, not a list with a mask, so it is compared directly.
  expect(readImport(textures, 0).instances).toEqual([{ base: '2,2,0,0,0,0', mipmaps: ['image@0a1b2'] }]);
  expect(() => readImport({ ...textures, type: 'cc.Mesh' }, 0, codes)).toThrow('FORMAT');
});
