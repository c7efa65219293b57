/*
 * Checks how the readers of a package share art, read it again and do without it, on bundles that
 * `BundleWriter` makes. Tests change `files`, what the package has, and `lost`, the paths that the
 * line loses, between two reads. Paths are listed when a package is opened, so a second copy of a
 * file must be added before `openArt`.
 */
import { expect, test } from 'vitest';
import { expandId, ownerId } from '../../../src/packages';
import { BundleWriter } from '../../../src/packages/write';
import { blankPng, openArt, openBundles, useBundles, usePackageFiles } from '../testing/plain-package';
import { PackageFiles } from './PackageFiles';
import { openPackage } from './packages';

/**
 * A quarter of the 20 by 20 image, so that a height of 10 tells the frame from its whole picture.
 */
const rect = { x: 0, y: 0, width: 10, height: 10 };

/** A game that borrows a wave from another bundle. */
function bundles() {
  const shared = new BundleWriter('shared');
  const wave = shared.frame('texture/wave', shared.image('texture/sea', blankPng(20, 20)), { rect });
  const main = new BundleWriter('main');
  main.sound('audio/Shoot', new Uint8Array(4), 'mp3');
  return { wave, all: [main, shared] as const };
}

test('what many ask for is read once, and what failed is read again', async () => {
  const { wave, all } = bundles();
  const { files, asked, source } = await openBundles(...all);
  const image = [...files.keys()].find((path) => path.endsWith('.png'))!;
  const png = files.get(image)!;
  files.delete(image);
  // Both ask before either has failed, with two spellings of one id. The cache goes by the
  // expanded id, so they share one reading and one request.
  const both = await Promise.allSettled([source.frameUuid(wave.id), source.frameUuid(expandId(wave.id))]);
  expect(both.map(({ status }) => status)).toEqual(['rejected', 'rejected']);
  expect(asked.filter((path) => path === image)).toHaveLength(1);
  files.set(image, png);
  expect(await source.frameUuid(wave.id)).toMatchObject({ height: 10 });
});

test('a picture that the package lacks costs only itself, and one that the line has lost is no gap', async () => {
  const { wave, all } = bundles();
  const { files, lost, source } = await openBundles(...all);
  const image = [...files.keys()].find((path) => path.endsWith('.png'))!;
  lost.add(image);
  // A loss passes through `optional` as an error and leaves no line in the gaps; only a file that
  // is really absent becomes one.
  await expect(source.frameOrGap(wave.id)).rejects.toThrow('ART_TEXTURE_LOAD');
  expect(source.gaps).toEqual([]);
  lost.clear();
  files.delete(image);
  expect(await source.frameOrGap(wave.id)).toBeUndefined();
  expect(source.gaps).toEqual([expect.stringMatching(/^picture .*: ART_TEXTURE_LOAD/)]);
});

test('what a screen does without is told once', async () => {
  const { source } = await openBundles(...bundles().all);
  for (let i = 0; i < 2; i++) expect(await source.optional('the flag', source.frame('texture/flag'))).toBeUndefined();
  expect(source.gaps).toEqual(['the flag: ART_FRAME: texture/flag']);
});

test('what is kept is read without a loss, however much its readers can do without', async () => {
  const { lost } = usePackageFiles(new Map([['glow.json', '{}']]));
  const reader = await PackageFiles.open(1);
  // The inner `catch` would turn a loss into 'none', but `lossless` is told of it before the error
  // gets there, and rejects first.
  const read = (file: string) => reader.lossless(() => reader.json(file).catch(() => 'none'));
  lost.add('glow.json');
  await expect(read('glow.json')).rejects.toThrow('FILE_LOST');
  lost.clear();
  expect([await read('glow.json'), await read('missing.json')]).toEqual([{}, 'none']);
});

// Five hex digits before the extension still make a file of the same asset, four don't. Two pngs
// leave no single original to choose.
test.each([
  { why: 'a smaller copy beside the png', more: '.webp', finds: /\.png$/ },
  { why: 'a second png', more: '.0a1b2.png', fails: 'ART_AMBIGUOUS_FILE' },
  { why: 'a png whose short hash makes it no file of the package', more: '.0a1b.png', finds: /\.png$/ },
])('with $why an image is found by its rule', async ({ more, finds, fails }) => {
  const { wave, all } = bundles();
  const { files } = useBundles({ shared: all[1] });
  const image = [...files.keys()].find((path) => path.endsWith('.png'))!;
  files.set(image.replace('.png', more), files.get(image)!);
  const source = await openArt();
  const id = ownerId((await source.read(wave.id)).dependencies[0]!.uuid);
  if (fails) expect(() => source.nativeFile(id, /\.(png|webp)$/)).toThrow(fails);
  else expect(source.nativeFile(id, /\.(png|webp)$/)).toMatch(finds!);
});

test('a package that holds a sound twice plays none and tells it', async () => {
  const { all } = bundles();
  const { files } = useBundles({ main: all[0] });
  const sound = [...files.keys()].find((path) => path.endsWith('.mp3'))!;
  files.set(sound.replace('.mp3', '.0a1b2.mp3'), files.get(sound)!);
  const source = await openArt();
  // `audio/Other` is in no bundle's list, so it is passed over silently; only the doubled sound
  // leaves a line.
  expect([source.audio('audio/Shoot'), source.audio('audio/Other')]).toEqual([undefined, undefined]);
  expect(source.gaps).toEqual([expect.stringMatching(/^audio\/Shoot: ART_AMBIGUOUS_FILE: /)]);
});

test('all who show a game share its pictures, until another game is opened', async () => {
  const { files } = useBundles({ shared: bundles().all[1] });
  const image = [...files.keys()].find((path) => path.endsWith('.png'))!;
  const open = (game: number) => openPackage(game, () => PackageFiles.open(game));
  const first = await open(1);
  const sea = await first.texture(image);
  expect([await open(1), sea!.destroyed]).toEqual([first, false]);
  const second = await open(2);
  expect([second === first, sea!.destroyed]).toEqual([false, true]);
  // Opening game 2 disposed of the first reader, which refuses pictures from then on. Game 1
  // therefore needs a new reader, and loads the image again.
  await expect(first.texture(image)).rejects.toThrow('PACKAGE_CLOSED');
  expect(await (await open(1)).texture(image)).toMatchObject({ width: 20 });
});
