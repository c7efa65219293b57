import { expect, test } from 'vitest';
import type { Random } from '../../authority/random';
import { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { SOURCES } from '../../v2/src/primitives/sources';
import { Bystander } from './bystander';
import { playMatch, type MatchGateway } from './match';

test.each(Object.values(SOURCES))('whoever misses some seconds of %i, or doesn’t look, plays on', async (sourceId) => {
  const project = await fetchProjection(sourceId);
  const join = (gateway: MatchGateway, random: Random) => new Bystander(gateway, random, project);
  const match = await playMatch({ sourceId, seed: sourceId, minutes: 1.5, silences: true, join });
  expect(match.players.length).toBeGreaterThan(1);
});
