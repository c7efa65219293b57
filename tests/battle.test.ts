import type { BrowserContextOptions, Page } from 'playwright-core';
import { beforeEach, expect, test } from 'vitest';
import { AMOUNT_SCALE } from '../v2/src/numeric/money';
import { press, waitForButton } from './app-page';
import { button, coins, fillLogin, logIn, newPlayer, PHONE, SCREEN, status, unlucky, useClient } from './client';

/** Who has won what a test is about wins no more: a bonus game would lock his bet, or take his cannon. */
let luck = Math.random;
beforeEach(() => void (luck = Math.random));
const started = useClient({ random: () => luck() });

const LYING = { ...PHONE, viewport: { width: 844, height: 390 } };
const PATIENT = { timeout: 20_000 };

/** Logs a player in and takes him to the lowest table of a second-family game. */
async function sitDown(game: string, player = newPlayer(), screen: BrowserContextOptions = SCREEN): Promise<Page> {
  const { client } = started;
  await client.enrol(player);
  const page = await client.open(screen);
  await logIn(page, player);
  await button(page, game).click();
  await page.getByRole('button', { name: /炮倍 0\.1-10$/ }).click();
  await button(page, '自动开炮').waitFor();
  return page;
}

/**
 * Waits for the moment in which the balance of the table's first player rises: shots only lower it. A bonus game may come between and take the finger off
 * the cannon, so it is put there anew from time to time.
 */
async function win(page: Page): Promise<void> {
  let before = Infinity;
  let pressedAt = Date.now();
  await expect
    .poll(
      async () => {
        if (Date.now() > pressedAt + 6000) {
          await page.mouse.up();
          await page.mouse.down();
          pressedAt = Date.now();
        }
        const now = Number((await status(page)).room.members[0]!.balance);
        const rose = now > before;
        before = now;
        return rose;
      },
      { timeout: 90_000, interval: 50 },
    )
    .toBe(true);
  luck = unlucky;
}

/** Waits until every shot has hit or come back: no money is on its way. The last one may yet be leaving the cannon. */
async function settle(page: Page): Promise<void> {
  let quiet = 0;
  const looks = async () => (quiet = (await status(page)).projectiles ? 0 : quiet + 1);
  await expect.poll(looks, { ...PATIENT, interval: 200 }).toBe(5);
}

test('a player aims, fires by hand and by itself, wins, and takes every coin of it home', async () => {
  const player = newPlayer();
  const page = await sitDown('巨兽海湾', player);
  await page.mouse.move(440, 160);
  await page.mouse.down();
  await win(page);
  await page.mouse.up();
  await settle(page);

  const launches = async () => (await status(page)).diagnostics.launches;
  const byHand = await launches();
  await button(page, '自动开炮').click();
  await expect.poll(launches, PATIENT).toBeGreaterThan(byHand + 3);
  await button(page, '自动开炮').click();
  await settle(page);

  // The page tells a screen reader some seconds later.
  const { room } = await status(page);
  const taken = Number(room.members[0]!.balance) / AMOUNT_SCALE;
  expect((await status(page)).diagnostics.errors).toEqual([]);
  await button(page, '展开游戏菜单').click();
  await button(page, '正常离桌返回大厅').click();
  await button(page, '切换账号').waitFor();
  // Free shots that he has won and not fired are paid out on leaving.
  const home = await coins(page);
  expect(home).toBeGreaterThanOrEqual(taken);
  expect(home).toBe(await started.client.books(player));
  await page.close();
}, 180_000);

test('players at one table see each other shoot and win', async () => {
  const [shooter, watcher] = [await sitDown('幽影海沟'), await sitDown('幽影海沟')];
  await shooter.mouse.move(400, 180);
  await shooter.mouse.down();
  await win(shooter);
  await shooter.mouse.up();
  await settle(shooter);
  const balances = async (page: Page) => (await status(page)).room.members.map(({ balance }) => balance);
  const known = await balances(shooter);
  expect(known).toHaveLength(2);
  await expect.poll(() => balances(watcher), PATIENT).toEqual(known);
  expect((await status(watcher)).diagnostics.launches).toBeGreaterThan(0);
}, 180_000);

/** On a phone that lies on its side. Gives the button that raises the bet, too. */
const ON_A_PHONE = {
  async browser() {
    const page = await sitDown('巨兽海湾', newPlayer(), LYING);
    const { x, y, width, height } = (await button(page, '增大炮倍').boundingBox())!;
    return { page, plus: { x: x + width / 2, y: y + height / 2 } };
  },
  async app() {
    const { client } = started;
    const player = newPlayer();
    await client.enrol(player);
    const page = await client.open(LYING, `${client.authority.url}/app/`);
    await fillLogin(page, player);
    for (const name of ['登录捕鱼', '巨兽海湾', /炮倍 0\.1-10$/]) await press(page, name);
    return { page, plus: await waitForButton(page, '增大炮倍') };
  },
};

test.each(['browser', 'app'] as const)(
  '%s: while one thumb holds the sea, another finger does not steer, and one that raises the bet ends the fire',
  async (where) => {
    luck = unlucky;
    const { page, plus } = await ON_A_PHONE[where]();
    const fingers = await page.context().newCDPSession(page);
    const touch = (type: 'touchStart' | 'touchEnd', ...touchPoints: { id: number; x: number; y: number }[]) =>
      fingers.send('Input.dispatchTouchEvent', { type, touchPoints });
    const seen = async () => (await status(page)).diagnostics.launches;
    const sea = { id: 1, x: 420, y: 120 };
    const tap = async (other: { x: number; y: number }) => {
      await touch('touchStart', sea, { id: 2, ...other });
      await touch('touchEnd', { id: 2, ...other });
    };
    await touch('touchStart', sea);
    await expect.poll(seen, PATIENT).toBeGreaterThan(1);
    const { aim, power } = await status(page);
    await tap({ x: 200, y: 150 });
    const before = await seen();
    await expect.poll(seen, PATIENT).toBeGreaterThan(before + 3);
    expect((await status(page)).aim).toEqual(aim);

    const raised = async () => {
      await tap(plus);
      return (await status(page)).power;
    };
    await expect.poll(raised, { ...PATIENT, interval: 1000 }).toBeGreaterThan(power);
    await settle(page);
    const after = await seen();
    await page.waitForTimeout(1000);
    expect(await seen()).toBe(after);
    await touch('touchEnd', sea);
    await page.close();
  },
  60_000,
);
