/*
 * Runs small made-up configurations through the reader and the index, and file paths through the
 * grouping by asset. The cases turn on duplicates, on ids in short and full form, and on what may
 * be left out.
 */
import { expect, test } from 'vitest';
import { BundleIndex, filesByAsset, readBundleConfig } from './bundle-config';

/**
 * The full form of the first entry in `uuids`; both expand to the same key.
 */
const FISH = '37eda96c-e16c-4a34-bc52-0aabe0f82d8c';
/**
 * Assets 0 and 2 share path and type, and the pack lists 2 first, so asset 0 lies at position 1.
 */
const config = {
  name: 'Quillvane',
  importBase: 'import',
  nativeBase: 'native',
  uuids: ['377als4WxKNLxSCqvg+C2M', 'b', 'c'],
  paths: { 0: ['fish', 0], 1: ['fish', 1], 2: ['fish', 0] },
  types: ['cc.SpriteFrame', 'cc.Prefab'],
  packs: { '092452bc5': [2, 0] },
};

test('assets are found by path and type, by either form of their id, and in their packs', () => {
  const index = new BundleIndex(readBundleConfig(config));
  expect(index.named('fish', 'cc.Prefab')).toBe(1);
  expect(index.named('fish', 'cc.SpriteFrame')).toBe(2); // the later of two
  expect(index.allNamed('fish', 'cc.SpriteFrame')).toEqual([0, 2]);
  expect(index.named('fish', 'cc.AudioClip')).toBeUndefined();
  expect([index.indexOf(FISH), index.indexOf('377als4WxKNLxSCqvg+C2M')]).toEqual([0, 0]);
  expect(index.packOf(0)).toEqual({ pack: '092452bc5', position: 1 });
  expect(index.packOf(1)).toBeUndefined();
  // The pattern's g flag must not matter: a search that remembered its last place would miss the
  // second "fish".
  expect(index.matching('cc.SpriteFrame', /^fi/g)).toEqual(['fish', 'fish']);
  expect(() => readBundleConfig({ ...config, importBase: 'assets' }, 'CONFIG')).toThrow('CONFIG');
});

test('a configuration may leave out what is the same everywhere, and an asset may have several places', () => {
  const { uuids, paths, types } = config;
  const packs = { one: [1, 0], other: [0] };
  // The full id comes fourth, after its short form at 0, so one id has the places 0 and 3.
  const index = new BundleIndex(readBundleConfig({ uuids: [...uuids, FISH], paths, types, packs }));
  expect(index.allOf(FISH)).toEqual([0, 3]);
  expect(index.packsOf(0)).toEqual([
    { pack: 'one', position: 1 },
    { pack: 'other', position: 0 },
  ]);
});

test('packs may name their assets by id, also those that the bundle lists nowhere else', () => {
  const index = new BundleIndex(
    readBundleConfig({ ...config, packs: { one: [FISH, 'e5a1b2c3-0000-4000-8000-000000000000'] } }),
  );
  // The first id leads to asset 0. The second is in no list, so the index gives it the next free
  // place, 3.
  const places = [FISH, 'e5a1b2c3-0000-4000-8000-000000000000'].map((id) => index.packOf(index.indexOf(id)!)?.position);
  expect(places).toEqual([0, 1]);
});

test('a package’s files are known by their assets', () => {
  const folder = 'vosk/14003/remote/Quillvane/';
  // Keys carry the full id even where the file has the short one, and keep what follows "@". The
  // ending may be in capitals.
  const files = {
    [`import:${FISH}`]: [`${folder}import/37/377als4WxKNLxSCqvg+C2M.json`, `${folder}import/37/${FISH}.7bc4a.json`],
    [`native:${FISH}@6c48a`]: [`${folder}native/37/${FISH}@6c48a.PNG`],
  };
  const others = [
    `${folder}import/37/${FISH}.7bc4.json`, // four digits are no hash
    `${folder}config.2f57b.json`,
    `vosk/14003/remote/other/import/37/${FISH}.json`,
  ];
  expect(Object.fromEntries(filesByAsset(folder, [...Object.values(files).flat(), ...others]))).toEqual(files);
});
