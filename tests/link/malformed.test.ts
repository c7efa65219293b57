/*
 * Feeds rubbish to both ends of the link and checks that each refusal has a code. Vandals play
 * whole matches whose sums must still add up, spoilt requests and damaged frames go to the
 * authority's side, and spoilt room states go to a client. Seeded generators choose the damage.
 * Around each test console.error is replaced by a spy, whose calls are judged at the end.
 */
import { afterEach, beforeEach, expect, test, vi, type MockInstance } from 'vitest';
import { allGames } from '../../authority/games';
import { seededRandom, type Random } from '../../authority/random';
import { startAuthority } from '../../authority/server';
import { TestPlayer } from '../../authority/testing/player';
import { fetchProjection } from '../../v2/client/keel/gateway/projections';
import { decodeFrame, encodeFrame, readClientFrame } from '../../v2/keel-client/wire-v4';
import { codeOf, type Fields } from '../../v2/src/primitives';
import { SOURCES } from '../../v2/src/primitives/sources';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { VOSK_CARRIERS } from '../../v2/src/vosk/carriers';
import type { VoskSourceId } from '../../v2/src/vosk/products';
import { playMatch, type MatchGateway } from '../matches/match';
import { CrowdedRoom } from './crowded-room';
import { tableOf } from './games';
import { MARK, spoil } from './rubbish';
import { ScriptedClient } from './scripted-client';
import { Vandal } from './vandal';

const CODE = /^[A-Z0-9_]{3,}$/;

/** The authority logs only what it has no code for. A client reports the news that it leaves out, each with a code. */
let log: MockInstance;
beforeEach(() => {
  log = vi.spyOn(console, 'error').mockReturnValue();
});
afterEach(() => {
  const { calls } = log.mock;
  log.mockRestore();
  expect(calls.filter(([kind, error]) => kind !== '[news]' || codeOf(error) === undefined)).toEqual([]);
});

test.each(allGames().map(({ published, rules }) => ({ sourceId: published.sourceId, rules })))(
  'rubbish in the requests of $sourceId gets a code and changes no sums',
  async ({ sourceId, rules }) => {
    // Collects the features to be shown in the match: those of the species, and the carriers'
    // kinds in lower case. The set drops what both name.
    const shows = new Set(rules.species.flatMap(({ shows: feature }) => feature ?? []));
    for (const kind of Object.keys(VOSK_CARRIERS[sourceId as VoskSourceId] ?? {})) shows.add(kind.toLowerCase());
    // Fetched beforehand, because join has to return its Vandal at once and can't wait.
    const project = await fetchProjection(sourceId);
    const join = (gateway: MatchGateway, random: Random) => new Vandal(gateway, random, project);
    const { refusals, purses } = await playMatch({ sourceId, seed: sourceId, minutes: 0.7, shows: [...shows], join });
    for (const code of refusals.keys()) expect(code).toMatch(CODE);
    // Held money counts as the player's own. With a start of 100, 30 spent and 12 won, a balance
    // of 77 with 5 held fits: both sides are 82.
    for (const { balance, held, start, spent, won } of purses) expect(balance + held).toBe(start - spent + won);
  },
);

test('rubbish on the wire gets a code, and nobody else hears of it', async () => {
  const authority = await startAuthority({ port: 0 });
  const [witness, vandal] = await Promise.all([TestPlayer.join(authority.url), TestPlayer.join(authority.url)]);
  await witness.enter(7001);
  await vandal.enter(7001);
  const random = seededRandom(5);
  // Bodies that are right before they are spoilt, so that many get past the first checks.
  // "constructor" is there because plain objects inherit that name: a careless lookup of methods
  // would find something.
  const requests: Record<string, Fields> = {
    ping: {},
    constructor: {},
    'time.probe': { clientSendMonoMs: 1 },
    fire: { seq: 1, betUnits: '10000', aimX: 1, aimY: 1, targetFishId: 'fish_1', targetGeneration: 1, weapon: 1 },
    feature: { featureSeq: 1, operationId: 'a', kind: 'pym-feature' },
    snapshot: {},
    leave: {},
    enter: { gameId: 'fishing_08', tierId: 'beginner', expectedContentVersion: '', expectedRevision: 1 },
  };
  for (const [method, body] of Object.entries(requests)) {
    for (let round = 0; round < 50; round++) {
      // The scope goes in too, which gives even the empty bodies fields to spoil. Each answer is
      // awaited before the next request, 50 for each method.
      const answer = vandal.request(method, spoil({ ...vandal.scope, ...body }, random));
      // A request may succeed despite the rubbish: "DONE" fits the pattern of a code as well. An
      // error without a code doesn't.
      const code = await answer.then(
        () => 'DONE',
        (error: unknown) => codeOf(error),
      );
      expect(code).toMatch(CODE);
    }
  }
  expect(await witness.request('ping')).toEqual({ pong: true });
  expect(JSON.stringify([witness.states, witness.events])).not.toContain(MARK);
  await authority.close();
});

test('a damaged frame is read or refused, whatever its bytes say', () => {
  const random = seededRandom(11);
  const frame = encodeFrame({
    v: 4,
    id: 'a',
    method: 'fire',
    body: { list: [1, 'two', { three: 3.5 }], units: '10000' },
  });
  for (let round = 0; round < 20_000; round++) {
    // Cuts the frame at a random length, then overwrites up to three bytes. Hits may fall on the
    // same byte or write what was there, so some frames stay readable, and reading one without an
    // error is fine.
    const bytes = frame.slice(0, Math.ceil(random() * frame.length));
    for (let hit = 0; hit < 3; hit++) bytes[Math.floor(random() * bytes.length)] = Math.floor(random() * 256);
    try {
      readClientFrame(decodeFrame(bytes));
    } catch (error) {
      expect(codeOf(error)).toMatch(/^WIRE_/);
    }
  }
});

test.each(Object.entries(SOURCES))('rubbish in the states of %s ends the connection at most', async (productId, id) => {
  const random = seededRandom(id);
  const room = new CrowdedRoom(id);
  // The same six states serve all twelve clients: spoil works on a clone, so each round damages
  // them afresh.
  const states = Array.from({ length: 6 }, () => room.next());
  const reasons = new Set<string>();
  for (let round = 0; round < 12; round++) {
    const client = new ScriptedClient(room);
    await client.connection.open();
    await tableOf(client, productId).enter();
    for (const [index, state] of states.entries()) {
      if (client.closed) break;
      // The tick is set after the spoiling, so it is never rubbish itself and rises with each
      // state, from 1000 to 1005.
      const body: AuthorityRoomState = { ...spoil(state, random), tick: 1000 + index };
      client.take(encodeFrame({ seq: 100 + index, messages: [{ event: 'room', body }] }));
    }
    if (client.closed) reasons.add(client.closed);
  }
  // A client that survives adds no reason, so an empty set passes. An exception out of take would
  // fail the test before this.
  for (const reason of reasons) expect(reason).toMatch(CODE);
});
