/*
 * Runs the asset reader and the model loader against small packages built in memory. Each test
 * fills the writers, then opens the package, and checks what comes out: corner positions at a
 * given time, paths of files, or the code of a failure. The order matters, since opening hands
 * over what the writers hold by then. The fish used by the motion tests is a single triangle,
 * small enough to work out its corners by hand.
 */
import { beforeEach, expect, test } from 'vitest';
import { CORVO_ASSETS, CORVO_BUNDLES, corvoModelPath, type CorvoBundle } from '../../../src/mirror-corvo/art';
import { BundleWriter, ListedWriter } from '../../../src/packages/write';
import { blankPng, useBundles } from '../../kit/testing/plain-package';
import { CorvoOriginalModels } from '../model/CorvoOriginalModels';
import { CorvoSourceAssets } from './CorvoSourceAssets';

const bundle = (name: CorvoBundle) => new ListedWriter(new BundleWriter(name, { config: CORVO_BUNDLES[name] }));
const AT_REST = { position: [0, 0, 0], quat: [0, 0, 0, 1], scale: [1, 1, 1] };
const SAME = [1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1];

let writers: Record<CorvoBundle, ListedWriter>;

// New writers for each test keep the assets of one from turning up in the next, where a second
// asset of the same name would make resolve fail.
beforeEach(() => {
  writers = { internal: bundle('internal'), main: bundle('main'), resources: bundle('resources') };
});

/** `more`: files that no bundle lists. */
const open = (more: Readonly<Record<string, string>> = {}) => {
  const folders = Object.entries(writers).map(([name, writer]) => [CORVO_ASSETS + name, writer.bundle]);
  const { files } = useBundles(Object.fromEntries(folders) as Record<string, BundleWriter>);
  // Extra files go in before opening, because the reader passes the list of paths to its bundles
  // at that moment.
  for (const [path, text] of Object.entries(more)) files.set(path, text);
  return CorvoSourceAssets.open();
};

/** A triangle whose last corner hangs on a joint that rises by 2 within a second. */
function writeFish(symbol: number, indices = [0, 1, 2], last: readonly number[] = [1, 0, 0, 0], duration = 1) {
  // Only the third corner uses joint 1, which the skin's list [1, 2] maps to node 2, the tail. The
  // others hang on the body, which no track moves, so they show whether motion leaks to the wrong
  // corners.
  const { resources } = writers;
  const path = corvoModelPath(symbol);
  const image = resources.bundle.image(path, blankPng(8, 8));
  const mesh = resources.mesh(path, [
    {
      points: [0, 0, 0, 1, 0, 0, 0, 1, 0],
      uvs: [0, 0, 1, 0, 0, 1],
      indices,
      joints: [0, 0, 0, 0, 0, 0, 0, 0, 1, 0, 0, 0],
      weights: [1, 0, 0, 0, 1, 0, 0, 0, ...last],
    },
  ]);
  const place = `${path}@idle`;
  resources.needs(place, [resources.material(path, image, image), mesh, resources.skin(path, [1, 2])]);
  const joint = { ...AT_REST, uniqueBindPose: SAME };
  resources.model(place, [
    { ...AT_REST, name: 'fish', path: '', children: [1], mesh: 0 },
    { ...joint, name: 'body', path: 'body', children: [2] },
    { ...joint, name: 'tail', path: 'body/tail', children: [] },
  ]);
  // Each row is a time followed by x, y and z, so the tail is 1 up at half a second.
  const rise = [
    [0, 0, 0, 0],
    [1, 0, 2, 0],
  ];
  resources.clip(place, { duration, sample: 10, tracks: { 'body/tail': { position: rise } } });
}

test('a fish swims by the lists of its package', async () => {
  // At 0.55 seconds with 10 samples a second, the expected pose is that of frame 5, at 0.5
  // seconds: the last corner goes from y = 1 to 2. At 1.55 the clip has gone round once and gives
  // the same.
  writeFish(7);
  const { variants, durations } = await new CorvoOriginalModels(await open()).load(7);
  const [part] = variants.get('idle')!;
  expect([...variants.keys(), durations.get('idle')]).toEqual(['idle', 1]);
  expect(part!.texture.width).toBe(8);
  // Halfway, and as far in the next round.
  for (const seconds of [0.55, 1.55]) expect([...part!.positions(seconds)]).toEqual([0, 0, 0, 1, 0, 0, 0, 2, 0]);
});

