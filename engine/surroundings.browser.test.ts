/*
 * Lays surroundings on a small stage of 80 by 60 pixels and reads single pixels at half height.
 * Each expectColor draws a frame first, so changes made just before it count.
 */
import { test } from 'vitest';
import { expectColor, letterStage, picture } from './testing/pictures';
import { Surroundings } from './surroundings';

test('beside a scene its ground goes on in the shade', async () => {
  const stage = await letterStage();
  const surroundings = new Surroundings(stage.root);
  surroundings.lay({ x: 0, y: 0, width: 80, height: 60 }, { x: 20, y: 0, width: 40, height: 60 });
  surroundings.show(picture('rgbw'));
  // Mirrored at the scene's left edge, 15 shows what lies at 25, red, and 5 what lies at 35,
  // green; the shade halves both.
  const shown = { 5: '#007f00', 15: '#7f0000', 40: '#000000', 65: '#7f7f7f', 75: '#00007f' };
  for (const [x, color] of Object.entries(shown)) expectColor(stage, Number(x), 30, color);
  stage.destroy();
});

test('what covers the scene covers all around it, however the screen changes', async () => {
  const stage = await letterStage();
  const surroundings = new Surroundings(stage.root);
  const cover = surroundings.cover('#0000ff');
  // The cover is asked for while there are no sides yet, so lay has to fill it. The second call
  // moves the scene from 20–60 to 10–50: 15 must come free and 55 be covered.
  for (const x of [20, 10]) surroundings.lay({ x: 0, y: 0, width: 80, height: 60 }, { x, y: 0, width: 40, height: 60 });
  const shown = { 5: '#0000ff', 15: '#000000', 45: '#000000', 55: '#0000ff' };
  for (const [x, color] of Object.entries(shown)) expectColor(stage, Number(x), 30, color);
  cover.visible = false;
  expectColor(stage, 5, 30, '#000000');
  stage.destroy();
});

test('what leaves the scene is seen beside it alone, until it is over', async () => {
  const stage = await letterStage();
  const surroundings = new Surroundings(stage.root);
  surroundings.lay({ x: 0, y: 0, width: 80, height: 60 }, { x: 20, y: 0, width: 40, height: 60 });
  // Must follow lay, which makes the side nodes anew. The rectangle spans 10 to 70, but their
  // clips leave out 20 to 60.
  surroundings.pass((draw) => draw.rect(10, 0, 60, 60, { fill: '#0000ff' }));
  const shown = { 5: '#000000', 15: '#0000ff', 40: '#000000', 65: '#0000ff', 75: '#000000' };
  for (const [x, color] of Object.entries(shown)) expectColor(stage, Number(x), 30, color);
  surroundings.pass();
  expectColor(stage, 15, 30, '#000000');
  stage.destroy();
});
