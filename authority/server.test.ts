/*
 * Runs the whole authority over real HTTP and WebSocket connections and checks what players are
 * told against what their accounts hold. Most tests share one server that keeps its accounts in
 * memory, and so each brings players of its own. Tests that need other options, pause all play or
 * stop the server start a separate one and close it themselves. States and events arrive unasked,
 * so tests wait with until for what they expect before they go on. Refusals are recognised by
 * their code.
 */
import { once } from 'node:events';
import { mkdtemp } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import path from 'node:path';
import { afterAll, beforeAll, describe, expect, test } from 'vitest';
import { WebSocket } from 'ws';
import { encodeFrame } from '../v2/keel-client/wire-v4';
import { SOURCES } from '../v2/src/primitives/sources';
import { startAuthority, type Authority } from './server';
import { act, registration, TestPlayer } from './testing/player';

let authority: Authority;
// No data file is given, so these accounts are gone when the server closes.
beforeAll(async () => {
  authority = await startAuthority({ port: 0 });
});
afterAll(() => authority.close());

/**
 * Amounts travel as decimal strings and are turned into numbers here for arithmetic.
 */
const balanceOf = async (player: TestPlayer) => Number((await player.act('me')).balanceUnits);

test.concurrent.each(Object.values(SOURCES))(
  'a player enters game %i, fires, and leaves with what the books say',
  async (id) => {
    const player = await TestPlayer.join(authority.url);
    const before = await balanceOf(player);
    const state = await player.enter(id);
    expect(state.mySessionId).toBe(player.scope!.sessionId);
    expect(state.fish.length).toBeGreaterThan(20);
    // Numbering may start at 3, because a shot only has to be numbered above the last one. The
    // reply already shows the stake as taken, before anything is hit.
    const shot = await player.fire(3, { betUnits: '1000' });
    expect(shot).toMatchObject({ seq: 3, costUnits: '1000', balanceUnits: String(before - 1000) });
    // The launch carries the same shotSeq and comes first, so it has to be skipped to find how the
    // shot ended.
    const hit = await player.until(() =>
      player.states.flatMap(({ events }) => events).find(({ kind, shotSeq }) => shotSeq === 3 && kind !== 'launch'),
    );
    const settlement = await player.request('leave', { ...player.scope });
    // Net result of the shot. An impact with a reward of 5000 gives 5000 - 1000 = 4000, while for
    // a "remove" the stake isn't subtracted. The next line takes this as a lower bound only, so
    // anything else paid before leaving does no harm.
    const won = Number(hit.reward) - (hit.kind === 'remove' ? 0 : 1000);
    expect(Number(settlement.balanceUnits)).toBeGreaterThanOrEqual(before + won);
    expect(await balanceOf(player)).toBe(Number(settlement.balanceUnits));
    // A leave whose reply got lost is asked for again.
    expect(await player.request('leave', { ...player.scope })).toEqual(settlement);
    await player.close();
  },
);

test('two players in one room see each other and each other’s shots', async () => {
  const [anna, boris] = await Promise.all([TestPlayer.join(authority.url), TestPlayer.join(authority.url)]);
  // Entered one after the other, not together: the order of the players and seat 0 for the first
  // are checked below.
  await anna.enter(7003, 'advanced');
  const state = await boris.enter(7003, 'advanced');
  expect(state.players.map(({ userId }) => userId)).toEqual([anna.userId, boris.userId]);
  await anna.fire(1, { betUnits: '100000' });
  const launch = await boris.until(() =>
    boris.states.flatMap(({ events }) => events).find(({ kind }) => kind === 'launch'),
  );
  expect(launch).toMatchObject({ sessionId: anna.scope!.sessionId, seat: 0, power: 100000 });
  // The second player sends the first one's scope over his own connection. A scope is thus no pass
  // to another's seat.
  await expect(boris.request('fire', { ...anna.scope, seq: 1 })).rejects.toThrow('STALE_ROUTE');
  await anna.close();
  // A closed connection must also empty the seat for those who stay.
  await boris.until(() => boris.states.at(-1)!.players.length === 1);
  await boris.close();
});