test('a clip begins anew when its time is over, also within a frame', async () => {
  // A length of 0.95 is no whole number of tenth-second frames. Rounding the round to whole frames
  // would drift, and after ten rounds, at 9.5 seconds, the two poses would differ.
  writeFish(7, undefined, undefined, 0.95);
  const { variants } = await new CorvoOriginalModels(await open()).load(7);
  const { positions } = variants.get('idle')![0]!;
  // After ten rounds.
  expect([...positions(9.5 + 0.55)]).toEqual([...positions(0.55)]);
});

test.each([
  { why: 'half held by its joint goes half the way', last: [0.5, 0, 0, 0], at: [0, 1, 0] },
  { why: 'held by none goes with the mesh', last: [0, 0, 0, 0], at: [0, 1, 0] },
])('a corner $why', async ({ last, at }) => {
  // Both cases end at y = 1 by different ways. The joint alone would put the corner at 2, and a
  // weight of 0.5 is not scaled up to 1, so the result is 0.5 * 2 = 1. With no weight at all the
  // corner stays where the mesh has it, instead of falling to the origin.
  writeFish(7, undefined, last);
  const { variants } = await new CorvoOriginalModels(await open()).load(7);
  expect([...variants.get('idle')![0]!.positions(0.55)].slice(6)).toEqual(at);
});

test.each([
  { why: 'a fish that the package lacks', code: 'CORVO_NATIVE_MODEL_MISSING: 7', write: () => {} },
  { why: 'a corner that is none', code: 'CORVO_NATIVE_VERTEX_INDEX', write: () => writeFish(7, [0, 1, 3]) },
])('$why is told', async ({ write, code }) => {
  write();
  const models = new CorvoOriginalModels(await open());
  await expect(models.load(7)).rejects.toThrow(code);
});

test('a part of a model has a file of its own, and a part of an image has the image’s', async () => {
  const { bundle: resources } = writers.resources;
  const id = '0c5a3d1e-7b42-4f0e-9d55-3f6f0a1b2c3d@0a1b2';
  resources.native('body', 'cc.Mesh', { suffix: '.bin', bytes: new Uint8Array(4), id });
  const image = resources.image('skin', blankPng(8, 8));
  const source = await open();
  expect(source.native(id, 'bin')).toContain(`${id}.bin`);
  // No file is written for this part id, so the lookup falls back to the id of its owner, the
  // image.
  expect(source.native(`${image.id}@6c48a`, 'image')).toContain(`${image.id}.png`);
});

test('a record that no bundle lists is found by its file', async () => {
  const id = 'ab5a3d1e-7b42-4f0e-9d55-3f6f0a1b2c3d';
  // The file lies in a folder named by the first two characters of its id. No index knows the id,
  // so only the search by file name can reach it.
  const record = JSON.stringify([1, [], [], [], [], [{ fontSize: 18 }], [], [], [], [], []]);
  const source = await open({ [`${CORVO_ASSETS}resources/import/ab/${id}.json`]: record });
  expect((await source.original(id)).value).toEqual({ fontSize: 18 });
});

test.each([
  { why: 'is empty', rect: { x: 0, y: 0, width: 0, height: 0 } },
  { why: 'reaches beyond its atlas', rect: { x: 4, y: 0, width: 6, height: 8 } },
])('a picture that $why shuts no room', async ({ rect }) => {
  const { resources } = writers;
  // The atlas is 8 wide and the second case ends at 4 + 6 = 10. The frame still has to come back
  // with the size its rect states.
  resources.frame('button', resources.bundle.image('atlas', blankPng(8, 8)), { rect });
  const source = await open();
  expect(await source.frame({ path: 'button' })).toMatchObject({ width: rect.width, height: rect.height });
});

test('what two bundles have by one name is no one thing', async () => {
  for (const name of ['main', 'resources'] as const) writers[name].bundle.image('sea', blankPng(8, 8));
  const source = await open();
  expect(source.find('sea', 'cc.ImageAsset')).toHaveLength(2);
  expect(() => source.resolve('sea', 'cc.ImageAsset')).toThrow('CORVO_NATIVE_ASSET_NAME: sea');
});
