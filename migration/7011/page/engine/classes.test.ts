/*
 * Gives two engine classes a second name each and checks that sorting a prefab's parts still
 * recognises them.
 */
import { expect, test, vi } from 'vitest';
import { BoxCollider, Node, Sprite } from '../../../../hosted/engine';
import { sanitizeMirror7011PreviewNode } from '../../hall/inert';
import { makeArt, marksOf } from '../../room/art/pieces';
import type { Prefab } from './members';

/** Some engines keep the older names of their classes. */
vi.mock(import('./cc'), async (read) => {
  // Both names point to the same class, so a lookup that stops at one name could miss the one
  // asked for.
  const side = await read();
  const { Sprite: Picture, BoxCollider: Box } = side.cc as unknown as { Sprite: unknown; BoxCollider: unknown };
  return { ...side, cc: { ...side.cc, SpriteComponent: Picture, BoxColliderComponent: Box } };
});

test('a class of the engine is known by each of its names', () => {
  const node = new Node();
  node.addComponent(Sprite);
  node.addComponent(BoxCollider);
  const fish = makeArt(node as unknown as Prefab);
  expect([marksOf(fish).pickBoxes.length, fish.components.length]).toEqual([1, 1]);
  // The sprite is kept if any of its names is on the list.
  expect(sanitizeMirror7011PreviewNode(fish)).toMatchObject({ scriptsRemoved: 0 });
});