test('a second login takes over the seat, and the first one is told', async () => {
  const old = await TestPlayer.join(authority.url, 'wanderer');
  await old.enter(7001);
  const sessionId = old.scope!.sessionId;
  const fresh = await TestPlayer.login(authority.url, 'wanderer');
  await fresh.enter(7001);
  const { userId } = fresh;
  // Both notices must be in before they are compared, and their order counts: "settling" comes
  // first, and only "settled" carries the settlement.
  await old.until(() => old.events.length === 2);
  expect(old.events).toEqual([
    { event: 'kicked', body: { userId, phase: 'settling' } },
    { event: 'kicked', body: { userId, phase: 'settled', settlement: { sessionId } } },
  ]);
  // The old connection can still ask and get a reply, but it no longer has a seat.
  await expect(old.fire(1)).rejects.toThrow('NOT_IN_ROOM');
  await Promise.all([old.close(), fresh.close()]);
});

test('a player whose login has ended can leave with his money, and is settled when he asks for more', async () => {
  const [leaving, playing] = await Promise.all(
    ['leaver', 'stayer'].map((name) => TestPlayer.join(authority.url, name)),
  );
  // Logging out ends the login while the socket stays open and the player stays seated. From here
  // the two differ only in what they ask next.
  for (const player of [leaving!, playing!]) {
    await player.enter(7001);
    await player.act('logout');
  }
  const { sessionId } = leaving!.scope!;
  expect(await leaving!.request('leave', { ...leaving!.scope })).toMatchObject({ sessionId });
  // The listener is set before the shot is sent. Attached after the refusal, it could miss a close
  // that came at once, and the test would hang.
  const closed = once(playing!.socket, 'close');
  await expect(playing!.fire(1)).rejects.toThrow('AUTH_REQUIRED');
  await closed;
  await leaving!.close();
});

test('whoever asks on and on and reads nothing is cut off', async () => {
  // The heartbeat time of ten minutes is far longer than the test, so that it is the pile of
  // unread replies that ends the connection. The limits apply to a whole server, hence one of its
  // own.
  const own = await startAuthority({ port: 0, patience: { strangerMs: 10_000, heartbeatMs: 600_000 } });
  // Compressed, the same answer again and again would take minutes to pile up.
  const plain = TestPlayer.join(own.url, 'deaf', { perMessageDeflate: false });
  const [witness, deaf] = await Promise.all([TestPlayer.join(own.url), plain]);
  await witness.enter(5004, 'advanced');
  await deaf.enter(5004, 'advanced');
  // Both must be seen in the same room first, or the later drop to one player would prove nothing.
  await witness.until(() => witness.states.at(-1)?.players.length === 2);
  // Stops reading at the client while the connection stays open, so replies have nowhere to go.
  deaf.socket.pause();
  // Up to 50 requests every 20 ms, or 2500 a second. Their replies are never awaited, and the
  // empty catch keeps the failures at the cut from counting as unhandled rejections.
  const ask = setInterval(() => {
    for (let i = 0; i < 50; i++) void deaf.request('snapshot', { ...deaf.scope }).catch(() => {});
  }, 20);
  await witness.until(() => witness.states.at(-1)!.players.length === 1);
  clearInterval(ask);
  // A paused socket doesn't read the other side's closing frame, so it is destroyed without
  // waiting for a handshake.
  deaf.socket.terminate();
  await own.close();
});

// Each row is a set of options for the client's socket. A serverMaxWindowBits of 10 asks the
// server to compress with a window of 1024 bytes.
test.each([
  { why: 'in pieces', line: {} },
  { why: 'from a client that remembers little', line: { perMessageDeflate: { serverMaxWindowBits: 10 } } },
  { why: 'uncompressed', line: { perMessageDeflate: false } },
])('messages are understood both ways: $why', async ({ line }) => {
  const player = await TestPlayer.join(authority.url, undefined, line);
  await player.enter(7001);
  const frame = encodeFrame({ v: 4, id: 'late', method: 'leave', body: { ...player.scope } });
  // Several states must have been understood before anything is sent by hand, which covers the way
  // from server to client.
  await player.until(() => player.states.length > 3);
  // With fin false the first 20 bytes are only a fragment, and the second send completes the
  // message. The server has to join both before it can decode the request.
  player.socket.send(frame.subarray(0, 20), { fin: false });
  player.socket.send(frame.subarray(20));
  // The frame went straight to the socket, so the test doesn't await its reply. The ledger event
  // shows instead that the leave was carried out.
  await player.until(() => player.events.find(({ event }) => event === 'ledger.applied'));
  await player.close();
});

