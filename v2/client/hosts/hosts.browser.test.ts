/*
 * Runs the four room hosts against a test page in a real browser frame. A table holds what differs
 * between them, so the shared tests go through start, refusal of secrets, disposal, address,
 * timeout and failure for each. The tests after these cover what a single family does: asking
 * again for a page that didn't load, the bounded queue, the exit page and the confirmed sockets.
 * The usual path is to make a host, get its page with TestPage.in, let the page speak with say and
 * read what it was sent with told.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { MirrorCorvoHost } from './MirrorCorvoHost';
import { MirrorMarlHost } from './MirrorMarlHost';
import type { Mirror7011RoomInit } from '../../src/mirror7011/room';
import { Mirror7011RoomHost } from './Mirror7011RoomHost';
import type { RoomPageHost } from './RoomPageHost';
import { voskInit } from './testing/vosk-game';
import { TestPage } from './testing/TestPage';
import { VoskHost } from './VoskHost';

type Hear = (message: unknown) => void;

/** The four rooms, with the words that their pages use. */
const ROOMS = [
  {
    name: 'first family',
    words: 'vosk.bridge',
    page: '/games/brann/index.html',
    closed: 'VOSK_HOST_CLOSED',
    secret: 'VOSK_SECRET_IN_BRIDGE',
    make: (hear: Hear, base = '/games/') => VoskHost.mount(document.body, voskInit(38001), hear, base),
  },
  {
    name: 'third family',
    words: 'mirrorCorvo',
    page: '/games/index.html',
    closed: 'MIRROR_CORVO_HOST_CLOSED',
    secret: 'MIRROR_CORVO_PRIVATE_FIELD',
    make: (hear: Hear, base = '/games/') => new MirrorCorvoHost(document.body, hear, base),
  },
  {
    name: 'fourth family',
    words: 'mirrorMarl',
    page: '/games/5001/index.html',
    closed: 'MIRROR_MARL_HOST_CLOSED',
    secret: 'MIRROR_MARL_SECRET_IN_BRIDGE',
    make: (hear: Hear, base = '/games/') => new MirrorMarlHost(document.body, { sourceId: 5001 }, hear, base),
  },
  {
    name: 'fifth family',
    words: 'mirror7011.room',
    page: '/games/room.html',
    closed: 'MIRROR7011_HOST_CLOSED',
    secret: 'MIRROR7011_SECRET_IN_BRIDGE',
    make: (hear: Hear, base = '/games/') =>
      new Mirror7011RoomHost(document.body, { roomId: 'room_1' } as Mirror7011RoomInit, hear, base),
  },
] as const;

beforeEach(() => TestPage.serve());
// The body is emptied because a later test expects to find no iframe in the whole document. Real
// timers come back because some tests replace them.
afterEach(() => {
  vi.useRealTimers();
  vi.restoreAllMocks();
  document.body.replaceChildren();
});

/**
 * Its type is not that of a state, so the first family's host keeps each one; the number shows
 * their order.
 */
const news = (number: number) => ({ type: 'vosk.authority.source', number });

test.each(ROOMS)(
  'the page of the $name starts, and hears what has happened before it',
  async ({ make, words, page }) => {
    const heard = vi.fn();
    const host = make(heard);
    expect(new URL(TestPage.asked[0]!).pathname).toBe(page);
    // The page has not connected yet, so both messages have to wait in the host.
    host.receive(news(1));
    host.receive(news(2));
    const game = await TestPage.in(host);
    game.say({ type: `${words}.connected` });
    // Four messages in a fixed order: connect, init, then the two that waited.
    const [connect, init, ...waiting] = await game.told(4);
    expect(connect).toMatchObject({ type: `${words}.connect` });
    expect(init).toMatchObject({ type: `${words}.init` });
    expect(waiting).toEqual([news(1), news(2)]);

    // Once connected, a message goes straight to the page.
    host.receive(news(3));
    expect(await game.told()).toEqual([news(3)]);
    game.say({ type: `${words}.ready` });
    expect(await host.ready).toEqual({ type: `${words}.ready` });
    expect(heard.mock.calls.map(([{ type }]) => type)).toEqual([`${words}.connected`, `${words}.ready`]);

    // Only the first family's page may ask for its init again.
    game.say({ type: `${words}.connected` });
    game.say({ type: 'last' });
    // Messages on a port arrive in order, so when this one is heard the repeated connection has
    // been dealt with as well.
    await vi.waitFor(() => expect(heard).toHaveBeenLastCalledWith({ type: 'last' }));
    const repeats = words === 'vosk.bridge' ? 1 : 0;
    // All have heard connected, ready and last, which makes three. The first family also passes
    // the second connected on, making four, and sends one more init; the others send nothing.
    expect([heard.mock.calls.length, (await game.told(0)).length]).toEqual([3 + repeats, repeats]);
  },
);

