/*
 * Draws the cooldown shade at three shares on a real stage and compares which spots turn dark. The
 * sweep starts at three o'clock and runs counter-clockwise, so a quarter fills the upper right, a
 * half the upper half, and three quarters add the lower left.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { SceneNode, type Stage } from '../../../../../engine/index';
import { letterStage, picture, seen } from '../../../../../engine/testing/pictures';
import { CooldownSweep } from './cooldown';

let stage: Stage;
beforeAll(async () => void (stage = await letterStage()));
afterAll(() => stage.destroy());

test.each([
  [0.25, ['...???', '...???', '...???']],
  [0.5, ['??????', '??????', '??????']],
  [0.75, ['??????', '??????', '??????', '???', '???', '???']],
])('%s of a cooldown darkens as much of a button', (share, dark) => {
  // The stage is shared by all cases, so the last shade must go first.
  stage.root.destroyChildren();
  const atlas = picture('w');
  const size = { width: 10, height: 10, originalWidth: 10, originalHeight: 10 };
  const shade = stage.root
    .add(new SceneNode())
    .at(30, 30)
    .scale(60 / 111);
  new CooldownSweep({ atlas, uv: atlas.uvs, offsetX: 0, offsetY: 0, ...size }).draw(shade, share * 100);
  expect(seen(stage)).toEqual(dark);
});
