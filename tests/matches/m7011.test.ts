import { expect, test, vi } from 'vitest';
import { M7011Player } from './m7011-player';
import { playMatch } from './match';

vi.setConfig({ testTimeout: 60_000 });

test('a long match of 7011', async () => {
  const told = new Set<string>();
  const start = performance.now();
  const match = await playMatch({
    sourceId: 7011,
    seed: 7011,
    minutes: 5,
    calmMinutes: 1,
    join: (gateway, random) => new M7011Player(gateway, random, told),
  });
  console.log([...told].sort().join(', '), match.refusals, match.purses.length, performance.now() - start);
  expect(match.players.length).toBe(3);
});