test('a frame that comes twice is carried out once', async () => {
  const player = await TestPlayer.join(authority.url);
  const before = await balanceOf(player);
  await player.enter(7001);
  const body = { ...player.scope, seq: 1, betUnits: '10000', aimX: 0, aimY: 0 };
  const frame = { v: 4, id: 'twice', method: 'fire', body };
  // Both sends carry the same id and the same seq. Carried out anew, the second would be refused
  // as too old, so an equal reply means that the first answer was given again. The balance in it
  // is lower by one stake only.
  const first = await player.send(frame);
  expect(await player.send(frame)).toEqual(first);
  expect(first.balanceUnits).toBe(String(before - 10000));
  await player.close();
});

describe('what can’t be right', () => {
  // Each row changes as little as it can from a valid request. "constructor" is a name that plain
  // objects inherit, so a lookup that doesn't ask for own properties would find something under
  // it. The bet of 10001 is just one unit off an allowed one.
  test.each([
    { why: 'an unknown method', method: 'constructor', body: {}, code: 'METHOD_UNKNOWN' },
    { why: 'an unknown game', method: 'enter', body: { gameId: 7 }, code: 'ROOM_CLOSED' },
    { why: 'a bet that the room lacks', method: 'fire', body: { betUnits: '10001' }, code: 'BET_NOT_ALLOWED' },
    { why: 'a negative bet', method: 'fire', body: { betUnits: '-5' }, code: 'KEEL_PRESENTATION_AMOUNT_RANGE' },
    { why: 'an endless aim', method: 'fire', body: { aimX: Infinity }, code: 'AIM_INVALID' },
    { why: 'a number as target', method: 'fire', body: { targetFishId: 7 }, code: 'TARGET_INVALID' },
    {
      why: 'a fish that isn’t there',
      method: 'fire',
      body: { targetFishId: 'x' },
      code: 'PYM_LOCK_TARGET_UNAVAILABLE',
    },
    { why: 'a gap in the features', method: 'feature', body: { featureSeq: 2 }, code: 'FEATURE_SEQUENCE_GAP' },
  ])('$why is refused with $code', async ({ method, body, code }) => {
    const player = await TestPlayer.join(authority.url);
    await player.enter(7001);
    // The row's body is spread last and so overrides these valid defaults. The extra fields let
    // one set serve several methods.
    const fields = { seq: 1, betUnits: '10000', aimX: 0, aimY: 0, operationId: 'x', kind: 'x' };
    await expect(player.request(method, { ...player.scope, ...fields, ...body })).rejects.toThrow(code);
    await player.close();
  });

  // These fail before any request can be carried out, so the connection closes and the code comes
  // as the close reason rather than in a reply. The huge frame is one byte above 1 MiB. The 8 MiB
  // of zeros shrink to a few kilobytes when compressed, so the size on the wire says little about
  // them.
  test.each([
    { why: 'text', data: 'hello', code: 'BINARY_REQUIRED' },
    { why: 'noise', data: Buffer.from([0xc1, 1, 2]), code: 'WIRE_PROTOCOL_INVALID' },
    { why: 'a frame without a method', data: encodeFrame({ v: 4, id: 'x' }), code: 'WIRE_REQUEST_INVALID' },
    { why: 'a huge frame', data: new Uint8Array(1024 * 1024 + 1), code: 'WIRE_FRAME_TOO_LARGE' },
    { why: 'what unpacks without end', data: new Uint8Array(8 * 1024 * 1024), code: '' },
  ])('$why ends its own connection with $code', async ({ data, code }) => {
    const [bad, good] = await Promise.all([TestPlayer.join(authority.url), TestPlayer.join(authority.url)]);
    bad.socket.send(data);
    // The close event passes the numeric code and then the reason as a Buffer. The listener is
    // attached in the same turn as the send, so it can't come too late.
    const [, reason] = (await once(bad.socket, 'close')) as [number, Buffer];
    expect(reason.toString()).toBe(code);
    // A bystander on the same server must still be answered.
    expect(await good.request('ping')).toEqual({ pong: true });
    await good.close();
  });

  test('nothing is answered without a login, nor after logging out', async () => {
    const player = await TestPlayer.join(authority.url);
    await expect(act(authority.url, 'me')).rejects.toThrow('AUTH_REQUIRED');
    await player.act('logout');
    await expect(player.act('me')).rejects.toThrow('AUTH_REQUIRED');
    // The socket was opened with a valid login, yet the login is checked again for a request on
    // it.
    await expect(player.request('ping')).rejects.toThrow('AUTH_REQUIRED');
    await player.close();
  });
});

