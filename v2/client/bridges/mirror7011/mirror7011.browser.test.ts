/*
 * Plays a room of game 7011 through its page bridge, with a test page on one side and a test
 * authority on the other. `inHall` prepares the client, and `atTable` goes on until the page is
 * ready and the entry has finished. Each test then speaks as the page and compares what the page
 * is told, what the authority was sent and which failures were reported. `calls` and `state` are
 * shared between the tests, so the battle is cleared after each.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { mirror7011WorldStamp } from '../../../src/mirror7011/world/stamp';
import { DomainError } from '../../../src/primitives';
import { calls, state } from '../../main';
import { HostedClient } from '../testing/HostedClient';

afterEach(() => {
  calls.clearBattle();
  vi.restoreAllMocks();
});

const UUID = '01234567-89ab-cdef-0123-456789abcdef';
/**
 * A fire intent as the page says it; `fields` replaces single values to make a bad or a special
 * shot.
 */
const shot = (serial: number, fields = {}) => ({
  type: 'mirror7011.intent.fire',
  operationId: `m7011:${UUID}:${serial}`,
  power: 5000,
  bulletType: 0,
  aimX: 10,
  aimY: 20,
  ...fields,
});
const result = (serial: number, outcome: object) => ({
  type: 'mirror7011.fire.result',
  operationId: `m7011:${UUID}:${serial}`,
  ...outcome,
});

async function inHall() {
  const world = { ...mirror7011WorldStamp() };
  const client = await HostedClient.open('fishing_12', {
    presentation: { family: 'm7011', amountScale: 10000, world },
  });
  // Seventeen shots lie behind the player, so his next one carries the number 18.
  client.room.players[0]!.lastSeq = 17;
  return client;
}

async function atTable() {
  const client = await inHall();
  const entry = calls.enterMirrorRoom(client.type);
  const page = await client.page();
  page.say({ type: 'mirror7011.room.connected' });
  // The page is told two things before it is ready. They are read off here, so that later reads
  // start with the answers to shots.
  await page.told(2);
  page.say({ type: 'mirror7011.room.ready' });
  await entry;
  return { client, page };
}

test('a room is entered, played and left on its own page', async () => {
  const client = await inHall();
  const { room, authority } = client;
  const entry = calls.enterMirrorRoom(client.type);
  const page = await client.page();
  page.say({ type: 'mirror7011.room.connected' });
  const [, init] = await page.told(2);
  const { powers } = client.type;
  expect(init).toMatchObject({ selfUserId: 'user_0', selfSeat: 0, betCredits: powers, walletCredit: 1_000_000 });
  // Session ids must not reach the page.
  expect(JSON.stringify(init)).not.toContain('session_');
  page.say(shot(1));
  // The screen is not yet 'battle', so the shot is turned down before it gets a number.
  expect(await page.told()).toEqual([result(1, { error: 'ROOM_NOT_READY' })]);
  page.say({ type: 'mirror7011.room.ready' });
  await entry;

  // The page repeats what it has had no answer to.
  page.say(shot(2));
  page.say(shot(2));
  const fired = result(2, { result: { seq: 18, shotIntervalMs: 200 } });
  expect(await page.told(2)).toEqual([fired, fired]);
  // Both messages are answered, yet their common operation id makes them one request to the
  // authority.
  expect(authority.sent.filter(({ method }) => method === 'fire')).toHaveLength(1);

  room.happen('launch', {
    seat: 1,
    sessionId: 'session_1',
    shotSeq: 3,
    power: 10_000,
    projectileId: 'shot_3',
    position: { x: 1, y: 2 },
    direction: { x: 0, y: 1 },
    speed: 500,
  });
  client.push();
  const [launch, snapshot] = await page.told(2);
  expect(launch).toMatchObject({ type: 'mirror7011.room.event', event: { kind: 'launch', projectile: { seat: 1 } } });
  expect(snapshot).toMatchObject({ players: [{ power: powers[0] }, { power: 10_000 }] });
  // At the scale of 10000, the 1_000_000 of the init reads as 100 coins.
  expect(state.semantic!.textContent).toBe('深渊轮盘 · 金币 100');

  // Whoever takes his seat has fired nothing yet.
  Object.assign(room.players[1]!, { sessionId: 'session_9', userId: 'user_9' });
  client.push();
  expect(await page.told()).toMatchObject([{ players: [{ power: powers[0] }, { power: powers[0] }] }]);

  page.say({ type: 'mirror7011.intent.leave' });
  await vi.waitFor(() => expect(state.screen).toBe('hall'));
  expect(authority.last('leave').body).toEqual(room.scope);
  // No failure was reported, not even for the early shot: its refusal went to the page alone.
  expect([document.getElementById('mirror7011-original-room'), client.fail.mock.calls]).toEqual([null, []]);
});

