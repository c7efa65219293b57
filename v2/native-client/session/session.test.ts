/*
 * Runs the session against a scripted authority, a fake shell and a transport that answers from a
 * table. Tests change those answers between two calls and watch what the session returns, what it
 * asks for and when it reports a closed connection. They go from login and logout through the
 * connection of a room and its silence to the settlement of a lost room and the download of a
 * package. The session and its surroundings are made anew before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import type { HttpOptions } from '../../client/keel/platform';
import { catalogue } from '../../client/keel/testing/catalogue';
import { SCOPE, ScriptedAuthority, settled } from '../../client/keel/testing/ScriptedAuthority';
import { FakeShell } from '../testing/FakeShell';
import { CurrentV2 } from './CurrentV2';
import { nativeResourceBridge } from './game-cache';

const CACHE = 'demo.TidewynGameCache';
const ME = { userId: 'user_1', displayId: '100001', nickname: 'Ann', balanceUnits: '200000', version: 1 };

let shell: FakeShell;
let authority: ScriptedAuthority;
/**
 * Answers by path: an object is the body of a success, a string the code of a refusal.
 */
let replies: Record<string, object | string>;
/**
 * The paths in the order they were asked for, marked where a token went along.
 */
let asked: string[];
let session: CurrentV2;

beforeEach(() => {
  shell = new FakeShell();
  authority = new ScriptedAuthority();
  asked = [];
  replies = {
    '/api/catalog': catalogue('fishing_08', 'fishing_09'),
    '/api/v3/login': { token: 'secret', userId: 'user_1' },
    '/api/v3/me': ME,
    '/api/v3/logout': {},
    '/api/v3/register': {},
  };
  const transport = async (url: string, { headers }: HttpOptions) => {
    const path = url.replace('https://harbour.test', '');
    asked.push(path + (headers?.Authorization ? ' as player' : ''));
    const reply = replies[path];
    const refused = typeof reply === 'string';
    // A refusal also has status 200; `ok` and the error in the body tell it apart.
    return { ok: !refused, status: 200, json: async () => (refused ? { ok: false, error: reply } : reply) };
  };
  session = new CurrentV2(nativeResourceBridge(shell), transport, authority.platform.createSocket);
});
// Some tests fake the timers; without this the next test would inherit a clock that stands still.
afterEach(() => void vi.useRealTimers());

const open = () => {
  const closed = vi.fn();
  return session.open(() => {}, closed).then((gateway) => ({ gateway, closed }));
};
const GAME = { gameId: 'fishing_01', tierId: 'beginner', expectedContentVersion: 'a', expectedRevision: 1 };
/**
 * Connecting alone gives no scope. Only after this request does the session count as holding a
 * room.
 */
const enter = async () => {
  const opened = await open();
  await opened.gateway.connection.request('enter', GAME);
  return opened;
};

test('a login brings wallet and rooms, and a logout takes all of it away', async () => {
  const { wallet, rooms } = await session.login(' ann ', 'deep-blue-7');
  expect([wallet, rooms.length]).toEqual([ME, 6]);
  // Any refusal but AUTH_REQUIRED stops the logout before the player is forgotten, so his rooms
  // are still there and he can try again.
  replies['/api/v3/logout'] = 'INTERNAL_ERROR';
  await expect(session.logout()).rejects.toThrow('INTERNAL_ERROR');
  expect(session.rooms).toHaveLength(6);
  // The server has forgotten the player already.
  replies['/api/v3/logout'] = 'AUTH_REQUIRED';
  await session.logout();
  expect([session.rooms, session.api.wallet]).toEqual([[], undefined]);
  await expect(session.refreshHall()).rejects.toThrow('AUTH_REQUIRED');
});

test.each([
  {
    why: 'the server confirms no player',
    path: '/api/v3/login',
    reply: { token: 'secret' },
    code: 'LOGIN_UNCONFIRMED',
  },
  { why: 'the catalogue fails', path: '/api/catalog', reply: 'SERVER_DRAINING', code: 'SERVER_DRAINING' },
  { why: 'the wallet is none', path: '/api/v3/me', reply: { userId: 7 }, code: 'KEEL_WALLET_INVALID' },
])('when $why, the player stays logged out', async ({ path, reply, code }) => {
  replies[path] = reply;
  await expect(session.login('ann', 'deep-blue-7')).rejects.toThrow(code);
  await expect(session.refreshHall()).rejects.toThrow('AUTH_REQUIRED');
  // Registering is refused while a token is held, so its success shows that the failed login has
  // left none. The path below, without its mark, shows that none was sent.
  await session.register({});
  expect(asked.at(-1)).toBe('/api/v3/register');
});