test.each(ROOMS)('nothing secret reaches the page of the $name, and nothing at all after its end', async (room) => {
  const host: RoomPageHost = room.make(() => {});
  const posted = vi.spyOn(MessagePort.prototype, 'postMessage');
  // The field lies inside a list and begins with a capital, so the check has to look at every
  // depth and ignore case.
  expect(() => host.receive({ type: 'news', list: [{ Password: 'x' }] })).toThrow(room.secret);
  host.dispose();
  // Disposing twice must be harmless: the single post counted below leaves no room for a second
  // farewell, nor for the refused message.
  host.dispose();
  expect(posted).toHaveBeenCalledOnce();
  expect(host.iframe.isConnected).toBe(false);
  expect(() => host.receive(news(1))).toThrow(room.closed);
  // A part that the four different disposal codes share.
  await expect(host.ready).rejects.toThrow('DISPOSED');
});

test.each(ROOMS)('the page of the $name lies on our own origin, without a query', ({ make }) => {
  // Another origin, then two bases that would push the rest of the address into the query or the
  // fragment.
  for (const base of ['https://other.example/', '/games/?a=', '/games/#']) {
    expect(() => make(() => {}, base)).toThrow('SAME_ORIGIN_REQUIRED');
  }
  // The refusal has to come before a frame is put into the document.
  expect(document.querySelector('iframe')).toBeNull();
});

test.each([
  [ROOMS[0], 90_000, 'VOSK_BOOT_TIMEOUT'],
  [ROOMS[1], 120_000, 'MIRROR_CORVO_BOOT_TIMEOUT'],
  [ROOMS[2], 120_000, 'MIRROR_MARL_BOOT_TIMEOUT'],
  [ROOMS[3], 120_000, 'MIRROR7011_ROOM_TIMEOUT'],
])('$0.name: a page that stays silent is given up', async ({ make }, limit, code) => {
  // Only these two are replaced, so promises and everything else in the browser run as usual.
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
  const heard = vi.fn();
  const host = make(heard);
  vi.advanceTimersByTime(limit - 1);
  // One millisecond before the limit the host is still open; otherwise this would throw.
  host.receive(news(1));
  vi.advanceTimersByTime(1);
  await expect(host.ready).rejects.toThrow(code);
  // Only the first family's room listens for it.
  expect(heard.mock.calls).toEqual(code.startsWith('VOSK') ? [[{ type: 'vosk.bridge.error', code }]] : []);
});

test.each([
  [ROOMS[0], undefined, 'VOSK_BOOT_FAILED'],
  [ROOMS[1], 'NO_SCENE', 'NO_SCENE'],
  [ROOMS[2], undefined, 'MIRROR_MARL_ERROR'],
  [ROOMS[3], undefined, 'MIRROR7011_ROOM_ERROR'],
])('$0.name: a page that fails says why', async ({ make, words }, code, told) => {
  const host = make(() => {});
  const game = await TestPage.in(host);
  // Without a code the spread adds nothing, and the host falls back on the failure code of its
  // dialect. The third family's page names its own, which wins.
  game.say({ type: `${words}.error`, ...(code && { code }) });
  await expect(host.ready).rejects.toThrow(told);
});

