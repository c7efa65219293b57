/*
 * Plays rooms from entry to departure with a faked gateway and family, then tries the finger and
 * the timed pictures by themselves. `enter` returns the room together with two lists, what the
 * player was told and what the family saw, and the tests send packets and compare these. Time is
 * moved by hand: `frames.run` is given the moment of a frame, and the fake timers let promises
 * settle.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { frames, SceneNode } from '../../../engine/index';
import { bubble } from '../../../engine/node/events';
import type { RoomPacket } from '../../src/records/room-packet';
import { newPress } from '../../src/hand/hand';
import { Finger } from './Finger';
import type { NativeRoomOptions } from './native-room';
import { Room } from './Room';
import { TimedPictures } from './TimedPictures';

const SEAT = { roomId: 'room_1', sessionId: 'session_1', epoch: 1 };

beforeEach(() => void vi.useFakeTimers({ now: 1_000_000 }));
afterEach(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

/** A family that knows one packet, "news", and is asked for nothing. */
async function enter() {
  // Status words and closings go into one list, so that their order is checked too.
  const told: string[] = [];
  const gateway = { scope: undefined as typeof SEAT | undefined, request: vi.fn(async () => ({})) };
  const root = new SceneNode('root');
  const options = {
    root,
    gateway,
    room: { keel: { sourceId: 14003 } },
    status: (words: string) => void told.push(words),
    closed: (reason: string) => void told.push(`closed ${reason}`),
  };
  const seen: unknown[] = [];
  const room = new Room(options as unknown as NativeRoomOptions, (shared) => ({
    frameLabel: 'test.frame',
    occupiedCode: 'TAKEN',
    keepsEarly: 1,
    texts: { SERVER_DRAINING: 'soon' },
    async admit() {
      // Comes before `bind`, which refuses a seat that isn't the gateway's. Of the two packets
      // sent while there is no seat, `keepsEarly: 1` keeps the first and drops the second.
      gateway.scope = SEAT;
      shared.receive(news('early'));
      shared.receive(news('too early'));
      shared.bind(SEAT);
    },
    follow({ body }) {
      if (body === 'broken') throw new Error('BROKEN_NEWS');
      seen.push(body);
    },
    frame: (_, isAwake) => void seen.push(isAwake),
    stop: () => void seen.push('stop'),
    // Fails on purpose: the room has to take its layer away all the same.
    dispose() {
      throw new Error('a family that fails to the end');
    },
  }));
  await room.enter();
  const clock = (at: number, paused: boolean) =>
    room.receive({ event: 'source.clock', body: { at, paused }, scope: SEAT });
  // Empties the list, so each check sees only what has come since the last one.
  const since = () => seen.splice(0);
  return { room, root, gateway, told, since, clock };
}

const news = (body: unknown, scope: object = SEAT) => ({ event: 'news', body, scope }) as RoomPacket;

test('packets are followed in one order, and a fault of theirs is the player’s to read, not the line’s', async () => {
  const { room, told, since, clock } = await enter();
  expect(since()).toEqual(['early']);
  // Another epoch of the same room is dropped, and so is the reply below that names another
  // session.
  room.receive(news('other', { ...SEAT, epoch: 2 }));
  room.receive(news('mine'));
  room.receiveReply('news', { scope: { ...SEAT, sessionId: 'session_2' } });
  const reply = { scope: SEAT, messages: [] };
  room.receiveReply('news', reply);
  expect(since()).toEqual(['mine', reply]);
  room.receive(news('broken'));
  room.receive(news('broken'));
  // Both broken packets stop the fire, but the second has the code that is already shown and isn't
  // told again.
  expect([since(), told]).toEqual([['stop', 'stop'], ['BROKEN_NEWS']]);
  // An answer that succeeds clears the fault from the player's screen.
  await room.link.request('room.equip', { cannonId: '1' });
  expect(told).toEqual(['BROKEN_NEWS', '']);

  // A pause stops the fire at once, and the next frame tells the family that it isn't awake.
  clock(2000, true);
  frames.run(1);
  // An older state knows nothing of the pause.
  clock(1000, false);
  expect([since(), room.link.canRequest]).toEqual([['stop', false], false]);
  clock(2000, false);
  expect(room.link.canRequest).toBe(true);
  // Without a message of its own, maintenance takes the family's words for SERVER_DRAINING.
  room.receive({ event: 'maintenance', body: {} } as RoomPacket);
  expect([told.at(-1), room.link.canRequest]).toEqual(['soon', false]);
  // What is answered meanwhile doesn't end it.
  await room.link.request('room.equip', { cannonId: '1' });
  expect(told.at(-1)).toBe('soon');
  // Only a pause by the clock marks the notice as held. When the clock goes on after that, the
  // words vanish at once instead of staying for a while.
  clock(3000, true);
  clock(4000, false);
  expect([told.at(-1), room.link.canRequest]).toEqual(['', true]);
});

test('maintenance that is announced for later can be read while the room plays on', async () => {
  const { room, told, clock } = await enter();
  room.receive({ event: 'maintenance', body: { message: '22点维护' } } as RoomPacket);
  // The clock was never paused, so the notice becomes a mention. That has no code, and the answer
  // below finds no fault to clear.
  clock(1000, false);
  await room.link.request('room.equip', { cannonId: '1' });
  expect([told.at(-1), room.link.canRequest]).toEqual(['22点维护', true]);
  // Six seconds lie between the two frames, more than the 5000 ms a mention lasts.
  for (const second of [0, 6]) frames.run(2_000_000 + 1000 * second);
  expect(told.at(-1)).toBe('');
});