test('one shot is under way at a time', async () => {
  const { client, page } = await atTable();
  // The authority now keeps the shot waiting until the test replies by hand.
  client.authority.answers.fire = undefined;
  page.say(shot(1));
  page.say(shot(2));
  expect(await page.told()).toEqual([result(2, { error: 'FIRE_PENDING' })]);
  client.authority.reply(client.authority.last('fire'), { seq: 18 });
  expect(await page.told()).toMatchObject([result(1, { result: { seq: 18 } })]);
  expect(client.fail).not.toHaveBeenCalled();
});

// The columns after the name are the changed fields, the code that the rpc throws, the code that
// the page is told, and how many failures are reported. The first row has no rpc code, because the
// bet of 1 is refused before anything is sent. A lost target is kept quiet for bullet type 11,
// which locks on, but not for the plain type 0.
test.each([
  ['a bet that the room does not have', { power: 1 }, undefined, 'INVALID_FIRE', 0],
  ['a target that is gone', { bulletType: 11 }, 'MIRROR_TARGET_UNAVAILABLE', 'MIRROR_TARGET_UNAVAILABLE', 0],
  ['a normal shot at nothing', {}, 'MIRROR_TARGET_UNAVAILABLE', 'MIRROR_TARGET_UNAVAILABLE', 1],
  ['an empty purse', {}, 'INSUFFICIENT_COINS', 'INSUFFICIENT_COINS', 1],
])('%s is refused, and the next shot goes out', async (_, fields, code, error, told) => {
  const { client, page } = await atTable();
  if (code) client.rpc.mockRejectedValueOnce(new DomainError(code));
  page.say(shot(1, fields));
  expect(await page.told()).toEqual([result(1, { error })]);
  expect(client.fail.mock.calls.length).toBe(told);
  page.say(shot(2));
  // Still 18: the refused shot has left its number unused.
  expect(await page.told()).toMatchObject([result(2, { result: { seq: 18 } })]);
});

test('a shot without an answer ends the session, so that the authority settles the room', async () => {
  const { client, page } = await atTable();
  client.authority.answers.fire = undefined;
  page.say(shot(1));
  await vi.waitFor(() => client.authority.last('fire'));
  // Ten seconds on the authority's clock are enough for the request to time out.
  client.authority.pass(10_000);
  expect(await page.told()).toEqual([result(1, { error: 'REQUEST_TIMEOUT' })]);
  expect(client.authority.closes).toEqual(['REQUEST_TIMEOUT']);
});

test('a choice in a bonus game is answered, be it a refusal', async () => {
  const { page } = await atTable();
  const choice = { operationId: 'choice_1', specialId: 'reveal_1', expectedRevision: 0, choice: 2 };
  page.say({ type: 'mirror7011.intent.special', ...choice });
  const [answer] = await page.told();
  expect(answer).toMatchObject({ type: 'mirror7011.special.result', operationId: 'choice_1' });
  // The refusal comes back under the choice's own operation id, so the page can tell which choice
  // it belongs to.
  expect(answer).toHaveProperty('error');
});
