/*
 * Plays whole rooms against a fake table: entering, news, leaving, being led out and a change of
 * players in a seat. PlayedRoom joins room, table and gateway, and collects in `told` what the
 * player is told. Most tests put packets into the room by hand or take over the gateway's request,
 * then look at the fish, at `told` or at the scene tree.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { RoomPacket } from '../../../src/records/room-packet';
import { enterRoom, PlayedRoom } from './testing/openRoom';

beforeEach(() => {
  // Time begins at a fixed moment and moves only when a test moves it.
  vi.useFakeTimers({ now: 1_000_000 });
  vi.spyOn(console, 'log').mockImplementation(() => {});
});
afterEach(() => vi.useRealTimers());

test('what comes while the player enters is shown afterwards, as much of it as the room keeps', async () => {
  const played = new PlayedRoom(14003);
  const { room, table, gateway } = played;
  room.receive({ event: 'maintenance', body: {} });
  expect(played.told).toEqual(['鱼场维护中']);
  const { request } = gateway;
  // Wraps the real request: the states arrive after the table has answered but before the room
  // gets that answer. Each of the hundred brings one more fish, and 96 are there in the end.
  gateway.request = async (...asked) => {
    const reply = await request(...asked);
    for (let state = 0; state < 100; state++) {
      played.addFish(1, 500, 500);
      for (const packet of table.receive()) room.receive(packet);
    }
    return reply;
  };
  await room.enter();
  expect(played.battle.shoal.actors.size).toBe(96);
});

/**
 * The three cases are functions because the table of test.each is built while the file loads,
 * before beforeEach has set the clock. Each room is made inside its own test.
 */
const unarmed = () => new PlayedRoom(38002, { weapons: new Map() });
const refused = () => {
  const played = new PlayedRoom(14003);
  played.refusals['room.enter'] = 'ROOM_CLOSED';
  return played;
};
/**
 * A scope on the gateway before entering means that the player is still in a room.
 */
const seated = () => {
  const played = new PlayedRoom(14003);
  played.gateway.scope = played.table.room.scope;
  return played;
};

test.each([
  ['from another room', seated, 'VOSK_NATIVE_ROOM_STATE'],
  ['a room whose tier has closed', refused, 'ROOM_CLOSED'],
  ['a room with a weapon that has no art', unarmed, 'VOSK_AUTHORITY_INIT_REQUIRED'],
])('nobody enters %s', async (_, make, code) => {
  const played = make();
  await expect(played.room.enter()).rejects.toThrow(code);
  expect(played.room.layer.visible).toBe(false);
});

test('a room that is closed while the player enters stays closed', async () => {
  const played = new PlayedRoom(14003);
  // Not awaited, so that dispose() falls between the request and its answer. The entering then
  // fails as stale, and a second try is refused because of the room's state.
  const entering = played.room.enter();
  played.room.dispose();
  await expect(entering).rejects.toThrow('STALE_ROUTE');
  await expect(played.room.enter()).rejects.toThrow('VOSK_NATIVE_ROOM_STATE');
});

test('only news of this room count, each once', async () => {
  const played = await enterRoom(14003);
  const { room, battle, table } = played;
  played.addFish(1, 500, 500);
  const [packet] = table.receive() as unknown as [RoomPacket<{ revision: number }>];
  // Copies the good packet with some fields of its body changed. The four before it fail by epoch,
  // game, a revision of 0 and a broken revision, and none may bring the fish in.
  const changed = (fields: object) => ({ ...packet, body: { ...packet.body, ...fields } });
  room.receive({ ...packet, scope: { ...packet.scope!, epoch: 2 } });
  room.receive(changed({ gameType: 38001 }));
  room.receive(changed({ revision: 0 }));
  room.receive(changed({ revision: 1.5 }));
  expect(battle.shoal.actors.size).toBe(0);
  room.receive(packet);
  // Has the revision just shown, so its empty list of fish must not count: the one fish stays.
  room.receive(changed({ fish: [] }));
  expect(battle.shoal.actors.size).toBe(1);
  // A broken one is told, and the room goes on.
  room.receive(changed({ revision: packet.body.revision + 1, members: undefined }));
  expect(played.told).toEqual(['VOSK_NATIVE_SCENE']);
});

test('the player leaves after his last shot is answered, and may try again if that isn’t', async () => {
  const played = await enterRoom(14003);
  const { room, battle, gateway } = played;
  const asked: { answer(reply: object): void; refuse(error: Error): void }[] = [];
  gateway.request = () => new Promise((answer, refuse) => asked.push({ answer, refuse }));
  // The touch fires a shot, which is asked[0]. While it is unanswered, exit() may ask for nothing,
  // hence the length of 1 below. asked[1] is the request to leave, and asked[2] the second try
  // after that was refused.
  played.touch('down', 900, 600);
  room.exit();
  await played.settle();
  expect(asked).toHaveLength(1);
  asked[0]!.answer({});
  await played.settle();
  asked[1]!.refuse(new Error('REQUEST_TIMEOUT'));
  await played.settle();
  expect(played.told).toEqual(['正在结算…', '连接已断开，请等待结算确认']);
  const leaving = room.leave();
  await played.settle();
  asked[2]!.answer({});
  await leaving;
  expect(played.told.at(-1)).toBe('closed ');
  expect(battle.link.canRequest).toBe(false);
});

test('the authority leads the player out once, for a reason that it knows', async () => {
  const played = await enterRoom(14003);
  const { scope } = played.table.room;
  const tell = (event: string, reason: string) => played.room.receive({ event, body: { ...scope, reason }, scope });
  // This reason isn't known to the room and leaves no line in `told`. The first 'idle' tells of
  // the settling, the second adds nothing, and only room.left closes.
  tell('room.departing', 'kicked');
  tell('room.departing', 'idle');
  tell('room.departing', 'idle');
  tell('room.left', 'idle');
  expect(played.told).toEqual(['正在结算…', 'closed idle']);
  played.room.dispose();
  played.room.dispose();
  expect(played.root.children).toHaveLength(0);
});

test('whoever takes a seat at once has a cannon of his own', async () => {
  const played = await enterRoom(14003);
  const { players } = played.table.room;
  const heading = () => [...played.root.walk()].findLast(({ name }) => name === 'barrel')!.rotation;
  // Turns the cannon to 45 degrees. When another player has the seat in the next state,
  // Seats.install destroys that cannon, and the new one starts at 0 as it does in the lower seats.
  played.battle.seats.turn(1, { x: 1, y: 1 });
  const before = heading();
  players[1] = { ...players[1]!, sessionId: 'session_2', userId: 'user_2', displayId: '102' };
  played.pass();
  expect([before, heading()]).toEqual([45, 0]);
});
