/*
 * Drives game 7011's pages in a real browser, once with its own client and once in the bridge
 * page. The tests act through the page's globals and the mouse, and read the shown view, the seats
 * and the balance back by evaluating expressions in the page. Since the game runs at its own pace,
 * changes are polled for instead of being expected at once.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { useClient } from './client';

const started = useClient();

const SCREEN = { viewport: { width: 1128, height: 462 } };
/**
 * One wait may last 90 seconds, so the tests have a limit of their own, 240 seconds, with room for
 * more than one slow step.
 */
const PATIENT = { timeout: 90_000, interval: 500 };

const open = (query = ''): Promise<Page> => {
  // Read at the call and not when the module loads, so the client need not exist before a test
  // runs.
  const { client } = started;
  return client.open(SCREEN, `${client.authority.url}/develop/7011.html${query}`);
};

/** Which view is shown, and who sits at the table. */
const view = (page: Page) =>
  page.evaluate<string | undefined>('globalThis.cc?.find("Canvas/Scenes")?.children.map(({ name }) => name).join()');
/**
 * An empty seat leaves its place blank: players in the first and last of the three seats give
 * "a,,c", and an empty table gives ",,".
 */
const table = (page: Page) =>
  page.evaluate<string>(
    '[0, 1, 2].map((seat) => game7011.proxy("SeatProxy").getSeatDataBySeatId(seat)?.playerId).join()',
  );
const shows = (page: Page, name: string) => expect.poll(() => view(page), PATIENT).toBe(name);

/** Tables name the classes of what they choose: which of these names does the game not know? */
const UNKNOWN_CLASSES = `Object.values(game7011.proxy("BaseTableProxy"))
  .filter(Array.isArray).flat().flatMap(Object.entries)
  .filter(([column]) => /^(className|componentName|componentNameArray|viewHandle|fortViewHandle)$/.test(column))
  .flatMap(([, name]) => name)
  .filter((name) => name && name !== "null" && !cc.classNamed(name))`;

test('game 7011’s own client goes into a battle, back into it after maintenance, and to the lobby when the money is gone', async () => {
  const page = await open();
  await shows(page, 'LobbyView');
  // Comparing with an empty list makes a failure print the names that are missing.
  expect(await page.evaluate(UNKNOWN_CLASSES)).toEqual([]);
  await page.evaluate('game7011.notify("CSProtocolEvent.login", 0)');
  await shows(page, 'BattleView');
  // Has to be read before the maintenance, or there would be nothing to tell the new table from.
  const before = await table(page);
  await page.evaluate('gameServer.maintain()');
  // The table is empty until the player is back, with others than before.
  const isBack = async () => ![before, ',,'].includes(await table(page));
  await expect.poll(isBack, PATIENT).toBe(true);
  await shows(page, 'BattleView');
  expect(await page.locator('dialog').count()).toBe(0);
  await page.evaluate('game7011.notify("ErrorMessageEvent.showError", [7, 10])');
  await shows(page, 'LobbyView');
}, 240_000);

test('in its bridge page a client around it has the server’s part, and the player fires and is paid', async () => {
  const page = await open('?bridge=true&rooms=1');
  // The bridge carries no rankings, and says so each time.
  const told = () =>
    page.evaluate<string[]>(
      'globalThis.bridgeTold?.map(({ type, command = "" }) => type + command).filter((each) => !each.endsWith("RANKING_LIST"))',
    );
  // Waiting for the last message first means that the list below is complete when it is compared.
  // That comparison is exact, so a repeated message or another order fails.
  await expect.poll(told, PATIENT).toContain('mirror7011.bridge.ready');
  expect(await told()).toEqual([
    'mirror7011.connected',
    'mirror7011.transport.login-intent',
    'mirror7011.bridge.awaiting-authority',
    'mirror7011.intentgameLogin',
    'mirror7011.intentEV_GS_QUICK_LOGIN',
    'mirror7011.resources.ready',
    'mirror7011.bridge.ready',
  ]);
  const balance = () => page.evaluate<number>('gameServer.balance');
  // Taken before the first click, as every later reading is compared with it.
  const before = await balance();
  // The first press ends the guide.
  const shoot = async () => {
    await page.mouse.click(560, 120);
    return balance();
  };
  // Each poll clicks again before it reads, so a press that fires nothing does no harm. The first
  // balance that differs ends the wait, whether it is lower or higher.
  await expect.poll(shoot, PATIENT).not.toBe(before);
}, 240_000);
