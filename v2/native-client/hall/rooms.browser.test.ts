/*
 * Drives the app's hall from a logged-in player's side: tests press captions, wait for words on
 * the screen and then look at what was sent. One app serves all tests, so a test that opens a room
 * or a screen has to find its way back to the hall for the next. `prepare` puts the mocked `room`
 * where a game's own would be and keeps its `options`, through which a test ends the room or uses
 * its gateway. Server answers are plain entries in `app.replies` and `app.authority.answers`,
 * changed while the test runs.
 */
import { afterAll, beforeAll, beforeEach, expect, test, vi } from 'vitest';
import { hitTest } from '../../../engine/index';
import { catalogue } from '../../client/keel/testing/catalogue';
import { SCOPE } from '../../client/keel/testing/ScriptedAuthority';
import type { RoomPacket } from '../../src/records/room-packet';
import { nativePreparers, type NativeRoomOptions, type PrepareNativeRoom } from '../room/native-room';
import { nativeApp } from '../testing/nativeApp';
import { tierScenes } from '../tiers/tier-scenes';

const ENTRY = { gameId: 'fishing_01', tierId: 'beginner', expectedContentVersion: 'a', expectedRevision: 1 };
let app: Awaited<ReturnType<typeof nativeApp>>;
/** What the app has handed the room that is open. */
let options: NativeRoomOptions;
/**
 * Entering sends a real request through the gateway, so tests can wait for 'enter' among what the
 * authority was sent.
 */
const room = {
  enter: vi.fn(async () => void (await options.gateway.connection.request('enter', ENTRY))),
  receive: vi.fn((_: RoomPacket) => {}),
  dispose: vi.fn(),
};

const prepare: PrepareNativeRoom = async () => (given) => {
  options = given;
  return room;
};

beforeAll(async () => {
  nativePreparers.corvo = async () => prepare;
  app = await nativeApp(['fishing_09']);
  await app.type('账号', 'ann');
  await app.type('密码', 'deep-blue-7');
  await app.press('登录捕鱼');
});
afterAll(() => app.end());

let version = 1;
/** What the server says that the player owns, from now on. */
function own(balanceUnits: string): void {
  version += 1;
  // Changes the reply object in place. A test that has put a promise or an error code there must
  // put the object back before it calls this. Amounts are in units of 10000 to the coin:
  // '20015000' is read as 2001.5.
  Object.assign(app.replies['/api/v3/me']!, { balanceUnits, version });
}
beforeEach(() => {
  // Forgets the calls but keeps what the mocks do, so `room.enter` still sends its request.
  vi.clearAllMocks();
  app.authority.sent.length = app.shell.called.length = 0;
  app.replies['/api/catalog'] = catalogue('fishing_09');
  own('20000000');
  // Tests delete this or let it hang, and the next one needs a room that opens.
  nativePreparers.corvo = async () => prepare;
  delete tierScenes.corvo;
});
const GAME = '铁锚远征';
/**
 * Resolves after the second press, which is not yet the entry: callers wait for the 'enter'
 * request themselves.
 */
const enter = async () => {
  await app.press(GAME);
  await app.press('中级场');
};
const leaves = () => app.authority.sent.filter(({ method }) => method === 'leave').length;

test('a room that the server ends leads back to a hall with the new balance', async () => {
  await enter();
  await app.until(() => expect(app.authority.last('enter')).toBeDefined());
  expect(options.room.roomTypeId).toBe('intermediate');
  await app.until(() => expect(app.texts()).not.toContain('正在连接鱼场…'));
  own('20015000');
  // Told twice on purpose: the room must still be left once and disposed of once.
  options.closed('idle');
  options.closed('idle');
  await app.reads('长时间未操作，已返回大厅');
  await app.reads('2001.5');
  expect([leaves(), room.dispose.mock.calls.length]).toEqual([1, 1]);
});

test.each([
  { pressed: ['个人信息', GAME], opens: true },
  { pressed: [GAME, '下一页'], opens: false },
])('of $pressed, pressed right after a room, the last counts once the balance is read', async ({ pressed, opens }) => {
  await enter();
  await app.until(() => expect(app.authority.last('enter')).toBeDefined());
  await app.until(() => expect(app.texts()).not.toContain('正在连接鱼场…'));
  const me = app.replies['/api/v3/me']!;
  let answer = () => {};
  // Holds the balance back, so that both presses happen while the hall is still waiting for it.
  // The promise sets `answer` at once, before any press.
  app.replies['/api/v3/me'] = new Promise((resolve) => (answer = () => resolve(me)));
  options.closed('idle');
  await app.reads('长时间未操作，已返回大厅');
  for (const name of pressed) await app.press(name);
  // `own` needs the plain object here. The promise resolves to that same object, so the late
  // answer already carries 25000000 units, shown as 2500.
  app.replies['/api/v3/me'] = me;
  own('25000000');
  // From here on only requests made after the answer count: the catalogue is asked for if the game
  // was the last press, and not if turning the page was.
  app.asked.length = 0;
  answer();
  await app.reads('2500');
  expect(app.asked.some(({ path }) => path === '/api/catalog')).toBe(opens);
  await app.press(opens ? '返回' : '上一页');
});

