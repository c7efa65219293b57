/*
 * Feeds `RoomNews` with made-up room states and compares what `take` hands on. The tests cover a
 * player who isn't looking, a silence between two states, and a return under an old session name.
 * The states hold just the fields that the tests need, hence the casts.
 */
import { expect, test } from 'vitest';
import type { AuthorityRoomEvent, AuthorityRoomState } from '../../../src/records/authority';
import { RoomNews } from './RoomNews';

const scope = { roomId: 'room_1', epoch: 1, sessionId: 'own' };
const launch = (eventSeq: number, sessionId: string) => ({ eventSeq, kind: 'launch', sessionId, at: 0 });

test('who doesn’t look is told of what is his alone, and is shown the room when he is back', () => {
  let isHidden = false;
  const news = new RoomNews(() => isHidden);
  // Gives a pair for each state handed on: the numbers of its events and how many projectiles it
  // shows.
  const told = (flying: readonly string[], ...events: AuthorityRoomEvent[]) => {
    const projectiles = flying.map((sessionId) => ({ sessionId, shotSeq: 1 }));
    const state = { ...scope, at: 0, events, projectiles, features: [] } as unknown as AuthorityRoomState;
    return news
      .take(state, scope)
      .map((each) => [each.events.map(({ eventSeq }) => eventSeq), each.projectiles.length]);
  };
  const both = ['own', 'other'];
  expect(told(both, launch(1, 'other'))).toEqual([[[1], 2]]);
  isHidden = true;
  const unseen = [launch(2, 'other'), launch(3, 'own'), { eventSeq: 4, kind: 'vosk-wave', at: 0, fish: [] }];
  // Launch 2 is another's and is left out. Launch 3 is his own and wave 4 names no session, so
  // both are told, with one of the two projectiles.
  expect(told(both, ...unseen)).toEqual([[[3, 4], 1]]);
  const game = { ...scope, at: 0, events: [], projectiles: [], features: [], sourceSpecials: [{ sessionId: 'own' }] };
  // A special of his own is enough for the state to be handed on, even without events.
  expect(news.take(game as unknown as AuthorityRoomState, scope)).toHaveLength(1);
  expect(told(['other'], launch(5, 'other'))).toEqual([]);
  isHidden = false;
  // The authority repeats its events until they are acknowledged.
  expect(told(both, ...unseen, launch(6, 'other'))).toEqual([
    [[], 0],
    [[3, 4], 2],
  ]);
  // Launch 6 was not told in the state before, yet it counts as known: only 7 is new.
  expect(told(both, launch(6, 'other'), launch(7, 'other'))).toEqual([[[7], 2]]);
});

/** Where each seat counts its own events, the other's are that far ahead. */
const OTHER = 900;

// `before` comes at 0, `after` at 5000 and `later` at 5100. With 1 before, 7 and 8 after the
// silence leave a gap, so neither is told; then 8 is known and only 9 is new. Without numbers, the
// events count as complete only if they reach back to one already known: 1, 2, 3 do after 1, but
// 2, 3 don't.
test.each([
  { what: 'all that has happened', before: [1, 2], after: [2, 3, 4], later: [4, 5], told: [2, 3, 4, 4, 5] },
  { what: 'all of each seat', before: [OTHER, 1], after: [2, OTHER + 1], later: [3], told: [2, OTHER + 1, 3] },
  { what: 'only what is still to come when more is lost', before: [1], after: [7, 8], later: [8, 9], told: [9] },
  { what: 'only that of each seat', before: [1, OTHER], after: [7, OTHER + 7], later: [OTHER + 7, 8, 7], told: [8] },
  {
    what: 'all that reaches back',
    isNumbered: false,
    before: [1],
    after: [1, 2, 3],
    later: [3, 4],
    told: [1, 2, 3, 3, 4],
  },
  { what: 'the same when nobody can tell', isNumbered: false, before: [1], after: [2, 3], later: [3, 4], told: [4] },
])('after a silence he is told $what', ({ isNumbered = true, before, after, later, told }) => {
  const news = new RoomNews(() => false);
  const tell = (at: number, shots: readonly number[]) => {
    const events = shots.map((shotSeq) => {
      // `shotSeq` carries the same number in every case, so the results can be compared even where
      // `eventSeq` is taken away.
      const { eventSeq, ...event } = launch(shotSeq, shotSeq < OTHER ? 'own' : 'other');
      return { ...event, shotSeq, ...(isNumbered && { eventSeq }) };
    });
    const state = { ...scope, at, events, projectiles: [], features: [] } as unknown as AuthorityRoomState;
    return news.take(state, scope).flatMap((each) => each.events.map(({ shotSeq }) => shotSeq));
  };
  tell(0, before);
  // What the first state tells is not part of `told`.
  expect([...tell(5000, after), ...tell(5100, later)]).toEqual(told);
});

test('who comes back under the name of his old session is told of all, though the numbers begin anew', () => {
  const news = new RoomNews(() => false);
  const visit = (at: number, eventSeq: number) => {
    const state = { ...scope, at, events: [launch(eventSeq, 'own')], projectiles: [], features: [] };
    // The copy makes a new scope object with equal values on each visit. Number 3 is told although
    // 9 came before it.
    return news.take(state as unknown as AuthorityRoomState, { ...scope })[0]!.events;
  };
  expect([visit(0, 9), visit(5000, 3)]).toMatchObject([[{ eventSeq: 9 }], [{ eventSeq: 3 }]]);
});

test('after a silence, games may have begun unheard until anything new is told', () => {
  const news = new RoomNews(() => false);
  const tell = (at: number, ...numbers: readonly number[]) => {
    const events = numbers.map((eventSeq) => launch(eventSeq, 'other'));
    const state = { ...scope, at, events, projectiles: [], features: [] } as unknown as AuthorityRoomState;
    const [told] = news.take(state, scope);
    return [told!.isUnheard ?? false, told!.events.length];
  };
  // The silence sets the mark at 5000. It still holds for the state that brings 7, the first new
  // event, and is gone with the one after.
  expect([tell(0, 1), tell(5000), tell(5100, 7), tell(5200, 9)]).toEqual([
    [false, 1],
    [true, 0],
    [true, 1],
    [false, 1],
  ]);
});
