/*
 * Checks that disposing of a renderer undoes its changes to the hosted game's objects and takes
 * its fish away.
 */
import { expect, test } from 'vitest';
import { openRoom } from './testing/open-room';

test.each([14003, 38001, 38002] as const)('%i gets all its members back', (sourceId) => {
  const { game, renderer, spawn } = openRoom(sourceId);
  renderer.fish([spawn(1)], []);
  renderer.dispose();
  // The game's own method has to count these 5 credits again.
  game.model.addPureCreditByseat(0, 5);
  expect(game.credits.get(0)).toBe(105);
  expect([...game.fishManager.swimming]).toEqual([]);
  expect(Object.keys(game.fishManager)).not.toContain('addFish');
  expect(Object.getOwnPropertyNames(game.main).filter((name) => name.startsWith('__vosk'))).toEqual([]);
  expect(game.main.node.isValid).toBe(false);
});
