/*
 * Each test gives a plain map as the package of game 1, opens a reader on it and checks which
 * paths it asks for, and in what order. `late/1.json` names the pictures that can wait, by size,
 * and opening the reader asks for it first, so most checks cut it off with `asked.slice(1)`.
 * Asking for such a texture requests no file yet; a later call brings it.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../engine/index';
import { letterStage } from '../../../../engine/testing/pictures';
import { usePackageFiles } from '../testing/plain-package';
import { PackageFiles } from './PackageFiles';

async function pictureFile(): Promise<Uint8Array<ArrayBuffer>> {
  const canvas = new OffscreenCanvas(20, 10);
  canvas.getContext('2d')!.fillRect(0, 0, 20, 10);
  return new Uint8Array(await (await canvas.convertToBlob()).arrayBuffer());
}

test('a picture that can wait is there to be drawn, and comes in play', async () => {
  const picture = await pictureFile();
  const { files, asked } = usePackageFiles(new Map([['late/1.json', JSON.stringify({ 'wheel.png': [20, 10] })]]));
  const reader = await PackageFiles.open(1);
  const wheel = await reader.texture('wheel.png');
  // The size comes from the list alone: the map has no `wheel.png` yet, and only the list has been
  // asked for.
  expect([wheel?.width, wheel?.height, asked]).toEqual([20, 10, ['late/1.json']]);

  files.set('wheel.png', picture);
  await reader.bringLate(true);
  expect([asked.slice(1), await reader.texture('wheel.png')]).toEqual([['wheel.png'], wheel]);
});

test('of the pictures that can wait the one that a player misses comes first', async () => {
  const names = ['whale.png', 'wheel.png', 'chest.png', 'freeze.png'];
  // All are equally large, so size can't decide the order below.
  const sizes = Object.fromEntries(names.map((name) => [name, [600, 400]]));
  const { asked } = usePackageFiles(new Map([['late/1.json', JSON.stringify(sizes)]]));
  const reader = await PackageFiles.open(1);
  const [, wheel, , freeze] = await Promise.all(names.map((name) => reader.texture(name)));
  const stage = await letterStage();
  const [shown, hidden] = [stage.root.add(new SceneNode()), stage.root.add(new SceneNode())];
  shown.draw.image(freeze, 0, 0);
  hidden.draw.image(wheel, 0, 0);
  hidden.visible = false;
  // The step comes before `bringLate`, so that the stage has drawn `freeze.png` by the time the
  // order is chosen.
  stage.step();
  await reader.bringLate(true);
  reader.dispose();
  stage.destroy();
  // `freeze.png` is third by name but on show, so it leads. `wheel.png` is drawn only by a hidden
  // node and gains nothing: it keeps its place among the rest.
  expect(asked.slice(1)).toEqual(['freeze.png', 'whale.png', 'wheel.png', 'chest.png']);
});

test('a small one waits behind no large one', async () => {
  // The large one is listed and read first, so only size can put `name.png` ahead: 5,000 pixels
  // against 240,000.
  const sizes = { 'whale.png': [600, 400], 'name.png': [100, 50] };
  const { asked } = usePackageFiles(new Map([['late/1.json', JSON.stringify(sizes)]]));
  const reader = await PackageFiles.open(1);
  await Promise.all(Object.keys(sizes).map((name) => reader.texture(name)));
  await reader.bringLate(true);
  expect(asked.slice(1)).toEqual(['name.png', 'whale.png']);
});

test('a show whose time runs has its pictures before it begins, whatever else is missing', async () => {
  const sizes = { 'fish.png': [20, 10], 'wheel.png': [20, 10] };
  const { asked } = usePackageFiles(new Map([['late/1.json', JSON.stringify(sizes)]]));
  const reader = await PackageFiles.open(1);
  // Read outside `whole`, so it must stay unasked: `whole` brings only what its own callback
  // reads.
  await reader.texture('fish.png');
  await reader.whole(() => reader.texture('wheel.png'));
  expect(asked.slice(1)).toEqual(['wheel.png']);
});

test('a panel that is read ahead tells whether its pictures are still to come', async () => {
  const { files } = usePackageFiles(new Map([['late/1.json', JSON.stringify({ 'panel.png': [20, 10] })]]));
  const reader = await PackageFiles.open(1);
  const [, pictures] = await reader.ahead(() => reader.texture('panel.png'));
  // `ahead` has settled although the map still lacks the picture; `bring` needs the file that is
  // put in next.
  expect(pictures.areHere()).toBe(false);
  files.set('panel.png', await pictureFile());
  await pictures.bring();
  expect(pictures.areHere()).toBe(true);
});

test('what rooms begin with comes ahead, without the pictures that can wait, and those of the help', async () => {
  const names = ['sea.png', 'wheel.png', 'panel.png', 'game/help/page.png', 'fish.png', 'fish.json'];
  const files = new Map(names.map((name) => [name, '']));
  // A null in place of a size marks a picture that can wait just as well.
  const late = { 'wheel.png': [20, 10], 'panel.png': null };
  const { asked } = usePackageFiles(files.set('late/1.json', JSON.stringify(late)));
  const reader = await PackageFiles.open(1);
  const shares: number[] = [];
  await reader.bringFirst((share) => shares.push(share));
  // Of the six names, two are late, one is a help page and `fish.json` isn't brought either. Two
  // remain, so the share told goes 1/2, then 2/2.
  expect([asked.slice(1), shares]).toEqual([
    ['sea.png', 'fish.png'],
    [0.5, 1],
  ]);
});
