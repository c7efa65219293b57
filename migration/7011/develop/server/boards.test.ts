/*
 * Checks what resultOf makes of named wishes: that a board's lists agree with the win paid, and
 * which features come with a kill or with two open bowls. All cases share one hit with a bet of
 * 100 and odds of 6.
 */
import { expect, test } from 'vitest';
import { resultOf } from './results';

const HIT = { bet: 100, targetId: 5, targetSN: 1, others: [] };

// In the grand row two shares of 1000 and the 50,000,000 pool make the total of 50,002,000.
test.each([
  ['SF_48', { redEnvelopeList: [['3000'], ['6000'], ['18000']], totalWin: 18_000 }],
  ['SF_48.plain', { redEnvelopeList: [['3000']], multiplierFlag: false, totalWin: 3000 }],
  ['SF_49.plain', { redEnvelopesList: [['1000', '1000', '1000']], totalWinRunningList: [1000, 2000, 3000] }],
  ['SF_49.plain.grand', { redEnvelopesList: [['1000', '1000', 'grand']], grandWin: 50_000_000, totalWin: 50_002_000 }],
  ['SF_50.plain', { awardList: [3, 7, 1], eachWinRunningList: [1000, 1000, 1000], totalWin: 3000 }],
])('%s shows what it pays', (wish, shown) => {
  const { win, features } = resultOf(wish, HIT, 6);
  expect(features).toEqual([expect.objectContaining({ flag: true, totalWin: win, ...shown })]);
});

test('the gourd dies of its bounty, which a game of chance under the same code leaves out', () => {
  const gourd = { ...HIT, targetId: 101 };
  const bounty = expect.objectContaining({ specialFeatureType: 'SF_48', flag: true, awardType: 3 });
  for (const wish of ['SF_44', 'kill'])
    expect(resultOf(wish, gourd, 6)).toMatchObject({ isDead: true, features: expect.arrayContaining([bounty]) });
  // Wished for by name, SF_48 leaves the gourd alive, and awardType 0 tells it from the bounty's
  // 3.
  expect(resultOf('SF_48', gourd, 6)).toMatchObject({ isDead: false, features: [{ awardType: 0 }] });
});

test('of two bowls the player chooses one game, and either pays the same', () => {
  const { win, features = [] } = resultOf('open-bowls', HIT, 6);
  // Each feature carries the full win, so adding them up would count it twice.
  expect(features.map(({ specialFeatureType, totalWin }) => [specialFeatureType, totalWin])).toEqual([
    ['SF_49', win],
    ['SF_50', win],
  ]);
});
