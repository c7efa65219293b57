/*
 * Two tests play 7011 from login to leaving on a real browser page. One clicks the web client by
 * coordinates, with the game in a frame of its own; the other works the app by captions. Each
 * enrols a new player, lets him shoot, and holds the coins shown at the end against the
 * authority's books. Both use the one client started at the top, which draws its chances from
 * `unlucky`.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { press, screen } from './app-page';
import { button, coins, fillLogin, logIn, newPlayer, unlucky, useClient } from './client';

const started = useClient({ random: unlucky });

const SCREEN = { viewport: { width: 960, height: 540 } };
const PATIENT = { timeout: 60_000 };

/** Where the game draws them. */
const FIRST_HALL = [235, 270] as const;
const MENU = [18, 270] as const;
const WAY_OUT = [26, 166] as const;
const AUTO = [909, 358] as const;
const ORDINARY_FISH = [629, 218] as const;
const BEGIN = [553, 362] as const;

interface Report {
  readonly ready: boolean;
  readonly impacts: number;
  readonly sounds: number;
  readonly errors: readonly string[];
}

/** What the game's room says of itself, once there is one. */
const report = async (page: Page): Promise<Report | undefined> => {
  const frame = page.frames().find((each) => each.url().endsWith('/7011/room.html'));
  const read =
    '(({ ready, impacts, audio, errors }) => ({ ready, impacts, sounds: audio.plays.length, errors }))(globalThis.__mirror7011Room)';
  // No frame yet gives undefined, and so does a script that throws because the room object isn't
  // there, so callers can poll from the first moment.
  return frame?.evaluate<Report>(read).catch(() => undefined);
};

test('a player chooses a hall on the game’s own cards, fires automatically and by hand, and takes his coins home', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN);
  await logIn(page, player);
  const before = await client.books(player);
  await button(page, '下一页').click();
  await button(page, '深渊轮盘').click();
  // Clicks the hall only while the room gives no report. After that the tries just wait for ready
  // and put no stray click into the running game.
  const enter = async () => {
    if (!(await report(page))) await page.mouse.click(...FIRST_HALL);
    return (await report(page))?.ready;
  };
  await expect.poll(enter, { ...PATIENT, interval: 500 }).toBe(true);

  await page.mouse.click(...AUTO);
  await page.waitForTimeout(1500);
  await page.mouse.click(...ORDINARY_FISH);
  await page.mouse.click(...BEGIN);
  await expect.poll(async () => (await report(page))?.impacts, PATIENT).toBeGreaterThan(5);
  await page.mouse.click(...AUTO);
  // Counted after automatic fire is switched off, as the base for firing by hand: with 8 impacts
  // here, the next poll ends at 12.
  const { impacts, sounds, errors } = (await report(page))!;
  expect([sounds > 0, errors]).toEqual([true, []]);
  await page.mouse.move(480, 200);
  await page.mouse.down();
  await expect.poll(async () => (await report(page))?.impacts, PATIENT).toBeGreaterThan(impacts + 3);
  await page.mouse.up();
  const leave = async () => {
    await page.mouse.click(...MENU);
    await page.waitForTimeout(700);
    await page.mouse.click(...WAY_OUT);
    // isVisible answers at once instead of waiting, so the poll repeats the whole way out until
    // the hall is back.
    return button(page, '切换账号').isVisible();
  };
  await expect.poll(leave, { ...PATIENT, interval: 1500 }).toBe(true);
  const after = await client.books(player);
  // The coins shown must equal the books, and the books must have moved; otherwise a game without
  // a paid shot would pass.
  expect([await coins(page), after === before]).toEqual([after, false]);
}, 240_000);

test('in the app he finds the same halls, fires, and takes his coins home', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN, `${client.authority.url}/app/`);
  await fillLogin(page, player);
  await press(page, '登录捕鱼');
  await press(page, '下一页');
  await press(page, '深渊轮盘');
  await press(page, '初级场');
  await press(page, '自动');
  await press(page, '一般鱼');
  await press(page, '启动');
  // Relies on a new player's books starting at 20,000. With another start this would end at once
  // and prove no shot.
  await expect.poll(() => client.books(player), PATIENT).not.toBe(20_000);
  await press(page, '菜单');
  await press(page, '返回大厅');
  const captions = async () => (await screen(page)).buttons.map(({ caption }) => caption);
  await expect.poll(captions, PATIENT).toContain('切换账号');
  const owned = await client.books(player);
  await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain(String(owned));
}, 240_000);
