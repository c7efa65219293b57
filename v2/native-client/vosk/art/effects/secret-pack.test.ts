/*
 * Builds a package in memory with two loose pictures and the opening clip, opens it as game 14003
 * and checks the panel that is put together from them. Prefabs and font are left out on purpose,
 * so the test also shows which absences are noted as gaps instead of ending in an error.
 */
import { expect, test } from 'vitest';
import { BundleWriter, curve } from '../../../../src/packages/write';
import { VoskSourceArt } from '../package/VoskSourceArt';
import { blankPng, useBundles } from '../../../kit/testing/plain-package';
import { prepareVoskSecretPack } from './secret-pack';

test('game 14003 puts a panel together where its package has none', async () => {
  const bundle = new BundleWriter('Quillvane');
  const frame = { rect: { x: 0, y: 0, width: 20, height: 10 } };
  const image = bundle.image('panel', blankPng(20, 10));
  for (const path of ['texture/QuillvaneMainUI/pic_bg', 'texture/QuillvaneCrab/pic_info_bg'])
    bundle.frame(path, image, frame);
  const fades = curve('opacity', { 0: 0, 2: 255 });
  bundle.clip('animation/bonus/Secret/SecretPackStart', {
    duration: 2,
    speed: 2,
    curves: { BG: [fades], NODE_2: [fades], 'NODE_2/INFO_BG': [curve('position.y', { 0: 700, 2: 300 })] },
  });
  useBundles({ 'vosk/14003/remote/Quillvane': bundle });
  const source = await VoskSourceArt.open(14003);
  const pack = await prepareVoskSecretPack(source);

  expect(pack).toMatchObject({ authored: false, textHint: true, holdMs: 4200, peer: undefined, font: undefined });
  // A gap starts with the label that was given to `source.optional`. They are sorted because the
  // three reads run side by side.
  const missing = source.gaps.map((line) => line.split(':')[0]);
  expect(missing.toSorted()).toEqual(['peer secret', 'secret font', 'secret root']);
  const [veil, bar] = pack.clip.tracks;
  // The sizes belong to the plain panel, not to the picture of 20 by 10.
  expect([veil, bar].map((track) => track!.frames[0]!.art)).toMatchObject([
    { width: 2000, height: 1160 },
    { width: 1080, height: 135 },
  ]);
  // Half of the clip, which plays twice as fast.
  expect(veil!.pose!(500)).toMatchObject({ alpha: 0.5, tint: '#000000' });
  // Halfway from 700 to 300 is 500, and upwards in the clip is negative on the screen.
  expect(bar!.pose!(500)).toMatchObject({ alpha: 0.5, matrix: { tx: 0, ty: -500 } });
});
