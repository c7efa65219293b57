/*
 * Builds small packages in memory and opens them with VoskSourceArt, to check how art is found
 * across bundles. useBundles puts the written bundles in place under their folders and returns the
 * files, which a test may still change before it calls open. The folders have to fit the patterns
 * in game-bundles, since these decide which configurations are read. The last test goes on from
 * the package to M7011MeshReader, which reads a whole model through the source.
 */
import { expect, test } from 'vitest';
import { M7011MeshReader } from '../../../../src/packages/model';
import { SQUARE } from '../../../../src/packages/model/testing/shapes';
import {
  AssetObject,
  BundleWriter,
  component,
  curve,
  link,
  modelNode,
  ModelWriter,
  node,
  sprite,
  type FileContent,
} from '../../../../src/packages/write';
import { blankPng, useBundles } from '../../../kit/testing/plain-package';
import { VoskSourceArt } from './VoskSourceArt';

const MAIN = 'vosk/brann/assets/Wendlow';
const rect = { x: 0, y: 0, width: 10, height: 10 };

/** A game whose fish lies in another bundle than the prefab that shows it. */
function twoBundles() {
  // The wave lies only here. Game 38002 reaches this bundle because it is among the borrowers of
  // fishCommon.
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
  // Paths are looked up in the game's own bundle, so a borrowed picture isn't found by its path,
  // only by its id.
  expect(source.has('texture/wave', 'cc.SpriteFrame')).toBe(false);
  const { dependencies } = await source.prefab('prefab/Wave');
  const frame = await source.frameUuid(dependencies[0]!.uuid);
  // The prefab's dependency and the writer's id may be written differently, but both have to lead
  // to the very same frame object, not to an equal one.
  expect(await source.frameUuid(wave.id)).toBe(frame);
  // The frame covers 10 of the picture's 20 dots each way, hence corners at 0 and 0.5.
  expect(frame).toMatchObject({ width: 10, uv: [0, 0, 0.5, 0, 0.5, 0.5, 0, 0.5] });
  expect(source.audio('audio/Shoot')).toMatch(/^vosk\/brann\/assets\/Wendlow\/native\/.*\.mp3$/);
  // A missing sound is merely absent, while a missing frame rejects.
  expect(source.audio('audio/Other')).toBeUndefined();
  await expect(source.frame('texture/wave')).rejects.toThrow('VOSK_NATIVE_FRAME: texture/wave');
});

test('a package with two configurations in the game’s folder is refused', async () => {
  const { files } = twoBundles();
  // The name fits the pattern for configurations, so the folder now has two where exactly one is
  // required. It has to be there before open, which takes the list of files.
  files.set(`${MAIN}/config.00000.json`, '{}');
  await expect(VoskSourceArt.open(38002)).rejects.toThrow('VOSK_NATIVE_BUNDLE_CONFIG');
  await expect(VoskSourceArt.open(7001)).rejects.toThrow('VOSK_NATIVE_SOURCE');
});

const SEA = 'vosk/38003/remote/GameResources';

/** As the game's editor writes configurations: they name only what scripts ask for. */
function nameOnly(files: Map<string, FileContent>, path: string): void {
  // Only the path entries are thinned out. The assets stay in the bundle and can still be reached
  // by id, and the configuration keeps its file name, so there is still just one.
  const [file, text] = [...files].find(([name]) => name.startsWith(`${SEA}/config.`))!;
  const config = JSON.parse(text as string) as { paths: Record<string, [string]> };
  const paths = Object.fromEntries(Object.entries(config.paths).filter(([, [name]]) => name === path));
  files.set(file, JSON.stringify({ ...config, paths }));
}

test('a model opens though its bundle names the prefab alone', async () => {
  const main = new BundleWriter('GameResources');
  const models = new ModelWriter(main);
  // The picture came with the model, and lies in the model's own file.
  const model = '0c5a3d1e-7b42-4f0e-9d55-3f6f0a1b2c3d';
  const suffix = '.png';
  const picture = main.native('scales', 'cc.ImageAsset', { suffix, bytes: blankPng(8, 8), id: `${model}@0a1b2` });
  const settings = { base: '2,2,0,0,0,0', mipmaps: [picture.id] };
  const mainTexture = main.data('texture', 'cc.Texture2D', settings, { id: `${model}@3c4d5` });
  const effect = models.effect('unlit', { name: 'builtin-unlit', techniques: [{}] });
  const scales = models.material('scales', { effect, textures: { mainTexture } });
  const body = component('cc.MeshRenderer', { mesh: models.mesh('body', [SQUARE]), materials: [scales] });
  const swim = main.clip('swim', { duration: 1, curves: { '': [curve('opacity', { 0: 255 })] } });
  const fish = modelNode('Fish', {
    children: ['Left', 'Right'].map((name) => modelNode(name, { components: [body] })),
    components: [component('cc.SkeletalAnimation', { clips: [swim] })],
  });
  // Every node says which prefab it belongs to.
  const self = link('5d1f0c5a-11aa-4f0e-9d55-3f6f0a1b2c3d');
  // The link carries the id under which the prefab itself is written below, so the prefab refers
  // to itself. Whoever follows links from record to record has to come to an end all the same.
  for (const each of [fish, ...(fish.fields._children as AssetObject[])])
    each.fields._prefab = new AssetObject('cc.PrefabInfo', { fileId: String(each.fields._name), asset: self });
  const ref = { bundle: main.name, path: 'prefab/Fish' };
  main.prefab(ref.path, fish, self.id);
  const { files, asked } = useBundles({ [SEA]: main });
  nameOnly(files, ref.path);

  const source = await VoskSourceArt.open(38003);
  // The clip has lost its path entry, so it is unknown until prepareMesh has read what belongs to
  // the prefab. Only then do its type and name become available.
  expect(source.hasAsset(swim.id, 'cc.AnimationClip')).toBe(false);
  await source.prepareMesh(ref);
  expect(asked.filter((file) => file.endsWith('.cconb'))).toHaveLength(1);
  expect(source.hasAsset(swim.id, 'cc.AnimationClip')).toBe(true);
  expect(source.assetName(swim.id)).toBe('swim');
  const { parts } = await new M7011MeshReader(source, (file) => source.binary(file)).model(ref);
  // The picture's folder is the first two characters of its id. Left and Right share one mesh and
  // one material, so two parts are expected with the same picture.
  const image = `${SEA}/native/0c/${picture.id}.png`;
  expect(parts).toEqual([expect.objectContaining({ image }), expect.objectContaining({ image })]);
});
