/*
 * Plays whole matches with seeded bots in virtual time and holds the room to its books. `play`
 * steps a room, seats bots and shoots for them, and hands the room to `watch` at the end of each
 * step; once time is up everybody leaves, and the purses come back for the final sums. One test
 * rebuilds balances from the room's events, the other compares each state with the one before. The
 * game's id is the seed, so a failing run can be repeated.
 */
import { expect, test } from 'vitest';
import { DomainError } from '../../v2/src/primitives';
import type { AuthorityRoomState } from '../../v2/src/records/authority';
import { openPurse, type Purse } from '../accounts/purse';
import { allGames } from '../games';
import { between, oneOf, seededRandom } from '../random';
import { openRoom, stepRoom } from './open-room';
import type { FireOrder, Room, Seat } from './room';
import { hasFreeSeat, leaveSeat, seated, takeSeat } from './seating';
import { fire } from './shooting';
import { stateFor } from './state';
import { loadedWeapon } from './testing/loaded-weapon';

const START = 10 ** 12;
const STEP_MS = 40;
const games = new Map(allGames().map((game) => [game.published.sourceId, game]));

/** Four bots that shoot with all weapons, leave and come back, in virtual time. */
function play(sourceId: number, minutes: number, watch: (room: Room, seat: Seat) => void): Purse[] {
  const { rules, published } = games.get(sourceId)!;
  const random = seededRandom(sourceId);
  let now = 1_000_000;
  const room = openRoom({ id: 'room', rules, tier: published.tiers[0]!, random }, now);
  const weapons = [undefined, ...(published.presentation.paidBulletTypes ?? [])];
  const purses: Purse[] = [];

  // `end` is fixed when the loop starts: 3 minutes are 180,000 ms, or 4,500 steps of 40 ms.
  for (const end = now + minutes * 60_000; now < end; now += STEP_MS) {
    stepRoom(room, now);
    if (hasFreeSeat(room)) {
      const purse = openPurse(START);
      const player = { userId: `user_${purses.length}`, displayId: '100001', nickname: 'bot' };
      // `push` returns the new length, so `user_0` plays in `session_1`. Every newcomer has a
      // session and a purse of his own, which lets his shown balance start at START.
      takeSeat(room, player, `session_${purses.push(purse)}`, purse);
    }
    for (const seat of seated(room)) {
      if (now >= seat.readyAt) shoot(room, seat, loadedWeapon(room, seat) ?? oneOf(random, weapons), now);
      // At 25 steps a second this makes a stay of 80 seconds on average, so seats change hands
      // during a run.
      if (random() < 0.0005) leaveSeat(room, seat, now);
    }
    watch(room, room.seats[0]!);
  }
  // Leaving settles the shots still in flight; without it their stakes would stay held in the
  // purses.
  for (const seat of seated(room)) leaveSeat(room, seat, now);
  return purses;
}

function shoot(room: Room, seat: Seat, weapon: number | undefined, now: number): void {
  const { random } = room;
  const target = random() < 0.3 ? oneOf(random, [...room.fish.values()]) : undefined;
  const order: FireOrder = {
    seq: seat.lastSeq + between(random, 1, 3),
    power: oneOf(random, room.bets),
    aim: { x: random() * 1280, y: random() * 720 },
    mode: target ? 'lock' : 'normal',
    weapon,
    targetFishId: target?.id,
    targetGeneration: target?.generation,
  };
  try {
    fire(room, seat, order, now);
  } catch (error) {
    // A locked fish out of reach, a tide, an empty magazine: refusals must cost nothing.
    if (!(error instanceof DomainError)) throw error;
  }
}

test.each([7001, 7003, 7004, 38003])('what players of %i are shown adds up to the books', (sourceId) => {
  const shown = new Map<string, number>();
  const wrong: unknown[] = [];
  let seen = 0;
  const purses = play(sourceId, 3, (room) => {
    for (const event of room.events) {
      // Events stay listed over several steps, so those already counted are skipped.
      if (event.eventSeq <= seen) continue;
      seen = event.eventSeq;
      const { sessionId = '', kind, costUnits = 0, reward = 0, refundCost = 0, balanceUnits } = event;
      if (balanceUnits === undefined) continue;
      const before = shown.get(sessionId) ?? START;
      // The stake goes off at launch, and a miss brings it back: 100 off, then 100 in
      // `refundCost`, leaves the balance where it was. A hit adds only its reward, as its stake is
      // already off.
      const after = before - Number(kind === 'launch' ? costUnits : 0) + Number(reward) + Number(refundCost);
      shown.set(sessionId, after);
      if (after !== Number(balanceUnits)) wrong.push(event);
    }
  });
  expect(wrong).toEqual([]);
  for (const { start, balance, held, spent, won } of purses) {
    expect(held).toBe(0);
    expect(balance).toBe(start - spent + won);
  }
  const total = (key: 'spent' | 'won') => purses.reduce((sum, purse) => sum + purse[key], 0);
  // Makes sure that enough was staked for the ratio below to mean something.
  expect(total('spent')).toBeGreaterThan(4000 * 1000);
  // Precision 0 lets the two differ by just under 0.5, which leaves room for luck in so short a
  // run.
  expect(total('won') / total('spent')).toBeCloseTo(games.get(sourceId)!.rules.returnShare, 0);
});

test('fish keep their way, and every state is newer than the last', () => {
  let last: AuthorityRoomState | undefined;
  play(7001, 1, (room, seat) => {
    const state = stateFor(room, seat, 0);
    if (last) expect([state.tick > last.tick, state.at >= last.at]).toEqual([true, true]);
    for (const { id, position, expiresAt } of state.fish) {
      const before = last?.fish.find((fish) => fish.id === id)?.position;
      // A fish that the last state didn't list counts as unmoved. The limit of 40 units in a 40 ms
      // step is 1,000 units a second.
      const jump = before ? Math.hypot(position!.x - before.x, position!.y - before.y) : 0;
      if (jump > 40 || expiresAt <= state.at) throw new Error(`${id} jumped by ${jump}`);
    }
    last = state;
  });
});
