/*
 * Checks that recipes are trimmed from the oldest on, and that living fish may push the count past
 * the limit.
 */
import { expect, test } from 'vitest';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { FishOption } from '../../hosted/game';
import { FishBook } from './FishBook';

test.each([
  { live: 0, kept: 4096 },
  { live: 4500, kept: 4500 },
])('of 5000 recipes, $live of them of living fish, $kept are kept', ({ live, kept }) => {
  const book = new FishBook(() => 0);
  const fish = { vosk: {} } as VoskSceneFish;
  for (let id = 1; id <= live; id++) book.record(id, fish);
  for (let id = 1; id <= 5000; id++) book.keepRecipe(id, { fish, at: 0, option: {} as FishOption });
  const left = Array.from({ length: 5000 }, (_, index) => index + 1).filter((id) => book.recipe(id));
  // With no fish alive, ids 1 to 904 go and 905 comes first; with 4500 alive, each recipe from
  // 4501 on is dropped at once.
  expect([left.length, left[0]]).toEqual([kept, live ? 1 : 5000 - kept + 1]);
});
