/*
 * Plays a restless match of each source with its players wrapped in a Watcher, and expects no
 * error on the console. The projection is fetched once per source and shared by the watchers of
 * that match.
 */
import { afterEach, beforeEach, expect, test, vi, type MockInstance } from 'vitest';
import type { Random } from '../../authority/random';
import { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { familyOf, SOURCES } from '../../v2/src/primitives/sources';
import { playMatch, type MatchGateway } from './match';
import { PLAYERS } from './players';
import { Watcher } from './watcher';

/** News of others that can't be told cost no connection. But in honest play there is none. */
let reports: MockInstance;
beforeEach(() => {
  // The spy still lets the messages through, so a report can be read in the output as well as in
  // the recorded calls.
  reports = vi.spyOn(console, 'error');
});
afterEach(() => reports.mockRestore());

test.each(Object.values(SOURCES))(
  'whoever misses some seconds of %i, while others leave at any moment, plays on',
  async (sourceId) => {
    const project = await fetchProjection(sourceId);
    const play = PLAYERS[familyOf(sourceId)!];
    const join = (gateway: MatchGateway, random: Random) =>
      new Watcher(play(gateway, random), gateway, random, project);
    await playMatch({ sourceId, seed: 4, minutes: 1, isRestless: true, join });
    expect(reports.mock.calls).toEqual([]);
  },
);