test('maintenance tells everybody and lets nobody fire', async () => {
  // Maintenance pauses all rooms of a server, which would disturb the tests that share one.
  const own = await startAuthority({ port: 0 });
  const player = await TestPlayer.join(own.url);
  await player.enter(7001);
  own.maintenance('维护中');
  await player.until(() => player.events.length > 0);
  expect(player.events).toEqual([{ event: 'maintenance', body: { message: '维护中' } }]);
  await expect(player.fire(1)).rejects.toThrow('SERVER_DRAINING');
  // Without a message the pause is lifted and no event is sent.
  own.maintenance();
  expect(await player.fire(2)).toMatchObject({ seq: 2 });
  await own.close();
});

test('a ticket opens one socket, for its own login and its own game', async () => {
  const own = await startAuthority({ port: 0, productSockets: true });
  const { url } = own;
  // Registers and logs in over HTTP only, without a socket, because a connected account gets no
  // ticket.
  const logIn = async (account: string) => {
    const { password, ...fields } = registration(account);
    await act(url, 'register', { ...fields, password });
    return act(url, 'login', { account, password });
  };
  const [anna, boris] = await Promise.all([logIn('anna'), logIn('boris')]);
  expect(anna.socketRouting).toEqual({ mode: 'product-workers-v1', ticketPath: '/api/ws-ticket' });
  const ask = (productId: string) => act(url, 'wsTicket', { productId }, String(anna.token));
  await expect(act(url, 'wsTicket', { productId: 'fishing_08' })).rejects.toThrow('AUTH_REQUIRED');
  // The order of these calls matters. Refusals come first, then a ticket is used, and the next
  // request for one is refused while its socket is open.
  await expect(ask('fishing_99')).rejects.toThrow('ROOM_CLOSED');

  const { path: used } = await ask('fishing_08');
  const player = await TestPlayer.connect(url, anna, used);
  // The ticket is bound to one product, so this socket can enter 7001 but not 7003. The refused
  // entry leaves the connection usable.
  await expect(player.enter(7003)).rejects.toThrow('PRODUCT_SOCKET_SCOPE');
  await player.enter(7001);
  await expect(ask('fishing_01')).rejects.toThrow('ACCOUNT_CONNECTED');
  // Closing frees the account for the next ticket. It also makes the reuse below fail because the
  // ticket is spent, not because the player is connected.
  await player.close();

  const late = new WebSocket(`${url.replace('http', 'ws')}${String(used)}`);
  const [, reason] = (await once(late, 'close')) as [number, Buffer];
  expect(reason.toString()).toBe('TICKET_INVALID');
  // A fresh, unused ticket of the first account, presented with the second one's login: being
  // unused isn't enough.
  const { path: stolen } = await ask('fishing_01');
  await expect(TestPlayer.connect(url, boris, stolen)).rejects.toThrow('AUTH_REQUIRED');
  await own.close();
});

test('a stop settles every seat, and a restart finds the money', async () => {
  // A new temporary folder for each run, so no books of an earlier run are found.
  const dataFile = path.join(await mkdtemp(path.join(tmpdir(), 'authority-')), 'books.json');
  const first = await startAuthority({ port: 0, dataFile });
  const player = await TestPlayer.join(first.url, 'saver');
  await player.enter(7003);
  for (let seq = 1; seq <= 5; seq++) {
    await player.fire(seq);
    // A busy process ends a pause early: it counts from before its last work.
    await new Promise((resolve) => setTimeout(resolve, 340));
  }
  // The player neither leaves nor disconnects before this, so it is the stop itself that must
  // settle his seat and write the result.
  await first.close();

  const second = await startAuthority({ port: 0, dataFile });
  // Logins live in memory only and a restart starts with none, so the old token can't be used
  // again.
  const { token } = await act(second.url, 'login', { account: 'saver', password: registration('').password });
  const { balanceUnits } = await act(second.url, 'me', {}, String(token));
  const { entries } = await act(second.url, 'ledger', {}, String(token));
  // Entries come newest first. With the welcome in second place, the five shots have been booked
  // as a single "play" entry.
  const [play, welcome] = entries as { afterUnits: string; beforeUnits: string; kind: string }[];
  expect([welcome!.kind, play!.kind]).toEqual(['welcome', 'play']);
  // The books must join up: play starts from what the welcome left, and the balance after the
  // restart is what play left.
  expect(play!.beforeUnits).toBe(welcome!.afterUnits);
  expect(balanceUnits).toBe(play!.afterUnits);
  await second.close();
});
