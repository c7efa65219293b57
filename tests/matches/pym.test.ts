/*
 * Plays a long seeded match of each listed game and checks the money from both sides: what a
 * player was shown must equal what his purse won, and the purses themselves must balance.
 */
import { expect, test } from 'vitest';
import { playMatch } from './match';
import { PymPlayer } from './pym-player';

test.each([
  {
    sourceId: 7001,
    features: ['world', 'feature', 'wheel', 'bonus', 'critical', 'magazineGrant'],
  },
  {
    sourceId: 7003,
    features: [
      'dragon7003_100 SF_37',
      'dragon7003_103 SF_38',
      'dragon7003_108 SF_37',
      'sourceSpecialResult',
      'magazineGrant',
      'collection',
    ],
  },
  {
    sourceId: 7004,
    features: ['sourceBonus', 'purple lantern', 'critical', 'magazineGrant', 'target lost'],
  },
])('a long match of $sourceId adds up to the unit', async ({ sourceId, features }) => {
  // Shared by the players, so a feature counts as soon as one of them is told of it.
  const told = new Set<string>();
  const match = await playMatch({
    sourceId,
    seed: 21,
    minutes: 4,
    calmMinutes: 0.2,
    isComplete: () => features.every((feature) => told.has(feature)),
    join: (gateway, random) => new PymPlayer(gateway, random, told),
  });
  expect([...told]).toEqual(expect.arrayContaining(features));
  expect(match.players.length).toBeGreaterThan(2);
  for (const player of match.players) {
    const { purse } = player.gateway.seat;
    expect([player.shownPrizes, player.balanceUnits]).toEqual([purse.won, String(purse.balance)]);
  }
  // With a start of 1000, 300 spent and 200 won, 900 must be left, counting what is held along
  // with the balance.
  for (const { start, balance, held, spent, won } of match.purses) expect(balance + held).toBe(start - spent + won);
});
