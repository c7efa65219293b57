/*
 * Packs a picture and a font with few fields into a bundle, opens it as a game and checks what
 * comes out: the picture's size, the place of a drawn letter, and the error for an unknown id.
 */
import { expect, test } from 'vitest';
import { SceneNode } from '../../../../../engine/index';
import { BundleWriter } from '../../../../src/packages/write';
import { blankPng } from '../../../kit/testing/plain-package';
import { openGame } from '../testing/game-package';
import { drawM7011Number } from './letters';

test('pictures and letters may say no more than where they lie', async () => {
  const bundle = new BundleWriter('batch2');
  const _textureSource = bundle.image('letters', blankPng(40, 40));
  const rect = { x: 10, y: 0, width: 20, height: 30 };
  const frame = bundle.data('frame', 'cc.SpriteFrame', { rect }, { links: { _textureSource } });
  const one = { rect: { x: 0, y: 0, width: 10, height: 30 }, xAdvance: 12, xOffset: 1, yOffset: -5 };
  // The empty entry for code 50 must not keep the font from loading.
  const fntConfig = { fontSize: 20, fontDefDictionary: { 49: one, 50: {} } };
  const font = bundle.asset('font', 'cc.BitmapFont', { fntConfig, spriteFrame: frame });
  const loader = await openGame(bundle);
  expect(await loader.sprite(frame.id)).toMatchObject({ originalWidth: 20, originalHeight: 30, offsetX: 0 });

  const letters = await loader.fontOf(font.id);
  const node = new SceneNode();
  // The line's top is where the letters' own places are counted from.
  drawM7011Number(node.draw, letters, '1', 0, 100, 40);
  // Size 40 is twice the font's 20, so the glyph of 10 by 30 becomes 20 by 60, and its top is 100
  // - 5 * 2 = 90.
  expect(node.drawingBounds()).toMatchObject({ x: -10, y: 90, width: 20, height: 60 });
  await expect(loader.source.read('NO-ID')).rejects.toThrow('M7011_SOURCE_ID');
});
