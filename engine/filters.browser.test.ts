/*
 * Puts colour matrices on nodes and reads single pixels to see what they did. The filters are
 * shared by all tests, while the stage's root is stripped of filters and children before each one.
 * Covered are single filters and chains of them, filters nested along the tree, and nodes
 * destroyed beside others.
 */
import { afterAll, beforeAll, beforeEach, expect, test } from 'vitest';
import { ColorMatrixFilter, SceneNode, type Stage } from './index';
import { expectColor, letterStage, picture } from './testing/pictures';

let stage: Stage;
let node: SceneNode;

beforeAll(async () => void (stage = await letterStage()));
afterAll(() => stage.destroy());
beforeEach(() => {
  // The root outlives the tests, so a filter left on it by a failed one would colour all that
  // follow.
  stage.root.filters = undefined;
  stage.root.destroyChildren();
  node = stage.root.add(new SceneNode());
});

/**
 * Each row gives one channel from red, green, blue, alpha and a constant on a scale of 255. White
 * keeps 0.4 · 255 = 102 (66), and red gains 153 to reach 255.
 */
const flash = new ColorMatrixFilter([0.4, 0, 0, 0, 153, 0, 0.4, 0, 0, 0, 0, 0, 0.4, 0, 0, 0, 0, 0, 1, 0]);
const gray = new ColorMatrixFilter([0.3, 0.6, 0, 0, 0, 0.3, 0.6, 0, 0, 0, 0.3, 0.6, 0, 0, 0, 0, 0, 0, 1, 0]);
const inverse = new ColorMatrixFilter([-1, 0, 0, 0, 255, 0, -1, 0, 0, 255, 0, 0, -1, 0, 255, 0, 0, 0, 1, 0]);

test.each([
  // White, green, and a picture's clear pixel over blue.
  { name: 'a flash', filters: [flash], shows: ['#ff6666', '#996600', '#0000ff'] },
  { name: 'gray', filters: [gray], shows: ['#e6e6e6', '#999999', '#0000ff'] },
  { name: 'the inverse', filters: [inverse], shows: ['#000000', '#ff00ff', '#0000ff'] },
  { name: 'gray, then a flash', filters: [gray, flash], shows: ['#f55c5c', '#d63d3d', '#0000ff'] },
  { name: 'nothing', filters: [], shows: ['#ffffff', '#00ff00', '#0000ff'] },
])('$name colours a node and its children, and only their pixels', ({ filters, shows }) => {
  // The blue lies on the root, outside the filtered node. At x = 25 only a clear pixel covers it,
  // which must not pick up the constant 153 of the flash.
  stage.root.draw.clear().rect(0, 0, 40, 10, { fill: '#0000ff' });
  node.draw.image(picture('w.'), 0, 0);
  node.add(new SceneNode()).at(10, 0).draw.image(picture('g.'), 0, 0);
  // Filters apply in the order of the list. Green turns to gray 153 first, then the flash makes
  // its red 0.4 · 153 + 153 = 214 (d6).
  node.filters = filters;
  expect(node.filters).toBe(filters);
  for (const [i, color] of shows.entries()) expectColor(stage, i * 10 + 5, 5, color);
  // Emptying the root's children doesn't touch its own drawing, so the blue has to be cleared
  // here.
  stage.root.draw.clear();
});

test('filters within filters, on the whole stage, and taken off again', () => {
  const child = node.add(new SceneNode());
  child.draw.rect(0, 0, 10, 10, { fill: '#ffffff' });
  child.filters = [flash];
  expectColor(stage, 5, 5, '#ff6666');
  node.filters = [flash];
  // The child's flash is flashed again by its parent: green and blue fall from 102 to about 41,
  // while red stays near full.
  expectColor(stage, 5, 5, '#fe2828');
  node.filters = undefined;
  stage.root.filters = [flash];
  expectColor(stage, 5, 5, '#fe2828');
  stage.root.filters = undefined;
  child.filters = undefined;
  expectColor(stage, 5, 5, '#ffffff');
});

test('a destroyed node leaves the filters of others alone', () => {
  const other = stage.root.add(new SceneNode());
  for (const each of [node, other]) {
    each.draw.rect(0, 0, 10, 10, { fill: '#ffffff' });
    // Both nodes hold the same filter object, so destroying one node must not take it from the
    // other.
    each.filters = [inverse];
  }
  expectColor(stage, 5, 5, '#000000');
  other.destroy();
  node.filters = [gray];
  expectColor(stage, 5, 5, '#e6e6e6');
});
