/*
 * Drives the adapter page through a fake client and a fake engine, from connecting to disposal.
 * Tests send messages with `page.send`, let the boot finish when they choose, and then read what
 * the client was told and what the game shows. `boot` is `startEngine` followed by `playFrame`,
 * and the disposal tests call the two apart to close the page between them. The last group tests
 * the boot queue by itself, with a fixed clock.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import type { TolmoGame } from '../games';
import { BootQueue } from './BootQueue';
import { GamePage } from './testing/GamePage';

/**
 * Shared by the tests and replaced before each one, so no state passes from one to the next.
 */
let page: GamePage;
const open = (sourceId: TolmoGame = 14003, descriptor?: object) => (page = new GamePage(sourceId, descriptor));
const types = () => page.types;

beforeEach(() => void open());
afterEach(() => page.close());

test('only the page’s own client can connect, once', async () => {
  // Each entry spoils one part of an otherwise good connection: the source, the origin, the
  // protocol or the port.
  const refused = [{ source: {} }, { origin: 'https://other.test' }, { data: { protocol: 2 } }, { ports: [] }];
  for (const call of refused) page.connect(call);
  await page.send();
  expect(page.told).toEqual([]);
  page.connect();
  // A second connection with a port of its own gets no answer: the client is still told of one
  // connection.
  page.connect({ ports: [new MessageChannel().port2] });
  await page.send();
  expect(page.told).toEqual([{ type: 'vosk.bridge.connected', protocol: 1, sourceIds: [14003] }]);
});

test('a game boots into its room, catches up with the authority, and follows it', async () => {
  const { table, game, status, init } = page;
  page.connect();
  // A room state ahead of the init is refused, yet the init sent next is still accepted.
  await page.send(table.scene());
  expect(page.told.at(-1)).toMatchObject({ type: 'vosk.bridge.error', code: 'VOSK_PROTOCOL' });
  await page.send(init, { type: 'vosk.bridge.fire-request' });
  expect(status.textContent).toBe('正在加载…');
  table.launch(1, { seat: 1, balanceUnits: '770000' });
  await page.send(...table.receive().map(({ body }) => body));
  // The launch came before the game ran, so it waits in the queue and no credit has been shown.
  expect(game.credits.size).toBe(0);

  await page.boot();
  // The first two messages, the connection and the refused scene, are skipped. The fire request
  // sent during the boot has led to nothing.
  expect(types().slice(2)).toEqual(['vosk.bridge.ready']);
  expect(status.textContent).toBe('');
  // The client halts the engine by this name while the table stands still.
  expect(page.window).toHaveProperty('cc.director');
  expect(game.bullets.totalBulletScriptList).toHaveLength(1);

  table.launch(2, { seat: 1, balanceUnits: '550000' });
  // An empty code falls back to VOSK_INTENT_FAILED, which the client gets as a notice and not as
  // an error.
  await page.send(...table.receive().map(({ body }) => body), { type: 'vosk.bridge.intent-error', code: '' });
  expect(game.bullets.totalBulletScriptList).toHaveLength(2);
  expect(page.told.at(-1)).toEqual({ type: 'vosk.bridge.notice', code: 'VOSK_INTENT_FAILED' });
});

test('a bonus game that can’t be taken up keeps nothing else back', async () => {
  const { table, game, init } = page;
  page.connect();
  const state = { eventId: 5, stage: 1, phase: 'aim-ready', kind: 'Laser', bonusCode: 4, rewardBudget: '1' };
  // Weapon level 99 makes the restore fail with VOSK_RESUME_WEAPON. The launch queued behind it
  // must still reach the game.
  const resumeEvents = [{ seat: 0, weaponLevel: 99, state }];
  table.launch(1, { seat: 1 });
  const news = table.receive().map(({ body }) => body);
  await page.send({ ...init, snapshot: { ...init.snapshot, resumeEvents } }, ...news);
  await page.boot();
  expect(page.told.filter(({ type }) => type === 'vosk.bridge.error')).toMatchObject([{ code: 'VOSK_RESUME_WEAPON' }]);
  expect(game.bullets.totalBulletScriptList).toHaveLength(1);
});

