import { expect, test } from 'vitest';
import type { AuthorityRoomEvent, AuthorityRoomState } from '../../../src/records/authority';
import { RoomNews } from './RoomNews';

const scope = { roomId: 'room_1', epoch: 1, sessionId: 'own' };
const launch = (eventSeq: number, sessionId: string) => ({ eventSeq, kind: 'launch', sessionId, at: 0 });

test('who doesn’t look is told of what is his alone, and is shown the room when he is back', () => {
  let isHidden = false;
  const news = new RoomNews(() => isHidden);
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
  expect(told(both, ...unseen)).toEqual([[[3, 4], 1]]);
  const game = { ...scope, at: 0, events: [], projectiles: [], features: [], sourceSpecials: [{ sessionId: 'own' }] };
  expect(news.take(game as unknown as AuthorityRoomState, scope)).toHaveLength(1);
  expect(told(['other'], launch(5, 'other'))).toEqual([]);
  isHidden = false;
  // The authority repeats its events until they are acknowledged.
  expect(told(both, ...unseen, launch(6, 'other'))).toEqual([
    [[], 0],
    [[3, 4], 2],
  ]);
  expect(told(both, launch(6, 'other'), launch(7, 'other'))).toEqual([[[7], 2]]);
});

test('after a silence he is told of whatever is new, also where each seat numbers its own events', () => {
  const news = new RoomNews(() => false);
  const told = (at: number, ...events: AuthorityRoomEvent[]) => {
    const state = { ...scope, at, events, projectiles: [], features: [] } as unknown as AuthorityRoomState;
    return news.take(state, scope).flatMap((each) => each.events.map(({ eventSeq }) => eventSeq));
  };
  expect(told(0, launch(1, 'own'), launch(901, 'other'))).toEqual([1, 901]);
  expect(told(5000, launch(7, 'own'), launch(907, 'other'))).toEqual([]);
  expect(told(5100, launch(7, 'own'), launch(907, 'other'), launch(8, 'own'))).toEqual([8]);
});
