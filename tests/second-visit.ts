import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import { screen } from './app-page';
import { button, newPlayer, SCREEN, type useClient } from './client';
import { addressOf, enterRoom, findGame, fireOnce, turnTo, WAYS, type Way } from './first-shot';
import { followFiles, StillPicture } from './still-picture';
import { familyOf } from '../v2/src/primitives/sources';

const PATIENCE_MS = 15_000;
/** So many squares change with the player's balance. */
const AMOUNT = 8;

const MENU = /菜单$|^设置$/;
const LEAVE = /^(?:正常离桌返回大厅|离开|离开游戏|退出|返回大厅)$/;

/** The way out that each client has for all games. */
async function goHome(page: Page, { game, client }: Way): Promise<void> {
  if (client === 'app') return goHomeInApp(page);
  if (familyOf(game) === 'pym') {
    await button(page, '展开游戏菜单').click();
    return button(page, '正常离桌返回大厅').click();
  }
  await page.keyboard.press('Escape');
  await button(page, '离桌').click();
}

/** Menus slide in, and a press may miss what still moves. */
async function goHomeInApp(page: Page): Promise<void> {
  for (;;) {
    const { buttons } = await screen(page);
    const find = (name: RegExp) => buttons.find(({ caption }) => name.test(caption));
    if (find(/^切换账号$/)) return;
    const next = find(LEAVE) ?? find(MENU);
    if (next) await page.mouse.click(next.x, next.y);
    await page.waitForTimeout(500);
  }
}

/** Visits the games, then others, and then the first ones again: lobbies and rooms look as they did. */
export async function comeBack(
  { client }: ReturnType<typeof useClient>,
  kind: Way['client'],
  games: readonly Way['game'][],
  others: readonly Way['game'][],
): Promise<void> {
  const ways = [...games, ...others, ...games].map((game) =>
    WAYS.find((way) => way.game === game && way.client === kind)!,
  );
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN, addressOf(ways[0]!, client.authority.url));
  const allShown = followFiles(page);
  // Newcomers are shown a guide.
  await page.evaluate("localStorage.setItem('corvo-21008-guide', 'seen')");
  await findGame(page, ways[0]!, player);

  const known = new Map<string, StillPicture>();
  const differs: Record<string, number> = {};
  const compare = async (what: string) => {
    const before = known.get(what);
    if (!before) {
      await allShown();
      return void known.set(what, await StillPicture.of(page));
    }
    const missing = await before.missingOn(page, AMOUNT, PATIENCE_MS);
    if (missing > AMOUNT) differs[what] = missing;
  };
  for (const way of ways) {
    await turnTo(page, way);
    await enterRoom(page, way, () => compare(`lobby ${way.game}`));
    await fireOnce(page);
    await compare(`room ${way.game}`);
    await goHome(page, way);
  }
  expect(differs).toEqual({});
}