test('a page in whose place the browser shows an error is asked for again, and then starts', async () => {
  // Only the first address set on a frame is led astray. It is written as an attribute, since
  // setting src here would go through the replaced setter. The next attempt uses the real one.
  vi.spyOn(HTMLIFrameElement.prototype, 'src', 'set').mockImplementationOnce(function (this: HTMLIFrameElement) {
    this.setAttribute('src', 'http://localhost:59999/');
  });
  const host = ROOMS[0].make(() => {});
  // Until then the frame belongs to nobody.
  const game = await vi.waitFor(() => TestPage.in(host), { timeout: 10_000 });
  game.say({ type: 'vosk.bridge.connected' });
  expect(await game.told(2)).toMatchObject([{ type: 'vosk.bridge.connect' }, { type: 'vosk.bridge.init' }]);
});

test('a page that loads slowly finds the newest state, and a bounded backlog', () => {
  const host = ROOMS[0].make(() => {});
  const state = (number: number) => ({ type: 'vosk.authority.state', number });
  // 511 pieces of news and one state make 512, the most that may wait. The nine states take a
  // single place, as each replaces the one before it.
  for (let number = 0; number < 511; number += 1) host.receive(news(number));
  for (let number = 0; number < 9; number += 1) host.receive(state(number));
  // A full queue refuses news, which can't replace anything.
  expect(() => host.receive(news(0))).toThrow('VOSK_HOST_QUEUE_LIMIT');
  // Doesn't throw: the last state is taken out first, which leaves 511 and room for this one.
  host.receive(state(9));
});

test("the third family's page is given up when it lets a session id out; its exit page has no port", async () => {
  const heard = vi.fn();
  const host = new MirrorCorvoHost(document.body, heard, '/games/', 10000, [1000]);
  const game = await TestPage.in(host);
  game.say({ type: 'mirrorCorvo.request', SessionId: 'x' });
  await expect(host.ready).rejects.toThrow('MIRROR_CORVO_PRIVATE_FIELD');
  // Sent by the parent's own window and not by the frame, so it must not count as the game's exit.
  window.postMessage({ type: 'mirrorCorvo.exit' }, location.origin);
  expect(heard).not.toHaveBeenCalled();
  // The frame's own Function makes code that runs as the page's, so parent is this window and the
  // message comes from the frame.
  const { Function: InPage } = host.iframe.contentWindow as unknown as { Function: FunctionConstructor };
  InPage('parent.postMessage({ type: "mirrorCorvo.exit", more: 1 }, location.origin)')();
  // Only the type is passed on; the additional field is left out.
  await vi.waitFor(() => expect(heard.mock.calls).toEqual([[{ type: 'mirrorCorvo.exit' }]]));
  // On the game's way there the client is told already.
  InPage('location.assign("/games/exit.html")')();
  // Checked without waiting: the client must know as soon as the page sets out.
  expect(heard.mock.calls).toEqual([[{ type: 'mirrorCorvo.exit' }], [{ type: 'mirrorCorvo.exit' }]]);
  await new Promise((resolve) => setTimeout(resolve, 100));
  // The page's own property is still there, so the frame has not gone to the exit page.
  expect(host.iframe.contentWindow).toHaveProperty('game');
});

test("the fourth family's page has its connections confirmed, and its slips dropped", async () => {
  const heard = vi.fn();
  const host = new MirrorMarlHost(document.body, { sourceId: 5001 }, heard, '/games/');
  const game = await TestPage.in(host);
  // A message with a token is dropped without giving the page up: it is missing from what was
  // heard, and the page still becomes ready below.
  game.say({ type: 'mirrorMarl.request', jwt_token: 'x' });
  game.say({ type: 'mirrorMarl.socket.open', socketId: 3 });
  // The host answers by itself, under the same socket id.
  expect(await game.told(2)).toContainEqual({ type: 'mirrorMarl.socket.opened', socketId: 3 });
  expect(heard.mock.calls).toEqual([[{ type: 'mirrorMarl.socket.open', socketId: 3 }]]);
  game.say({ type: 'mirrorMarl.ready' });
  await host.ready;
  // This host refuses a source id that it doesn't serve.
  expect(() => new MirrorMarlHost(document.body, { sourceId: 5002 }, heard)).toThrow('MIRROR_MARL_SOURCE');
});
