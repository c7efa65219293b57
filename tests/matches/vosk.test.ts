import { expect, test, vi } from 'vitest';
import { KeelVoskAdapter } from '../../v2/client/keel/vosk';
import { playMatch } from './match';
import { VoskPlayer } from './vosk-player';

vi.setConfig({ testTimeout: 60_000 });

test.each([14003, 38001, 38002, 38003])('a long match of %i', async (sourceId) => {
  const told = new Set<string>();
  const match = await playMatch({
    sourceId,
    seed: sourceId,
    minutes: 8,
    calmMinutes: 2.5,
    join: (gateway, random) => new VoskPlayer(gateway, random, told),
  });
  console.log(sourceId, [...told].sort().join(' '), match.refusals, match.purses.length);
  expect(KeelVoskAdapter).toBeDefined();
});