test('the profile shows what the player owns by now', async () => {
  own('30000000');
  await app.press('个人信息');
  await app.reads('3000');
  await app.press('返回大厅');
});

test('of a game that is published for browsers alone, no package is asked for', async () => {
  const version = 'ab'.repeat(32);
  const baseUrl = `/__games/21008/${version}/`;
  const record = {
    sourceId: 21008,
    gameId: '21008',
    version,
    baseUrl,
    entry: 'index.html',
    manifestUrl: `${baseUrl}subgame-manifests/21008/${version}.json`,
    manifestSha256: version,
    inBrowserAlone: true,
  };
  app.replies['/subgames.json'] = { schema: 'tidewyn-subgames-v1', games: [record] };
  await app.press(GAME);
  await app.reads('该游戏只在浏览器中开放，请先玩其他游戏。');
  expect(app.shell.called.map(([, method]) => method)).not.toContain('prepare');
  // `beforeEach` doesn't touch this reply, so later tests would still find the game closed to the
  // app.
  delete app.replies['/subgames.json'];
});

test('a second tap on the way out of a room opens no game', async () => {
  await enter();
  await app.until(() => expect(app.authority.last('enter')).toBeDefined());
  await app.until(() => expect(app.texts()).not.toContain('正在连接鱼场…'));
  const firstCard = { x: 150, y: 250 };
  const tapped = new Promise((resolve) => {
    // The timer lets the code that follows the disposal run first. A tap at that moment must hit
    // nothing, though the card lies there again soon after.
    room.dispose.mockImplementationOnce(() => void setTimeout(() => resolve(hitTest(app.root, firstCard))));
  });
  options.closed('');
  expect(await tapped).toBeUndefined();
  await app.until(() => expect(hitTest(app.root, firstCard)).toBeDefined());
});

test('whoever waits for the files of a tier or a room can turn back', async () => {
  // Never settles, so only the player's own turning back can end the wait.
  const endless = () => new Promise<never>(() => {});
  tierScenes.corvo = endless;
  await app.press(GAME);
  await app.reads('正在加载原版场次…');
  await app.press('返回');
  delete tierScenes.corvo;
  nativePreparers.corvo = endless;
  await enter();
  await app.reads('正在加载原生场景…');
  await app.press('取消');
  await app.until(() => expect(app.texts()).not.toContain('正在加载原生场景…'));
  nativePreparers.corvo = async () => prepare;
  await enter();
  await app.until(() => expect(app.authority.last('enter')).toBeDefined());
  options.closed('manual');
  await app.until(() => expect(room.dispose).toHaveBeenCalledOnce());
});

test('whoever calls off a download can turn back, though the shell says nothing to it', async () => {
  const { classes } = app.shell;
  const usual = classes['demo.TidewynGameCache']!;
  // Says yes to 'prepare' and never answers 'cancel', which leaves the time limit in `selectGame`
  // as the only way out.
  classes['demo.TidewynGameCache'] = (method) => (method === 'cancel' ? new Promise(() => {}) : method === 'prepare');
  await app.press(GAME);
  await app.reads('正在读取游戏资源…');
  // Must come before the press, as that starts the timer of 5000 ms. Only `setTimeout` is
  // replaced; promises go on as usual. Real timers return before the next wait.
  vi.useFakeTimers({ toFake: ['setTimeout'] });
  await app.press('取消');
  vi.advanceTimersByTime(5000);
  vi.useRealTimers();
  await app.until(() => expect(app.texts()).not.toContain('正在读取游戏资源…'));
  classes['demo.TidewynGameCache'] = usual;
  // The same game opens again, so the cancelled download has not left the hall busy.
  await app.press(GAME);
  await app.press('返回');
});

test('a room that can not be settled stays until it can', async () => {
  await enter();
  await app.until(() => expect(options?.gateway.scope).toBeDefined());
  // A string is answered as an error code, an object as a result. While leaving fails the room is
  // kept, and closing it again repeats the request.
  app.authority.answers.leave = 'SERVER_DRAINING';
  options.closed('manual');
  await app.reads('服务器正在维护，暂时不能入场和开炮。');
  expect(room.dispose).not.toHaveBeenCalled();
  app.authority.answers.leave = { sessionId: 'session_1' };
  options.closed('manual');
  await app.until(() => expect(room.dispose).toHaveBeenCalledOnce());
});

