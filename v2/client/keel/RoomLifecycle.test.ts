/*
 * Checks that a room is tied to its latest entry attempt, and that repeated or foreign departure
 * events are not counted twice or by mistake.
 */
import { expect, test } from 'vitest';
import { RoomLifecycle } from './RoomLifecycle';

const scope = { roomId: 'r', sessionId: 's', epoch: 1 };
const manual = { ...scope, reason: 'manual' };

test('a room is bound only by the entry that is still current', () => {
  const life = new RoomLifecycle();
  // The second `begin` outdates the first, so a late reply to the older entry cannot bind its
  // room.
  const stale = life.begin();
  const generation = life.begin();
  expect(life.bind(scope, stale)).toBe(false);
  expect(life.receive('room.left', manual)).toBeUndefined();
  expect(life.bind(scope, generation)).toBe(true);
  expect(life.current(generation)).toBe(true);
});

test('each departure of the own room counts once and makes waiting steps stale', () => {
  const life = new RoomLifecycle();
  const generation = life.begin();
  life.bind(scope, generation);
  expect(life.receive('room.departing', { ...manual, reason: 'kicked' })).toBeUndefined();
  expect(life.receive('room.departing', { ...manual, sessionId: 'other' })).toBeUndefined();
  // The two phases count separately, each once: the repeats give undefined.
  const phases = ['room.departing', 'room.departing', 'room.left', 'room.left'].map((event) =>
    life.receive(event, manual),
  );
  expect(phases).toEqual(['departing', undefined, 'left', undefined]);
  expect(life.current(generation)).toBe(false);
});
