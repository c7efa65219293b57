/*
 * Fills the graphics card past the picture budget with five large single-colour pictures and
 * checks which ones stay. The first test counts bitmap uploads minus texture deletions on the live
 * WebGL context while nodes are hidden and shown again; the second looks only at what
 * `bringPicture` returns before and after a frame.
 */
import { expect, test } from 'vitest';
import { bringPicture, SceneNode, type Texture } from '../index';
import { letterStage, seen } from '../testing/pictures';
import { textureFrom } from '../texture';

/**
 * At four bytes a texel one picture takes 16.8 MB, so five come to 83.9 MB, above both `MOST` and
 * `CROWDED`.
 */
const SIDE = 2048;

function large(color: string): Texture {
  const canvas = new OffscreenCanvas(SIDE, SIDE);
  const context = canvas.getContext('2d')!;
  context.fillStyle = color;
  context.fillRect(0, 0, SIDE, SIDE);
  return textureFrom(canvas.transferToImageBitmap());
}

test(
  'pictures that nothing shows leave a full graphics card, and come back when shown',
  { timeout: 40_000 },
  async () => {
    const stage = await letterStage();
    const { gl } = stage['renderer'];
    let held = 0;
    const { texImage2D, deleteTexture } = gl;
    gl.texImage2D = (...values: unknown[]) => {
      // The bitmap is the last argument of an upload; calls that end in anything else don't count.
      if (values.at(-1) instanceof ImageBitmap) held++;
      texImage2D.apply(gl, values as never);
    };
    gl.deleteTexture = (texture) => {
      held--;
      deleteTexture.call(gl, texture);
    };
    const nodes = ['#ff0000', '#00ff00', '#0000ff', '#ffff00', '#ff00ff'].map((color, i) => {
      const node = stage.root.add(new SceneNode()).at(i * 10, 0);
      node.draw.image(large(color), 0, 0, 10, 10);
      return node;
    });
    stage.step();
    expect([seen(stage), held]).toEqual([['rgbym'], 5]);

    for (const node of nodes.slice(1)) node.visible = false;
    // Four pictures are still 67.1 MB, above the 64 MB of `MOST`; three are 50.3 MB, where
    // unloading stops.
    await expect
      .poll(
        () => {
          stage.step();
          return held;
        },
        { timeout: 30_000 },
      )
      .toBeLessThan(4);
    expect(seen(stage)).toEqual(['r']);

    for (const node of nodes) node.visible = true;
    stage.step();
    expect([seen(stage), held]).toEqual([['rgbym'], 5]);
    stage.destroy();
  },
);

test('pictures that are brought to a full graphics card stay there until they are shown', async () => {
  const stage = await letterStage();
  const pictures = ['#ff0000', '#00ff00', '#0000ff', '#ffff00', '#ff00ff'].map(large);
  const bring = () => pictures.map((picture) => bringPicture(picture));
  // Sets the frame time that goes stale during the wait, which outlasts the 500 ms of patience
  // above `CROWDED`.
  stage.step();
  // A long frame.
  await new Promise((resolve) => setTimeout(resolve, 600));
  expect(bring()).toEqual(pictures.map(() => true));
  stage.step();
  // False for each means that the step before unloaded none.
  expect(bring()).toEqual(pictures.map(() => false));
  stage.destroy();
});
