/*
 * Imports the engine inside the test, so a load that throws fails here, then builds a small tree.
 */
import { expect, test } from 'vitest';

test('the engine loads outside a page, and nodes and labels can be built there', async () => {
  const { Label, SceneNode, TextInput } = await import('./index');
  const root = new SceneNode();
  root.add(new Label('金币', { size: 20 })).at(10, 0);
  root.add(new TextInput({ prompt: 'name' })).text = 'player';
  expect(root.children).toHaveLength(2);
});
