/*
 * Drives a curtain through four frames on a real stage with a tiny pack, stepping the stage before
 * each question.
 */
import { expect, test } from 'vitest';
import { letterStage } from '../../../../engine/testing/pictures';
import { loadSourcePack } from '../art';
import { TinyPacks } from '../art/testing/tiny-packs';
import { Curtain } from './Curtain';

test('the pictures of a show go onto the graphics card one in a frame before it begins', async () => {
  new TinyPacks().install();
  await loadSourcePack(7003);
  const stage = await letterStage();
  const curtain = new Curtain();
  const isUp = [0, 100, 200, 300].map((now) => {
    stage.step();
    return curtain.isUp('bonus', ['Figure', 'Symbol_300'], now);
  });
  // Each false is a frame spent on bringing one picture; 300 ms is far below the 10-second
  // patience.
  expect(isUp).toEqual([false, false, true, true]);
  stage.destroy();
});
