import { expect, test } from 'vitest';
import { animation, BundleWriter, curve, node, sprite } from '../../../../src/packages/write';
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

test('a package with two configurations in the game’s folder is refused', async () => {
  const { files } = twoBundles();
  files.set(`${MAIN}/config.00000.json`, '{}');
  await expect(VoskSourceArt.open(38002)).rejects.toThrow('VOSK_NATIVE_BUNDLE_CONFIG');
  await expect(VoskSourceArt.open(7001)).rejects.toThrow('VOSK_NATIVE_SOURCE');
});

test('a clip that no bundle names is known by the name that it has itself', async () => {
  const main = new BundleWriter('GameResources');
  const swim = main.clip('hidden/swim', { duration: 1, curves: { '': [curve('opacity', { 0: 255 })] } });
  main.prefab('prefab/Fish', node('Fish', { components: [animation([swim])] }));
  const { files } = useBundles({ 'vosk/38003/remote/GameResources': main });
  const [path, text] = [...files].find(([name]) => name.includes('/config.'))!;
  const config = JSON.parse(text as string);
  files.set(path, JSON.stringify({ ...config, paths: { 1: config.paths[1] } }));
  const source = await VoskSourceArt.open(38003);
  expect(source.hasAsset(swim.id, 'cc.AnimationClip')).toBe(false);
  await source.prepareMesh({ bundle: 'GameResources', path: 'prefab/Fish' });
  expect(source.hasAsset(swim.id, 'cc.AnimationClip')).toBe(true);
  expect(source.assetName(swim.id)).toBe('swim');
});
