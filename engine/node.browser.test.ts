/*
 * Smoke test with a real WebGL renderer: a small tree is rendered once, then its child is checked
 * for display, coordinates and destruction.
 */
import { autoDetectRenderer } from 'pixi.js';
import { expect, test } from 'vitest';
import { SceneNode } from './index';
test('smoke', async () => {
  const renderer = await autoDetectRenderer({ width: 100, height: 100, preference: 'webgl' });
  const root = new SceneNode('root');
  root.isRoot = true;
  const child = root.add(new SceneNode('child'));
  child.draw.rect(0, 0, 50, 50, { fill: '#ff0000' });
  renderer.render(root.view);
  expect(child.displayed).toBe(true);
  // The root is unmoved, so the child's offset is simply added: 1 + 5 = 6.
  expect(child.at(5, 5).toStage({ x: 1, y: 1 })).toEqual({ x: 6, y: 6 });
  child.destroy();
  expect(child.destroyed).toBe(true);
});
