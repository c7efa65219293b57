/*
 * Checks that readState gives a place being closed away to whoever has replaced it, and otherwise
 * leaves it in the room. A fake room gets the old rows put before its own two players, and the
 * state is read for the room's own session.
 */
import { expect, test } from 'vitest';
import { fakePlayer, FakeRoom } from '../testing/FakeRoom';
import { readState } from './read-state';

const closing = (sessionId: string, userId: string, seat: number) =>
  fakePlayer(seat, { sessionId, userId, closing: true });

test.each([
  { why: 'he is back in another seat', old: [closing('old', 'user_0', 2)], left: [] },
  { why: 'another player has his seat', old: [closing('old', 'user_9', 1)], left: [] },
  {
    why: 'he has lost his line twice',
    old: [closing('old', 'user_9', 2), closing('older', 'user_9', 3)],
    left: ['old'],
  },
  { why: 'he has gone for good', old: [closing('old', 'user_9', 2)], left: ['old'] },
])('a place that is being closed, when $why', ({ old, left }) => {
  const room = new FakeRoom();
  room.players.unshift(...old);
  room.features = old.map(({ sessionId }) => ({ type: 'beam', grantId: sessionId, sessionId }));
  // The event outlives its player: if the place is dropped, only the seat is deleted from it, so
  // seat 2 remains in the two cases that keep "old".
  room.happen('impact', { sessionId: 'old', seat: old[0]!.seat });
  const { players, features, events } = readState({ ...room.next() }, room.scope.sessionId);
  expect(players.map(({ sessionId }) => sessionId)).toEqual([...left, 'session_0', 'session_1']);
  expect(features.map(({ sessionId }) => sessionId)).toEqual(left);
  // Its win is nobody else's.
  expect(events.map(({ seat }) => seat)).toEqual([left.length > 0 ? 2 : undefined]);
});

test('who sits at the table with another device, too, keeps his place until he is put out', () => {
  const room = new FakeRoom();
  Object.assign(room.players[0]!, { closing: true });
  room.players.push(fakePlayer(2, { sessionId: 'tablet', userId: room.players[0]!.userId }));
  // Not every authority says whose state it is.
  const { mySessionId, ...state } = room.next();
  // The reader ranks first even while closing, so his tablet with the same userId is the one left
  // out.
  expect(readState(state, mySessionId).players).toEqual(room.players.slice(0, 2));
});
