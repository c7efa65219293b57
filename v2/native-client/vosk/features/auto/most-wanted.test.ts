/*
 * Checks which fish mostWanted picks from small made-up shoals.
 */
import { expect, test } from 'vitest';
import type { VoskFishActor } from '../../room/fish/FishActor';
import { mostWanted, ranksOf } from './most-wanted';

// In the first row the plain 27 has order 2 * 0 + 1 = 1 and the 5 with a bonus 2 * 1 + 0 = 2, so
// the kind counts before the bonus.
test.each([
  { why: 'the most wanted kind, bonus or not', fish: ['5 bonus', '27'], ranks: [27, 5], found: '27' },
  { why: 'a bonus among equals', fish: ['5', '5 bonus', '5'], ranks: [5], found: '5 bonus' },
  { why: 'the next kind where none can be hit', fish: ['27 away', '5'], ranks: [27, 5], found: '5' },
  { why: 'nothing that nobody wants', fish: ['3'], ranks: [27, 5], found: undefined },
])('automatic fire takes $why', ({ fish, ranks, found }) => {
  const actors = fish.map((key) => {
    // parseInt stops at the space, so '5 bonus' is kind 5.
    const vosk = { fishType: Number.parseInt(key), isBonus: key.includes('bonus') };
    return { key, source: { vosk } } as unknown as VoskFishActor;
  });
  expect(mostWanted(actors, ranksOf(ranks), ({ key }) => !key.includes('away'))?.key).toBe(found);
});
