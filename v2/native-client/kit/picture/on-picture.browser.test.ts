/*
 * Checks that a text stays hidden while the picture behind it is only expected, and shows once its
 * bytes are loaded.
 */
import { expect, test } from 'vitest';
import { Assets, SceneNode } from '../../../../engine/index';
import { letterStage } from '../../../../engine/testing/pictures';
import { showOnPicture } from './on-picture';

test('a text shows once the picture has come that it stands on', async () => {
  const canvas = new OffscreenCanvas(20, 10);
  canvas.getContext('2d')!.fillRect(0, 0, 20, 10);
  const picture = await (await canvas.convertToBlob()).arrayBuffer();
  const files = new Assets();
  files.source = { bytes: async () => picture };
  files.expect('card.png', 20, 10);
  const stage = await letterStage();
  const card = stage.root.add(new SceneNode('card'));
  const text = card.add(new SceneNode('text'));
  // The corner at -10, -5 puts the middle of the 20 by 10 picture at 0, 0, the point that is asked
  // about by default.
  card.add(new SceneNode('cover')).draw.image(files.texture('card.png'), -10, -5);
  const isShown = () => {
    // Visibility changes only in this call, so it is made anew for each check.
    showOnPicture([text], card);
    return text.visible;
  };
  expect(isShown()).toBe(false);
  await files.load([{ url: 'card.png', kind: 'image' }]);
  expect(isShown()).toBe(true);
  stage.destroy();
});