test('an entry that fails after the player got his seat offers the way out', async () => {
  // The request goes through before the error, so the server holds a seat that has to be given
  // back although the room never opened.
  room.enter.mockImplementationOnce(async () => {
    await options.gateway.connection.request('enter', ENTRY);
    throw new Error('CORVO_ART_MISSING');
  });
  await enter();
  await app.reads('结算尚未确认，请在游戏内重试离场');
  await app.press('重试离场');
  await app.until(() => expect([leaves(), room.dispose.mock.calls.length]).toEqual([1, 1]));
});

// Each change happens while the tiers are already on the screen, so the press has to be judged by
// newer data than the player sees. 999999 units are 99.9999 coins, one unit short of the 100
// needed.
test.each<[string, () => void, string]>([
  ['a tier whose rules have changed', () => change((game) => (game.revision = 4)), '场次配置已更新，请重新选择。'],
  ['a tier that has closed', () => change((game) => game.tiers.splice(1)), '该场次已关闭，请选择其他场次。'],
  ['a purse that is too small', () => own('999999'), '入场金币不足，需要至少 100 金币。'],
])('%s keeps the player out', async (_, happen, words) => {
  await app.press(GAME);
  await app.until(() => expect(app.texts()).toContain('中级场'));
  happen();
  await app.press('中级场');
  await app.reads(words);
  expect(app.authority.sent).toEqual([]);
});

/**
 * Edits the catalogue that the next request will get; `beforeEach` makes a new one for the next
 * test.
 */
function change(edit: (game: { revision: number; tiers: unknown[] }) => void): void {
  const { games } = app.replies['/api/catalog'] as { games: { revision: number; tiers: unknown[] }[] };
  games.forEach(edit);
}

test("a game's own tier screen takes the first choice alone; when it fails a plain list takes its place", async () => {
  const tick = vi.fn();
  const box = { x: 100, y: 100, width: 200, height: 200 };
  tierScenes.corvo =
    async () =>
    async ({ rooms }) =>
    (_, select) => {
      // Chooses twice in a row, once the screen has been returned. The third room is entered, and
      // the choice of the first is ignored.
      setTimeout(() => [select(rooms[2]!), select(rooms[0]!)]);
      return { slots: [{ box, room: rooms[1]! }, { box }], tick, back: box };
    };
  await app.press(GAME);
  await app.until(() => expect(options?.room.roomTypeId).toBe('advanced'));
  options.closed('manual');
  await app.until(() => expect(room.dispose).toHaveBeenCalledOnce());

  // The failed screen is reported to the console; this keeps one expected error out of the test's
  // output.
  vi.spyOn(console, 'error').mockImplementationOnce(() => {});
  tierScenes.corvo = () => Promise.reject(new Error('缺少场景'));
  await app.press(GAME);
  await app.reads('原版选场画面载入失败，可以继续选择场次。(缺少场景)');
  await app.press('返回');
});

test('a card shows that its game has no open room, and a press finds those that have opened since', async () => {
  app.replies['/api/catalog'] = catalogue();
  await app.press(GAME);
  await app.reads('该游戏暂无开放场次');
  app.replies['/api/catalog'] = catalogue('fishing_09');
  // The card's caption has changed with the empty catalogue. The press reads the catalogue again
  // before it looks for rooms, so it finds the new ones.
  await app.press(`${GAME} · 暂未开放`);
  await app.press('返回');
  await app.press(GAME);
  await app.press('返回');
});

test("after a lost line the hall shows the room's last balance, and follows it without a word when nobody tells the settlement", async () => {
  await enter();
  await app.until(() => expect(options?.gateway.scope).toBeDefined());
  const players = [{ sessionId: SCOPE.sessionId, userId: 'user_1', balanceUnits: '19985000' }];
  app.authority.answers.snapshot = { ...SCOPE, tick: 1, at: 1000, players };
  // Gives the gateway a balance of 19985000 units, or 1998.5 coins. With the account unreadable
  // after the line is lost, that is what the hall has to show.
  await options.gateway.snapshot();
  const me = app.replies['/api/v3/me']!;
  app.replies['/api/v3/me'] = 'NETWORK_ERROR';
  // The server still waits for the old line: what the last shots bring isn't in the books yet.
  app.authority.answers.leave = 'NOT_IN_ROOM';
  app.authority.socket.onclose?.();
  await app.reads('连不上服务器，请检查网络后重试。');
  expect(app.texts()).toContain('1998.5');
  app.replies['/api/v3/me'] = me;
  own('19990000');
  await app.reads('1999');
  expect(app.texts()).toContain('连接已断开');
  // A second change, to 2001 coins, shows that the hall keeps asking and doesn't stop at the first
  // new balance.
  own('20010000');
  await app.reads('2001');
});

test('a game whose room is not built yet says so, and is not downloaded', async () => {
  // Without a preparer `canShow` is false, and `selectGame` turns back before it asks for the
  // package.
  delete nativePreparers.corvo;
  await app.press(GAME);
  await app.reads('该游戏暂未开放，请先玩其他游戏。');
  expect(app.shell.called.filter(([, method]) => method === 'prepare')).toEqual([]);
});
