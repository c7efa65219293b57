/*
 * Plays a match of 7011 whose players share one set of features met, then checks the features, the
 * room and the money. While a listed feature is missing the match goes on past its set length, up
 * to the limit in `playMatch`.
 */
import { expect, test } from 'vitest';
import { M7011Player } from './m7011-player';
import { playMatch } from './match';

const FEATURES = [
  'draw',
  'roulette',
  'critical',
  'gold-draw',
  'gold-roulette',
  'scratch',
  'firecracker',
  'hammer',
  'free-grant',
  'local gold-draw',
  'own choice',
  'default choice',
  'range',
  'closed magazine',
  'fa bowl',
  'cai bowl',
  'dual bowl',
  'mini jackpot',
  'major jackpot',
  'grand jackpot',
];

test('a long match of 7011 adds up to the unit', async () => {
  const told = new Set<string>();
  const { room, players, purses, refusals } = await playMatch({
    sourceId: 7011,
    seed: 7011,
    minutes: 3.6,
    calmMinutes: 0.8,
    isComplete: () => FEATURES.every((feature) => told.has(feature)),
    join: (gateway, random) => new M7011Player(gateway, random, told),
  });
  expect([...told]).toEqual(expect.arrayContaining(FEATURES));
  expect([room.lastShot > 2000, purses.length > 3]).toEqual([true, true]);
  expect(players.reduce((sum, { looks }) => sum + looks, 0)).toBeGreaterThan(10);
  // Purses of players who left are checked too: nothing may stay held, and the balance must follow
  // from start, spent and won.
  for (const { balance, held, start, spent, won } of purses) expect([held, balance]).toEqual([0, start - spent + won]);
  // Who asks for a bowl twice gets it once.
  expect(refusals.get('M7011_BOWL_NOT_OFFERED')).toBeGreaterThan(0);
});
