import { expect, test } from 'vitest';
import { expandId } from '../../../../src/packages';
import { BundleWriter, node, sprite } from '../../../../src/packages/write';
import { blankPng, useBundles } from '../../../kit/testing/plain-package';
import { VoskSourceArt } from './VoskSourceArt';

const MAIN = 'vosk/brann/assets/Wendlow';
const rect = { x: 0, y: 0, width: 10, height: 10 };

/** A game whose fish lies in another bundle than the prefab that shows it. */
function twoBundles() {
  const shared = new BundleWriter('fishCommon');
  const wave = shared.frame('texture/wave', shared.image('texture/sea', blankPng(20, 20)), { rect });
  const main = new BundleWriter('Wendlow');
  main.prefab('prefab/Wave', node('Wave', { components: [sprite(wave)] }));
  main.sound('audio/Shoot', new Uint8Array(4), 'mp3');
  const plain = useBundles({ [MAIN]: main, 'vosk/14003/remote/fishCommon': shared });
  return { ...plain, wave };
}

test('a game finds its own art by path, and what it borrows by id in either form', async () => {
  const { wave } = twoBundles();
  const source = await VoskSourceArt.open(38002);
  expect(source.has('texture/wave', 'cc.SpriteFrame')).toBe(false);
  const { dependencies } = await source.prefab('prefab/Wave');
  const frame = await source.frameUuid(dependencies[0]!.uuid);
  expect(await source.frameUuid(wave.id)).toBe(frame);
  expect(frame).toMatchObject({ width: 10, uv: [0, 0, 0.5, 0, 0.5, 0.5, 0, 0.5] });
  expect(source.audio('audio/Shoot')).toMatch(/^vosk\/brann\/assets\/Wendlow\/native\/.*\.mp3$/);
  expect(source.audio('audio/Other')).toBeUndefined();
  await expect(source.frame('texture/wave')).rejects.toThrow('VOSK_NATIVE_FRAME: texture/wave');
});

test('what many ask for is read once, and what failed is read again', async () => {
  const { files, asked, wave } = twoBundles();
  const source = await VoskSourceArt.open(38002);
  const image = [...files.keys()].find((path) => path.endsWith('.png'))!;
  const png = files.get(image)!;
  files.delete(image);
  const both = await Promise.allSettled([source.frameUuid(wave.id), source.frameUuid(expandId(wave.id))]);
  expect(both.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(asked.filter((path) => path === image)).toHaveLength(1);
  files.set(image, png);
  expect(await source.frameUuid(wave.id)).toMatchObject({ height: 10 });
});

test.each([
  { why: 'a smaller copy beside the png', more: '.webp', finds: /\.png$/ },
  { why: 'a second png', more: '.0a1b2.png', fails: 'VOSK_NATIVE_AMBIGUOUS_FILE' },
  { why: 'a png whose short hash makes it no file of the package', more: '.0a1b.png', finds: /\.png$/ },
])('with $why an image is found by its rule', async ({ more, finds, fails }) => {
  const { files, wave } = twoBundles();
  const image = [...files.keys()].find((path) => path.endsWith('.png'))!;
  files.set(image.replace('.png', more), files.get(image)!);
  const source = await VoskSourceArt.open(38002);
  const id = (await source.read(wave.id)).dependencies[0]!.uuid.split('@')[0]!;
  if (fails) expect(() => source.nativeFile(id, /\.(png|webp)$/)).toThrow(fails);
  else expect(source.nativeFile(id, /\.(png|webp)$/)).toMatch(finds!);
});

test('a package with two configurations in the game’s folder is refused', async () => {
  const { files } = twoBundles();
  files.set(`${MAIN}/config.00000.json`, '{}');
  await expect(VoskSourceArt.open(38002)).rejects.toThrow('VOSK_NATIVE_BUNDLE_CONFIG');
  await expect(VoskSourceArt.open(7001)).rejects.toThrow('VOSK_NATIVE_SOURCE');
});
