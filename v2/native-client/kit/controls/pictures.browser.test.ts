/*
 * Draws small pictures made of coloured letters on a real stage and reads the letters back, to
 * check how `drawSliced` stretches a picture and which face a `PictureButton` shows. The stage is
 * shared, and its children are destroyed before each test.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import type { Stage, Texture } from '../../../../engine/index';
import { letterStage, picture, seen } from '../../../../engine/testing/pictures';
import { PictureButton } from './PictureButton';
import { drawSliced } from './pictures';

let stage: Stage;
beforeAll(async () => void (stage = await letterStage()));
beforeEach(() => stage.root.destroyChildren());
afterAll(() => stage.destroy());

const artOf = (atlas: Texture, uv = atlas.uvs, { width, height } = atlas) => ({
  atlas,
  uv,
  width,
  height,
  offsetX: 0,
  offsetY: 0,
  originalWidth: width,
  originalHeight: height,
});

/**
 * Borders of 10 in a box of 50 by 40 leave 30 by 20 for the middle: its letter comes three times
 * across and twice down, the corners once.
 */
const WANTED = ['rgggb', 'ywwwm', 'ywwwm', 'crrrg'];

test.each([
  ['upright', ['rgb', 'ywm', 'crg'], (uvs: readonly number[]) => uvs],
  // A quarter turn clockwise: the top-left corner lies where the top-right one was.
  ['turned', ['cyr', 'rwg', 'gmb'], (uvs: readonly number[]) => [...uvs.slice(2), ...uvs.slice(0, 2)]],
])('a picture that is stored %s keeps its borders when it grows', (_, rows, uv) => {
  const atlas = picture(...rows);
  drawSliced(stage.root, artOf(atlas, uv(atlas.uvs)), [10, 10, 10, 10], { x: 0, y: 0, width: 50, height: 40 });
  expect(seen(stage)).toEqual(WANTED);
  // The picture was drawn on the root itself, which destroying its children doesn't clear.
  stage.root.draw.clear();
});

test('a button shows that it is held, and that it is on', () => {
  const [up, down, on] = ['r', 'g', 'b'].map((letter) => artOf(picture(letter)));
  const faces = { up: up!, down: down!, on: on! };
  const button = new PictureButton(stage.root, { caption: '自动', at: [5, 5], size: [10, 10], faces, press: () => {} });
  // The button's face is a child too; only the touch node takes input.
  const touch = button.node.children.find(({ input }) => input === 'box')!;
  const event = { stop: () => {} } as never;
  const looks = [seen(stage)];
  for (const type of ['down', 'out'] as const) {
    touch.emit(type, event);
    looks.push(seen(stage));
  }
  button.switch(true);
  looks.push(seen(stage));
  expect(looks.flat()).toEqual(['r', 'g', 'r', 'b']);
});
