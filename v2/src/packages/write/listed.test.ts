/*
 * Checks the listed writer by its output: each test adds assets, then looks at the bundle's files
 * as parsed JSON and raw bytes. The expectations are on places in arrays, so reordering the fields
 * that the writer passes on breaks them even where the names stay the same.
 */
import { expect, test } from 'vitest';
import { BundleWriter, ListedWriter } from '.';

type List = readonly unknown[];

/** Records in the order in which they were added, as readers who go by places see them. */
function written(writer: ListedWriter) {
  const files = writer.bundle.files();
  const pack = [...files].find(([file]) => file.startsWith('import/'))![1] as string;
  // The sixth entry of a pack holds the records, and the first instance in each is the asset
  // itself: its mask number at place 0, then its field values.
  const [, , , , , records] = JSON.parse(pack) as [unknown, unknown, unknown, unknown, unknown, (readonly List[])[]];
  const values = records.map(([instances]) => instances![0] as List);
  const bins = [...files].flatMap(([file, content]) =>
    file.endsWith('.bin') ? [content as Uint8Array<ArrayBuffer>] : [],
  );
  return { files, values, bins };
}

const writerOf = () => new ListedWriter(new BundleWriter('main', { config: 'bc233', pack: '019e50685' }));

test('a bundle has the names that its readers look for', () => {
  const writer = writerOf();
  writer.json('table', { 1: { speed: 3 } });
  const [config, pack] = written(writer).files.keys();
  expect(config).toBe('config.bc233.json');
  expect(pack).toMatch(/^import\/01\/019e50685\.[\da-f]{5}\.json$/);
});

// Skeleton, table and clip have one value between the mask and their own fields, so those begin at
// place 2. The skin sets `_name` to undefined, which drops it, so its fields begin at 1.
test('what readers take by its place stands there', () => {
  const writer = writerOf();
  const image = writer.bundle.image('page', new Uint8Array(1));
  writer.skeleton('fish', image, { atlas: 'fish.png\nfin', page: 'fish.png', bin: new Uint8Array(4) });
  writer.json('table', { 1: { speed: 3 } });
  writer.clip('swim', {
    duration: 2,
    sample: 30,
    tracks: {
      'body/tail': {
        position: [
          [0, 1, 2, 3],
          [2, 4, 5, 6],
        ],
        quat: [[0, 0, 0, 0, 1]],
      },
    },
  });
  writer.skin('skin', [1, 2]);

  const {
    values: [fish, table, swim, skin],
    bins,
  } = written(writer);
  expect(fish!.slice(2, 4)).toEqual(['.bin', 'fish.png\nfin']);
  expect(table![2]).toEqual({ 1: { speed: 3 } });
  expect(swim!.slice(2, 5)).toEqual(['.bin', 2, 30]);
  // Offsets count floats, not bytes: two position rows of a time and three numbers fill 0 to 7, so
  // quat begins at 8.
  expect(swim![6]).toEqual({
    'body/tail': { position: { offset: 0, frameCount: 2 }, quat: { offset: 8, frameCount: 1 } },
  });
  // The fish's file was added first, so the clip's is the second.
  expect([...new Float32Array(bins[1]!.buffer)]).toEqual([0, 1, 2, 3, 2, 4, 5, 6, 0, 0, 0, 0, 1]);
  expect(skin!.slice(1)).toEqual([0, [1, 2]]);
});

test("a mesh's corners lie one after the other, and its triangles behind them", () => {
  const writer = writerOf();
  const [points, uvs] = [
    [0, 0, 0, 1, 0, 0, 0, 1, 0],
    [0, 0, 1, 0, 0, 1],
  ];
  writer.mesh('fin', [{ points, uvs, joints: Array(12).fill(3), weights: Array(12).fill(0.25), indices: [0, 1, 2] }]);

  const {
    values: [mesh],
    bins,
  } = written(writer);
  const [, bin, [bundle], [primitive]] = mesh as [number, string, [List], [List]];
  // Position, uv, four joints of two bytes and four weights make 44 bytes a corner, so three
  // corners end at 132, where the 6 bytes of indices begin.
  const stride = 12 + 8 + 8 + 16;
  expect(bin).toBe('.bin');
  expect(bundle.slice(1, 3)).toEqual([3, [13, 0, 3 * stride]]);
  expect(bundle[3]).toEqual([
    [0, 'a_position', 5126, 3],
    [0, 'a_uv0', 5126, 2],
    [0, 'a_joints', 5123, 4],
    [0, 'a_weights', 5126, 4],
  ]);
  expect(primitive.slice(1)).toEqual([[0], [13, 3 * stride, 6]]);
  const view = new DataView(bins[0]!.buffer);
  // These belong to the second corner: its x, its u and its first joint.
  expect([
    view.getFloat32(stride, true),
    view.getFloat32(stride + 12, true),
    view.getUint16(stride + 20, true),
  ]).toEqual([1, 1, 3]);
  expect(view.getUint16(3 * stride + 4, true)).toBe(2);
});
