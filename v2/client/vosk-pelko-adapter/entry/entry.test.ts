/*
 * Plays the client's part against the real adapter in a fake window. A fresh `PelkoGamePage` for
 * each test passes messages in with `send`, starts the fake engine on demand, and collects the
 * adapter's answers in `told`. Tests that get as far as a running game go through connect, init
 * and boot in that order.
 */
import { afterEach, beforeEach, describe, expect, test } from 'vitest';
import type { PackagePage } from '../../vosk-page/page';
import { installVoskPelkoAdapter } from './install';
import { PelkoGamePage } from './testing/PelkoGamePage';

let page: PelkoGamePage;
beforeEach(() => void (page = new PelkoGamePage()));
afterEach(() => page.close());

test('the game boots into its room, catches up with the authority, and follows it', async () => {
  const { table, game, status, init, loader, canvas } = page;
  page.connect();
  // A refused init doesn't use up the page: the proper one below still starts the game.
  await page.send({ ...init, epoch: 0 });
  expect(page.told).toMatchObject([
    { type: 'vosk.bridge.connected', sourceIds: [38003] },
    { type: 'vosk.bridge.error', code: 'PELKO_NUMBER' },
  ]);
  await page.send(init);
  expect(status.textContent).toBe('正在加载…');
  expect((loader.engine as { game: { init: unknown } }).game.init).toHaveBeenCalledWith(
    expect.objectContaining({ container: canvas, settingsPath: 'src/settings.89520.json' }),
  );
  // One of these is bad: the others are told all the same.
  table.launch(1, { seat: 1, balanceUnits: '770000' });
  const early = table.receive().map(({ body }) => body);
  await page.send({ ...early[0], roomId: 'another' }, ...early);
  // The messages above came before there was a game, so their outcome shows only now: `ready`
  // first, then the error for the stray room.
  await page.boot();
  expect(page.types.slice(2)).toEqual(['vosk.bridge.ready', 'vosk.bridge.error']);
  expect(status.textContent).toBe('原画面加载失败：PELKO_SCOPE');
  expect(game.credits.get(0)).toBe(100);
  expect(game.messages.filter((opcode) => opcode === 14)).toHaveLength(1);

  // A scene is the whole list of players, not an addition: whoever is missing from it leaves the
  // game.
  table.room.players.pop();
  await page.send(table.scene());
  expect([...game.players.keys()]).toEqual([0]);
});

test('no game boots with settings from elsewhere', async () => {
  // `beforeEach` has already installed a page, and `afterEach` will close only the one that
  // replaces it.
  page.close();
  page = new PelkoGamePage({ settingsPath: 'src/Settings.json' });
  page.connect();
  await page.send(page.init);
  expect(page.told.at(-1)).toMatchObject({ code: 'PELKO_ENGINE_BOOT', message: 'PELKO_SETTINGS_PATH' });
});

test('a game that the page can’t play is told of', async () => {
  page.connect();
  await page.send(page.init);
  // Broken between init and boot, so that the fault first shows when the page takes the main
  // component over.
  Object.assign(page.game.model, { setRoomCredit: undefined });
  await page.boot();
  expect(page.told.at(-1)).toMatchObject({ code: 'PELKO_MAIN_INIT', message: 'PELKO_MODEL' });
});

describe('when the client is done with it', () => {
  const DISPOSE = { type: 'vosk.bridge.dispose' };

  test('a running game stops, and the window can have another', async () => {
    page.connect();
    await page.send(page.init);
    await page.boot();
    const { length } = page.told;
    expect(installVoskPelkoAdapter(page.window)).toBe(page.dispose);
    // The scene behind the dispose must go unanswered, hence the unchanged length of `told`.
    await page.send(DISPOSE, page.table.scene());
    expect([page.scene.isValid, page.pause.mock.calls.length, page.told.length]).toEqual([false, 1, length]);
    const again = installVoskPelkoAdapter(page.window);
    expect(again).not.toBe(page.dispose);
    again();
  });

  test('an engine that is still booting never runs', async () => {
    page.connect();
    // The dispose arrives while the promise of `game.init` is still open. Its later fulfilment
    // must not lead to `run`.
    await page.send(page.init, DISPOSE);
    await page.startEngine();
    expect([page.run.mock.calls.length, page.types]).toEqual([0, ['vosk.bridge.connected']]);
  });
});

test('only a page of this game alone has it', () => {
  // Two ids are refused even though the right one is among them.
  const VOSK_LOCAL_PACKAGE = { sourceIds: [38003, 14003], settingsPath: '' };
  expect(() => installVoskPelkoAdapter({ VOSK_LOCAL_PACKAGE } as unknown as PackagePage)).toThrow('PELKO_PACKAGE');
});
