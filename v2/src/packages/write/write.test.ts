/*
 * Writes bundles and clips in memory and reads them back with the package's own readers, so each
 * test covers both directions at once. The bundle test goes through the config, the index and the
 * import files, as a lookup by name or id does. The clip tests compare whole values, then check
 * what the readers refuse.
 */
import { expect, test } from 'vitest';
import {
  BundleIndex,
  expandId,
  filesByAsset,
  ownerId,
  readBundleConfig,
  readClip,
  readImport,
  readWholeClip,
  type AssetRecord,
} from '..';
import { animation, BundleWriter, color, component, curve, flipbook, node, sprite, writeClip } from '.';

/** Finds a written bundle's assets as its readers do. */
function read(writer: BundleWriter) {
  const files = writer.files();
  // The config has to be the first file, since its name is only known from here.
  const [[configName, config] = []] = files;
  const index = new BundleIndex(readBundleConfig(JSON.parse(config as string)));
  const known = filesByAsset('', files.keys());
  const recordAt = (asset: number): AssetRecord => {
    // An asset is found in two steps: the index names its pack and its position there, and the
    // pack's import file is then read at that position.
    const { pack, position } = index.packOf(asset)!;
    const [file] = known.get(`import:${pack}`)!;
    return readImport(JSON.parse(files.get(file!) as string), position);
  };
  return { configName, index, known, recordAt };
}

test('a bundle reads back as it was written', () => {
  const writer = new BundleWriter('Quillvane');
  const image = writer.image('texture/fish', new Uint8Array([1, 2]));
  const rect = { x: 0, y: 4, width: 10, height: 20 };
  const fish = writer.frame('texture/fish/fish_1', image, { rect, rotated: true });
  const swim = writer.clip('animation/swim', { duration: 1, frames: [flipbook([fish], 12)] });
  const label = component('cc.Label', { string: '3', color: color('#ff8000') });
  const mark = node('Mark', { at: [1, 2], components: [label] });
  // mark and label stand in the tree and in the script's properties too. They have to be stored as
  // references to the same objects, not as second copies.
  const root = node('Fish', {
    size: [100, 50],
    components: [sprite(fish, { glow: true }), animation([swim]), component('QVFish', { marks: [mark, null], label })],
    children: [mark],
  });
  const prefab = writer.prefab('prefab/Fish', root);
  const { configName, index, known, recordAt } = read(writer);

  expect(configName).toMatch(/^config\.[\da-f]{5}\.json$/);
  expect(known.get(`native:${image.id}`)).toEqual([`native/${image.id.slice(0, 2)}/${image.id}.png`]);
  expect(index.indexOf(prefab.id)).toBe(index.named('prefab/Fish', 'cc.Prefab'));

  const frame = recordAt(index.named('texture/fish/fish_1', 'cc.SpriteFrame')!);
  expect(frame.instances[0]).toMatchObject({ rect, rotated: true, originalSize: { width: 10, height: 20 } });
  // A dependency's id may name a part of an asset, so ownerId reduces it to the owner before the
  // lookup.
  expect(frame.dependencies.map(({ uuid }) => index.indexOf(ownerId(uuid)))).toEqual([index.indexOf(image.id)]);

  const record = recordAt(index.indexOf(prefab.id)!);
  const fish1 = record.fields(record.fields(0)!.data.data)!;
  // The first component is skipped: it is the cc.UITransform that node puts ahead of the others
  // because a size is given.
  const [, picture, motion, script] = (fish1.data._components as number[]).map((each) => record.fields(each)!);
  const child = record.fields((fish1.data._children as number[])[0])!;
  // A packed vector starts with its kind, so the place 1, 2 reads as 1, 1, 2, 0.
  expect(child.data).toMatchObject({ _name: 'Mark', _lpos: [1, 1, 2, 0], _parent: 1 });
  expect(picture!.data).toMatchObject({ _dstBlendFactor: 1, _sizeMode: 2 });
  // In the stored data, a link to another asset is an index into the record's dependencies.
  expect(index.indexOf(record.dependencies[picture!.data._spriteFrame as number]!.uuid)).toBe(index.indexOf(fish.id));
  expect(record.dependencies[motion!.data._defaultClip as number]!.field).toBe('_defaultClip');
  expect(script!.codes).toEqual({ marks: 'o', label: 'o' });
  expect(record.fields((script!.data.marks as number[])[0])).toEqual(child);
  // Red is the lowest byte and alpha the highest: ff, 80, 00 with the default alpha ff becomes
  // 0xff0080ff, after the kind number 4.
  expect(record.fields(script!.data.label)!.data._color).toEqual([4, 0xff0080ff]);
});

test('a clip reads back as it was written', () => {
  const keys = [
    { at: 0, frame: 'a' },
    { at: 0.1, frame: null },
  ];
  const clip = {
    name: 'bigcoin',
    duration: 1.5,
    speed: 2,
    wrapMode: 1,
    frames: [{ path: '', keys }],
    channels: new Map([
      ['', [curve('position.x', { 0: 0, 1: 50 }), curve('position.y', { 0: 8 })]],
      ['Label', [curve('opacity', { 1: 0, 0.5: 255 }, 'smooth')]],
    ]),
    events: [{ at: 1.5, name: 'onShown', args: [3, '鱼'] }],
  };
  const bytes = writeClip(clip);
  expect(readClip(bytes)).toEqual(clip);
  // The same bytes within larger ones.
  const moved = new Uint8Array(bytes.length + 3);
  // The view now begins at byte 3 of its buffer, so offsets must count from the view's start, and
  // numbers can't rely on their usual alignment.
  moved.set(bytes, 3);
  expect(readClip(moved.subarray(3))).toEqual(clip);
});

test('a clip switches nodes on and off, and an asset has the id that it is asked for by', () => {
  const writer = new BundleWriter('Wendlow');
  const id = '5adN+3Ww9Es7NyzWSgV140';
  const motion = { duration: 1, switches: { 'wheel/light': { 0.5: true, 0: false } } };
  // The id is passed in its short form, but the link and the file name carry the expanded one.
  expect(writer.clip('animation/wheel', motion, id).id).toBe(expandId(id));
  const clip = [...writer.files()].find(([path]) => path.endsWith(`${expandId(id)}.cconb`))![1] as Uint8Array;
  const keys = [
    { at: 0, on: false },
    { at: 0.5, on: true },
  ];
  expect(readWholeClip(clip).switches).toEqual([{ path: 'wheel/light', keys }]);
  // readClip refuses a clip with switches instead of dropping them; readWholeClip is the one that
  // returns them.
  expect(() => readClip(clip)).toThrow('PACKAGE_CLIP_TRACKS: wheel');
});

test.each([
  { what: 'a header for more bytes', code: 'VOSK_NATIVE_CCON_HEADER' },
  { what: 'curves beyond its end', mended: true, code: 'VOSK_NATIVE_CURVE_REF' },
])('a clip with $what is refused', ({ mended, code }) => {
  const channels = new Map([['', [curve('angle', { 0: 1 })]]]);
  // One byte is missing at the end, while the header still states the full length.
  const cut = writeClip({ duration: 1, speed: 1, frames: [], events: [], channels }).slice(0, -1);
  // Byte 8 holds the length, little-endian. Once it matches the cut bytes, reading gets past the
  // header and fails at the curve data instead.
  if (mended) new DataView(cut.buffer).setUint32(8, cut.length, true);
  // The second argument becomes the start of the error code.
  expect(() => readClip(cut, 'VOSK_NATIVE')).toThrow(code);
});