test('a login that the server has ended leaves nothing of the player behind', async () => {
  await session.login('ann', 'deep-blue-7');
  session.onEnded = vi.fn();
  replies['/api/v3/me'] = 'AUTH_REQUIRED';
  await expect(session.refreshHall()).rejects.toThrow('AUTH_REQUIRED');
  expect(session.onEnded).toHaveBeenCalledOnce();
  // This would throw TIDEWYN_NATIVE_CONNECTION_ACTIVE if the token were still there.
  await session.register({});
});

test('while a room is connected the hall is closed, and leaving comes before disconnecting', async () => {
  await session.login('ann', 'deep-blue-7');
  const { gateway, closed } = await enter();
  // This code comes from the session's own check and not from the server, so it doesn't end the
  // login: the calls below still have their token.
  await expect(session.refreshHall()).rejects.toThrow('AUTH_REQUIRED');
  await expect(session.readCashback()).rejects.toThrow('CASHBACK_HALL_ONLY');
  await expect(session.prepareGame(7001)).rejects.toThrow('KEEL_SESSION_UNSETTLED');
  await expect(open()).rejects.toThrow('TIDEWYN_NATIVE_CONNECTION_ACTIVE');
  await expect(session.login('bob', 'x')).rejects.toThrow('TIDEWYN_NATIVE_CONNECTION_ACTIVE');

  // A refused leave makes `close` throw before it disconnects. The seat is still held, so the
  // connection stays ready and `closed` hears nothing.
  authority.answers.leave = 'SERVER_DRAINING';
  await expect(session.close()).rejects.toThrow('SERVER_DRAINING');
  expect([gateway.connection.ready, closed.mock.calls]).toEqual([true, []]);
  authority.answers.leave = { sessionId: 'session_1' };
  await session.close();
  expect(closed.mock.calls).toEqual([['CONNECTION_CLOSED']]);
  // Passes only once the closed connection has been dropped, which opens the hall again.
  await session.refreshHall();
});

// A closed socket is noticed at the next check, after one second; a silent one is given up only
// after fifteen.
test.each<[string, () => void, number]>([
  ['has closed', () => void (authority.socket.readyState = 3), 1000],
  ['says nothing any more', () => void (authority.answers = {}), 15_000],
])('a room whose socket %s is given up', async (_, spoil, afterMs) => {
  // Only the intervals are faked: the checks move by hand while promises go on as usual.
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await session.login('ann', 'deep-blue-7');
  const { closed } = await enter();
  vi.advanceTimersByTime(1000);
  spoil();
  await settled();
  // Stops one second short of the limit: 0 ms for the closed socket, 14,000 ms for the silent one.
  // The next second must bring the end.
  vi.advanceTimersByTime(afterMs - 1000);
  expect(closed).not.toHaveBeenCalled();
  vi.advanceTimersByTime(1000);
  expect(closed.mock.calls).toEqual([['CONNECTION_CLOSED']]);
  // The end of the connection must stop the interval of the checks too.
  expect(vi.getTimerCount()).toBe(0);
});

test('a player whose server falls silent hears of it, and hears when it speaks again', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
  await session.login('ann', 'deep-blue-7');
  const tellSilence = vi.fn();
  const { connection } = await session.open(
    () => {},
    () => {},
    tellSilence,
  );
  await connection.request('enter', GAME);
  authority.answers = {};
  const isSilentAfter = (ms: number) => {
    vi.advanceTimersByTime(ms);
    return tellSilence.mock.lastCall;
  };
  // The calls run in order, so the second one goes on from the first: two seconds without a word
  // are not yet silence, three are.
  expect([isSilentAfter(2000), isSilentAfter(1000)]).toEqual([[false], [true]]);
  authority.push({ event: 'room' });
  // A single message is enough to end the silence at the next check.
  expect(isSilentAfter(1000)).toEqual([false]);
});

test('who is out of his room finds out while he fires, whatever the refusals are called', async () => {
  vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval', 'performance'] });
  await session.login('ann', 'deep-blue-7');
  const { gateway, closed } = await enter();
  Object.assign(authority.answers, { fire: 'SEAT_UNKNOWN', snapshot: 'SEAT_UNKNOWN' });
  // One shot a second, twelve at most. The loop ends early once the gateway has given up its
  // scope.
  for (let second = 0; second < 12 && gateway.scope; second++) {
    await expect(gateway.fire({ betUnits: '1000', aimX: 1, aimY: 2 })).rejects.toThrow('SEAT_UNKNOWN');
    vi.advanceTimersByTime(1000);
    await settled();
  }
  // The gateway has left with the scope it held, and the connection itself stays open: `closed`
  // was never called.
  expect([gateway.scope, authority.last('leave').body, closed.mock.calls]).toEqual([undefined, SCOPE, []]);
});

/**
 * The hall looks 15 times at most: looks 1 to 14 still say awaited, the 15th says unclear.
 */
const AWAITED = Array(14).fill('awaited');

