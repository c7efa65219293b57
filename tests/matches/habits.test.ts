/*
 * Plays short seeded matches under authorities with habits of their own. Players of 21008 must end
 * without stale shots or cannons, those of 7011 must find themselves at their own seats, and the
 * listed games must go on when absent fields come as nil. The guest classes step into receive, to
 * filter states or to check each one.
 */
import { expect, test } from 'vitest';
import type { Random } from '../../authority/random';
import { RoomNews } from '../../v2/client/keel/gateway/RoomNews';
import { publicPlayers } from '../../v2/src/mirror7011';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { familyOf } from '../../v2/src/primitives/sources';
import { CorvoPlayer } from './corvo-player';
import type { HabitName } from './habits';
import { M7011Player } from './m7011-player';
import { playMatch, type MatchGateway } from './match';
import { PLAYERS } from './players';

/** Hears of his room what the client's gateway passes on. */
class CorvoGuest extends CorvoPlayer {
  private readonly news = new RoomNews(() => false);

  override receive(state: AuthorityRoomState): void {
    // One state may become several pieces of news or none, and each goes to the player by itself.
    for (const each of this.news.take(state, this.gateway.scope)) super.receive(each);
  }
}

/**
 * With the first, event 5 arrives as 15. With the second, every fifteenth rest lasts 3.5 seconds
 * instead of 0.3.
 */
const LOSES_EVENTS: readonly HabitName[] = ['leaves gaps in its event numbers', 'shows its rooms rarely'];

/** The game lets nobody fire who has too many shots in the air, or a won cannon that has ended. */
test.each<{
  readonly what: string;
  readonly habits: readonly HabitName[];
  readonly left: (guest: CorvoGuest) => unknown[];
}>([
  {
    what: 'shots',
    habits: LOSES_EVENTS,
    left: ({ view, gateway }) => [...view.open].filter((shot) => shot.startsWith(`${gateway.seat.number}:`)),
  },
  { what: 'gauss cannons', habits: LOSES_EVENTS, left: ({ view }) => view.shared.gauss },
  {
    what: 'lightning cannons',
    habits: ['says nothing when a won weapon ends'],
    left: ({ view }) => view.shared.lightning,
  },
])('players of 21008 are left with no old $what when the authority $habits.0', async ({ habits, left }) => {
  const { players } = await playMatch({
    sourceId: 21008,
    seed: 21008,
    minutes: 1,
    calmMinutes: 1.2,
    shows: ['lightning', 'gauss'],
    habits,
    join: (gateway, random) => new CorvoGuest(gateway, random),
  });
  // Without players the next check would compare two empty lists and pass.
  expect(players.length).toBeGreaterThan(1);
  expect(players.flatMap(left)).toEqual([]);
});

/** Shows the table as both clients do. */
class M7011Guest extends M7011Player {
  override receive(state: AuthorityRoomState): void {
    super.receive(state);
    const { identity, seat } = this.gateway;
    // Looked up after super.receive, so that the state has been taken in. If he is missing from
    // the table, own is undefined and the check fails too.
    const own = publicPlayers(this.shown.room.members).find(({ userId }) => userId === identity.userId);
    expect(own?.seat).toBe(seat.number);
  }
}

test('players of 7011 see each other, also while the seats are being closed that some have come back from', async () => {
  const { purses } = await playMatch({
    sourceId: 7011,
    seed: 7011,
    minutes: 1,
    isRestless: true,
    habits: ['closes seats slowly'],
    join: (gateway, random) => new M7011Guest(gateway, random, new Set()),
  });
  expect(purses.length).toBeGreaterThan(10);
});

test.each([38002, 38003, 7004, 21008, 5009, 7011])(
  '%i can be played when the authority writes nil for what is absent',
  async (sourceId) => {
    const join = (gateway: MatchGateway, random: Random) => PLAYERS[familyOf(sourceId)!](gateway, random);
    const { room } = await playMatch({
      sourceId,
      seed: 4,
      minutes: 0.3,
      habits: ['writes nil for what is absent'],
      join,
    });
    // 0.3 minutes are 18 seconds, and the shot number must reach 51 in them, so a match where
    // players merely sit there fails.
    expect(room.lastShot).toBeGreaterThan(50);
  },
);
