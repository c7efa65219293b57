/*
 * Checks how a build's data is read, on small packages held in memory: the settings parser, the
 * choice between packs, single files and languages, and the sampling and wrapping of clips. The
 * package tests key their files by the path below a root, hand full paths to
 * MarlSourceAssets.open, and pass a reader that cuts the root off again.
 */
import { expect, test } from 'vitest';
import { parseMarlSettings } from './settings';
import { sampleClipProperty, wrapClipTime } from './sprite-clip';
import { MarlSourceAssets } from './MarlSourceAssets';

/**
 * The same id in its long and short spelling; the test of Chinese pictures passes only if expandId
 * brings both together.
 */
const ID = '3f81755c-acca-4715-8756-f8f428f34ff3';
const SHORT = '3fgXVcrMpHFYdW+PQo80/z';

/**
 * A field given here replaces the whole default of that name and isn't merged with it.
 */
const settings = (fields = {}) =>
  `window._CCSettings = ${JSON.stringify({
    uuids: [SHORT, 'b9f67d50-d3c0-43a2-90a5-be0c2ce81e54'],
    assetTypes: ['cc.JsonAsset'],
    rawAssets: { assets: { 0: ['ResConfig/fish_config.json', 0] } },
    packedAssets: { '0a1b': [1, 0] },
    scenes: [{ url: 'db://assets/HallScene.fire', uuid: 0 }],
    ...fields,
  })};`;

test('settings are read as a literal, never run', () => {
  // The keys have no quotes, and the string holds a colon, so its inside must not be taken for a
  // key.
  const text =
    ' window._CCSettings = { uuids: ["a: b"], assetTypes: [], rawAssets: { assets: {} }, packedAssets: {}, scenes: [] };';
  expect(parseMarlSettings(text).uuids).toEqual(['a: b']);
  for (const other of [`// ${text}`, text.replace('_CCSettings', 'other'), `${text} alert(1)`]) {
    expect(() => parseMarlSettings(other)).toThrow('MARL_NATIVE_SETTINGS_FORMAT');
  }
});

test('an asset comes from the first pack that holds it, else from its own file', async () => {
  const root = 'migration/marl/5005/';
  const files: Record<string, string> = {
    'src/settings.js': settings(),
    'res/import/0a/0a1b.abcde.json': JSON.stringify([null, { json: 'packed' }]),
    'res/import/b9/b9f67d50-d3c0-43a2-90a5-be0c2ce81e54.json': JSON.stringify({ json: 'alone' }),
    [`res/raw-assets/3f/${ID}.webp`]: '',
  };
  const paths = Object.keys(files).map((path) => root + path);
  const assets = await MarlSourceAssets.open(5005, paths, async (path) => files[path.slice(root.length)]!);
  // Asset 0 lies at place 1 of the pack. Asset 1 lies at place 0, which holds null, so its own
  // file counts. The scene's uuid is 0, which must pass as a ref.
  expect(await Promise.all([assets.asset(0), assets.asset(1), assets.scene('HallScene')])).toEqual([
    { json: 'packed' },
    { json: 'alone' },
    { json: 'packed' },
  ]);
  expect(assets.uuid(assets.named('ResConfig/fish_config.json', 'cc.JsonAsset'))).toBe(SHORT);
  expect(assets.textureFile(ID)).toBe(`${root}res/raw-assets/3f/${ID}.webp`);
  await expect(assets.asset('aaaa')).rejects.toThrow('MARL_NATIVE_ASSET_MISSING: aaaa');
});

test('of pictures with one name the Chinese one is taken', async () => {
  const root = 'migration/marl/5005/';
  const frame = (texture: string) => ({ __type__: 'cc.SpriteFrame', content: { name: 'title', texture } });
  const files: Record<string, string> = {
    'src/settings.js': settings({
      uuids: [SHORT, 'english', 'first', 'second'],
      rawAssets: { assets: { 0: ['Lang_ZH/title.png', 0], 1: ['lang_en/title.png', 0] } },
      packedAssets: { '0a1b': [2, 3] },
    }),
    'res/import/0a/0a1b.json': JSON.stringify([frame('english'), frame(ID)]),
  };
  const paths = Object.keys(files).map((path) => root + path);
  const assets = await MarlSourceAssets.open(5005, paths, async (path) => files[path.slice(root.length)]!);
  // The frame with id first comes earlier, but its texture is the English one; second is cut from
  // the picture under Lang_ZH and wins. No frame is called none, so that name is left out.
  expect([...(await assets.packedSpriteFrames(['title', 'none']))]).toEqual([['title', 'second']]);
});

test('curves hold at their ends, step where they are constant, and run evenly elsewhere', () => {
  const x = [
    { frame: 0.5, value: [10, 1] },
    { frame: 1, value: [20, 2], curve: 'constant' },
    { frame: 2, value: [40, 3] },
  ];
  const at = (time: number, component?: number) => sampleClipProperty({ x }, 'x', time, component);
  // At 0.75, halfway from 0.5 to 1, the values 10 and 20 give 15. From 1 on, the constant curve
  // keeps 20 until the key at 2.
  expect([0, 0.75, 1, 1.9, 2, 9].map((time) => at(time))).toEqual([10, 15, 20, 20, 40, 40]);
  expect([at(0.75, 1), sampleClipProperty({ x }, 'y', 1)]).toEqual([1.5, undefined]);
});

test.each([
  { why: 'once', mode: 1, times: [0.5, 2, 2] },
  { why: 'forwards and back', mode: 22, times: [0.5, 1, 0] },
  { why: 'backwards once', mode: 36, times: [1.5, 0, 0] },
  { why: 'backwards again and again', mode: 38, times: [1.5, 1, 2] },
  { why: 'again and again', mode: 0, times: [0.5, 1, 0] },
])('a clip of two seconds plays $why', ({ mode, times }) => {
  // With a length of 2, forwards and back stands at 1 after 3 seconds, on its way back, and at 0
  // after 4. Backwards again and again starts over from 2 at that moment.
  expect([0.5, 3, 4].map((elapsed) => wrapClipTime(elapsed, 2, mode))).toEqual(times);
});