// Seventeen looks each. A settlement told at once ends the asking after one leave. A refusal
// counts as an answer, and two of them end it after two. SESSION_UNSETTLED doesn't count, so the
// asking goes on past the 15th look and the 17th still finds the settlement. Without a connection
// no leave is sent at all.
test.each([
  { what: 'is told', answer: { sessionId: 'session_1' }, results: [...Array(17).fill('settled')], asked: 1 },
  { what: 'is refused', answer: 'SEAT_UNKNOWN', results: ['awaited', ...Array(16).fill('unclear')], asked: 2 },
  {
    what: 'comes late',
    answer: 'SESSION_UNSETTLED',
    later: { sessionId: 'session_1' },
    results: [...AWAITED, 'unclear', 'unclear', 'settled'],
    asked: 17,
  },
  { what: 'can’t be asked for', answer: undefined, results: [...AWAITED, ...Array(3).fill('unclear')], asked: 0 },
])('while the settlement of a lost room $what, the hall knows how it stands', async (row) => {
  const { answer, later = answer, results, asked } = row;
  await session.login('ann', 'deep-blue-7');
  await enter();
  // The socket ends while the room still has its scope, and that scope is what the session keeps
  // as lost.
  authority.socket.onclose?.();
  const looks = [];
  while (looks.length < results.length) {
    authority.answers.leave = looks.length < 16 ? answer : later;
    // Not awaited yet: in the row without an answer, the look ends only through the socket error
    // raised on the next line.
    const look = session.settleLost();
    if (!answer) authority.socket.onerror?.();
    looks.push(await look);
  }
  expect(looks).toEqual(results);
  expect(authority.sent.filter(({ method }) => method === 'leave')).toHaveLength(asked);
});

test('a connection that the server refuses is none', async () => {
  await session.login('ann', 'deep-blue-7');
  authority.answers.auth = 'ACCOUNT_CONNECTED';
  await expect(open()).rejects.toThrow('ACCOUNT_CONNECTED');
  // The hall opens only without a connection, so this shows that the refused one was dropped.
  await session.refreshHall();
  expect(authority.closes).toEqual(['AUTH_FAILED']);
});

const VERSION = 'ab'.repeat(32);
/**
 * The directory carries both the id and the version; the row below that changes it to another
 * place is refused.
 */
const READY = { gameId: '7001', version: VERSION, directory: `/data/tidewyn-v2-games/7001/${VERSION}` };

test.each([
  { end: { state: 'ready', ...READY }, outcome: VERSION },
  { end: { state: 'ready', ...READY, directory: '/etc' }, outcome: 'TIDEWYN_NATIVE_ASSET_DIRECTORY_INVALID' },
  { end: { state: 'cancelled' }, outcome: 'TIDEWYN_NATIVE_DOWNLOAD_CANCELLED' },
  { end: { state: 'failed' }, outcome: 'TIDEWYN_NATIVE_DOWNLOAD_FAILED' },
  { end: { state: 'failed', message: '存储空间不足' }, outcome: '存储空间不足' },
])('a download is followed to its end: $outcome', async ({ end, outcome }) => {
  await session.login('ann', 'deep-blue-7');
  vi.useFakeTimers();
  // One status for each poll, 250 ms apart. The failure of game 7003 is passed over at 250,
  // progress is told at 500, and the end comes at 750.
  const states: object[] = [
    { gameId: '7003', state: 'failed' },
    { gameId: '7001', state: 'downloading', received: 5, total: 10 },
    { gameId: '7001', ...end },
  ];
  shell.classes[CACHE] = (method) => (method === 'status' ? JSON.stringify(states.shift()) : true);
  const progress = vi.fn();
  // Both outcomes become a string right away, so that a rejection during the advance of the clock
  // already has its handler.
  const ended = session.prepareGame(7001, progress).then(
    ({ version }) => version,
    ({ message }: Error) => message,
  );
  await vi.advanceTimersByTimeAsync(750);
  expect([await ended, progress.mock.calls]).toEqual([outcome, [[5, 10]]]);
});

test('a download has failed when the shell has no answer to how it stands', async () => {
  await session.login('ann', 'deep-blue-7');
  // The download starts, but every other method gives undefined, so the first poll ends it.
  shell.classes[CACHE] = (method) => method === 'prepare' || undefined;
  await expect(session.prepareGame(7001)).rejects.toThrow('TIDEWYN_NATIVE_DOWNLOAD_FAILED');
});

test('a shell that is busy with another download starts no second one', async () => {
  await session.login('ann', 'deep-blue-7');
  // The fake shell has no answer set for `prepare` here, and anything but true counts as busy.
  await expect(session.prepareGame(7001)).rejects.toThrow('TIDEWYN_NATIVE_DOWNLOAD_BUSY');
  // The catalogue was made with fishing_08 and fishing_09, so the room isn't found and no package
  // is asked for.
  await expect(session.prepareRoom('fishing_01', 'beginner')).rejects.toThrow('ROOM_CLOSED');
});