// After a timeout the player is still in, so the second try asks again and fails again. The other
// two codes mean that he is out already: the second try only repeats `closed`.
test.each([
  ['REQUEST_TIMEOUT', 'playing', ['正在结算…', 'REQUEST_TIMEOUT', '正在结算…', 'REQUEST_TIMEOUT']],
  ['STALE_ROUTE', 'departed', ['正在结算…', 'closed ', 'closed ']],
  ['AUTH_REQUIRED', 'departed', ['正在结算…', 'closed ', 'closed ']],
])('a leave that is refused as %s leaves the player %s', async (code, phase, words) => {
  const { room, gateway, told } = await enter();
  gateway.request.mockRejectedValue(new Error(code));
  // Whom the app couldn't let out, or who was refused, presses again.
  for (let times = 0; times < 2; times++) {
    room.exit();
    // No time passes, but the promises inside `leave` get to run.
    await vi.advanceTimersByTimeAsync(0);
  }
  expect([room.link.phase, room.link.canLeave, told]).toEqual([phase, true, words]);
});

test('a player who is led out and hears no more of it is let out, and the room goes even if its family fails', async () => {
  const reported = vi.fn();
  vi.stubGlobal('reportError', reported);
  const { room, root, told } = await enter();
  room.receive({ event: 'room.departing', body: { ...SEAT, reason: 'idle' }, scope: SEAT });
  // A frame each second up to 16 s, past the 15,000 ms after which a departure is closed without
  // further word.
  for (let second = 0; second <= 16; second++) frames.run(2_000_000 + 1000 * second);
  expect(told).toEqual(['正在结算…', 'closed ']);
  room.dispose();
  // The family's failure is reported once, and the root is empty nevertheless.
  expect([root.children.length, reported.mock.calls.length]).toEqual([0, 1]);
});

test('a player who is put out learns why, one who has asked to go needs no word', async () => {
  const left = { event: 'room.left', body: { ...SEAT, reason: 'manual' }, scope: SEAT } as RoomPacket;
  const [moved, gone, closed] = [await enter(), await enter(), await enter()];
  closed.room.receive({ event: 'maintenance', body: { message: '正在维护' } } as RoomPacket);
  // The paused clock makes the notice held. With the reason "manual" its words are then given as
  // the reason for the closing.
  closed.clock(1000, true);
  closed.room.receive(left);
  expect(closed.told.at(-1)).toBe('closed 正在维护');
  moved.room.receive(left);
  // This request would never be answered. The packet arrives while the leave is still under way,
  // and `closed` is told just once.
  gone.gateway.request.mockReturnValue(new Promise(() => {}));
  gone.room.exit();
  gone.room.receive(left);
  expect([moved.told, gone.told]).toEqual([['closed manual'], ['正在结算…', 'closed ']]);
});

test('only the first finger steers and fires', () => {
  const surface = new SceneNode('pond');
  const told: string[] = [];
  // A call without a point, or a `stop` with false, is noted with "!". The new length is above
  // zero, so `begin` returns true and the finger counts.
  const tell = (what: string) => (point?: unknown) => told.push(point ? what : `${what}!`) > 0;
  const pointOf = ({ x }: { x: number }) => (x < 100 ? { x, y: 0 } : undefined);
  const use = { pointOf, begin: tell('begin'), move: tell('move'), stop: tell('stop'), suspend: tell('suspend') };
  const press = newPress();
  new Finger(surface, use, press);
  const touch = (type: 'down' | 'move' | 'up', pointerId: number, x = 0) => bubble(surface, type, { pointerId, x });
  touch('down', 1);
  touch('down', 2);
  touch('move', 2);
  touch('up', 2);
  expect([told, press.finger]).toEqual([['begin'], 1]);
  touch('move', 1, 50);
  // At 200 the finger is off the surface, which ends the press like a release. The real release
  // after it adds no second `stop`.
  touch('move', 1, 200);
  touch('up', 1);
  expect([told, press.finger]).toEqual([['begin', 'move', 'stop'], undefined]);
});

test('whatever stops fire ends the press as well: only a new one fires again', async () => {
  const { room } = await enter();
  const pond = new SceneNode('pond');
  const told: string[] = [];
  const tell = (what: string) => () => told.push(what) > 0;
  const use = { pointOf: () => ({ x: 0, y: 0 }), begin: tell('begin'), move: tell('move'), stop: tell('stop') };
  room.followFinger(pond, use);
  const touch = (type: 'down' | 'move' | 'up') => bubble(pond, type, { pointerId: 1 });
  touch('down');
  // Frees the hand without calling the finger's own `stop`, so the move and the release that
  // follow reach nothing.
  room.stop();
  touch('move');
  touch('up');
  touch('down');
  expect(told).toEqual(['begin', 'begin']);
});

test('a picture that can’t be drawn ends, and the others go on; one may begin later', () => {
  vi.stubGlobal('reportError', vi.fn());
  const pictures = new TimedPictures(() => 0);
  const ended = vi.fn();
  const broken = () => {
    throw new Error('no art');
  };
  const [bad, good] = [new SceneNode(), new SceneNode()];
  pictures.add({ node: bad, born: 0, until: 1000, update: broken, ended });
  pictures.add({ node: good, born: 50, until: 100, update: () => {} });
  const state = () => [bad.destroyed, good.visible, good.destroyed];
  // The broken picture is destroyed at its first drawing. The good one is born at 50 and stays
  // hidden at 10.
  pictures.tick(10);
  expect(state()).toEqual([true, false, false]);
  pictures.tick(60);
  expect(state()).toEqual([true, true, false]);
  // A picture is gone at `until` itself, not only after it.
  pictures.tick(100);
  expect([state()[2], ended.mock.calls.length]).toEqual([true, 1]);
});