test('a failure is told and shown, and the game goes on', async () => {
  const { table, game, init, status } = page;
  page.connect();
  table.launch(1, { seat: 1 });
  const news = table.receive().map(({ body }) => body);
  // The first copy names another room and fails during the replay. The true copy after it must
  // still add its one bullet.
  await page.send(init, { ...news[0], roomId: 'another' }, ...news);
  await page.boot();
  expect(game.bullets.totalBulletScriptList).toHaveLength(1);
  const { type, code, stack } = page.told.at(-1)!;
  expect([type, typeof stack, status.textContent]).toEqual([
    'vosk.bridge.error',
    'string',
    `原画面加载失败：${code as string}`,
  ]);
  const count = page.told.length;
  // A good state after the failure brings no new message, so the error was told once and the page
  // still listens.
  await page.send(table.scene());
  expect(page.told).toHaveLength(count);
});

test.each([
  { why: 'for another package', descriptor: { sourceIds: [38001] }, error: { code: 'VOSK_PACKAGE_GAME_MISMATCH' } },
  {
    why: 'with settings from elsewhere',
    descriptor: { settingsPath: 'https://other.test/settings.json' },
    error: { code: 'VOSK_ENGINE_BOOT_FAILED', message: 'VOSK_LOCAL_SETTINGS' },
  },
])('no game boots $why', async ({ descriptor, error }) => {
  // The page from `beforeEach` has the default descriptor, so it is closed before another is
  // opened in its place.
  page.close();
  open(14003, descriptor).connect();
  await page.send(page.init);
  expect(page.told.at(-1)).toMatchObject(error);
});

describe('when the client is done with it', () => {
  const DISPOSE = { type: 'vosk.bridge.dispose' };

  test('a running game stops', async () => {
    page.connect();
    await page.send(page.init);
    await page.boot();
    const count = page.told.length;
    await page.send(DISPOSE, page.table.scene());
    page.dispose();
    // The page is disposed twice, by message and by call, but the engine pauses once. The scene
    // sent behind the disposal brings no message.
    expect([page.scene.isValid, page.pause.mock.calls.length, page.told.length]).toEqual([false, 1, count]);
  });

  test('an engine that is still booting stops as soon as it runs', async () => {
    page.connect();
    // The disposal arrives while the engine's init is still pending, so there is nothing to stop
    // until `startEngine` lets it finish.
    await page.send(page.init, DISPOSE);
    await page.startEngine();
    expect([page.scene.isValid, page.pause.mock.calls.length, types()]).toEqual([false, 1, ['vosk.bridge.connected']]);
  });

  test('a game that has only just started is dropped', async () => {
    page.connect();
    await page.send(page.init);
    await page.startEngine();
    // Falls between the start of the main component and the end of its first frame. The component
    // is then destroyed, and the client never hears that the game is ready.
    await page.send(DISPOSE);
    await page.playFrame();
    expect([page.game.main.node.isValid, types()]).toEqual([false, ['vosk.bridge.connected']]);
  });
});

describe('what the authority says during the boot', () => {
  const state = (revision: number) => ({ type: 'vosk.authority.state', revision });
  const source = { type: 'vosk.authority.source', revision: 0 };
  const queued = (...messages: (typeof source)[]) => {
    const queue = new BootQueue(() => 77);
    // Copied, because several entries may be the same `source` object.
    for (const message of messages) queue.add({ ...message });
    const replayed: unknown[] = [];
    return { queue, replay: () => (queue.replay((message) => replayed.push(message)), replayed) };
  };

  test('is kept, but only the newest of states in a row', () => {
    // State 1 gives way to state 2, which follows it directly. State 2 stays, because the source
    // event stands between it and state 3.
    expect(queued(state(1), state(2), source, state(3)).replay()).toEqual(
      [state(2), source, state(3)].map((message) => ({ ...message, __voskReceivedAt: 77 })),
    );
  });

  test('is refused when it is too much or holds a secret', () => {
    // 511 events and one state make 512 entries, which fills the queue. One more event is refused,
    // but state 2 still fits because it takes the place of state 1. State 3 is refused for its
    // token before it can replace anything, so 512 are replayed.
    const { queue, replay } = queued(...Array.from({ length: 511 }, () => source), state(1));
    expect(() => queue.add(source)).toThrow('VOSK_BOOT_QUEUE_LIMIT');
    queue.add(state(2));
    expect(() => queue.add({ ...state(3), token: 'x' })).toThrow('VOSK_SECRET_IN_BRIDGE');
    expect(replay()).toHaveLength(512);
  });
});
