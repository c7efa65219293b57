/*
 * Checks by the colours on the stage when the plain shape stands in for art. Two boxes stand side
 * by side: the card has a picture whose texture comes late, the purse has no picture at all. Each
 * `look` runs one frame and reads a point within both.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import type { Stage } from '../../engine/index';
import { colorAt, letterStage, picture } from '../../engine/testing/pictures';
import { director, game, ImageAsset, Rect, Scene, Size, SpriteFrame } from '../engine';
import { addNode, addPicture, setBox } from './nodes';
import { showPlain } from './plain-shape';

let stage: Stage;

beforeAll(async () => {
  stage = await letterStage();
  await game.init({ stage, overrideSettings: { screen: { designResolution: { width: 80, height: 60 } } } });
});
afterAll(() => stage.destroy());

test('what is pressed is seen as a plain shape until its picture comes, and without any art', () => {
  const scene = new Scene();
  director.runScene(scene);
  // A frame whose image has no texture yet, as while a file is still loading.
  const frame = Object.assign(new SpriteFrame(), {
    rect: new Rect(0, 0, 1, 1),
    originalSize: new Size(1, 1),
    image: new ImageAsset(),
  });
  const [card, purse] = [20, 60].map((x) => addNode(scene, 'card', { x, y: 30 }));
  for (const node of [card!, purse!]) setBox(node, [30, 40]);
  const closed = addPicture(card!, 'closed', frame, undefined, [30, 40]);
  showPlain(card!);
  showPlain(purse!);
  const look = () => {
    // The tick lets the shapes come or go in their late update; only then does the stage draw
    // them.
    director.tick(0);
    stage.step();
    return [20, 60].map((x) => colorAt(stage, x, 40));
  };
  const [plain, red, nothing] = ['#1b3342', '#ff0000', '#000000'];
  expect(look()).toEqual([plain, plain]);
  frame.image.texture = picture('r');
  expect(look()).toEqual([red, plain]);
  // What the game itself hides isn't missing.
  closed.active = false;
  // The hidden picture still counts as art, so the card shows neither it nor a shape, and the
  // black stage is seen.
  expect(look()).toEqual([nothing, plain]);
});
