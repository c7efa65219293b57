/*
 * Plays the app through a `Network` that stands between page and server and can be pulled,
 * silenced and restored. Each test logs a fresh player in, brings the app to a chosen moment,
 * breaks the connection and mends it. In the end the app must show the same money as the server's
 * books.
 */
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { press, screen, waitForButton } from './app-page';
import { fillLogin, newPlayer, SCREEN, status, unlucky, useClient } from './client';
import { Network } from './network';

const started = useClient({ random: unlucky });
let network: Network;
beforeAll(async () => {
  network = await Network.open(started.client.authority.url);
});
// Also runs after a test that failed with the network down, so the next one starts with a working
// connection.
afterEach(() => network.restore());
afterAll(() => network.close());

/**
 * For a whole test, while `PATIENT` is for a single wait.
 */
const LIMIT_MS = 180_000;
const PATIENT = { timeout: 60_000 };
/**
 * The `$` keeps a caption that ends in 0.1-100 from matching. There is no `^`, so other text may
 * stand before it.
 */
const LOWEST = /炮倍 0\.1-10$/;
/** A shot of the lowest tier brings less cashback than the smallest coin. */
const HIGHER = /炮倍 1-100$/;

const reads = (page: Page, text: string) =>
  expect.poll(async () => (await screen(page)).texts.join('\n'), PATIENT).toContain(text);

async function logIn() {
  const player = newPlayer();
  await started.client.enrol(player);
  // The page comes from the network's address, not the server's own, so breaking the network
  // reaches it.
  const page = await started.client.open(SCREEN, `${network.url}/app/`);
  await fillLogin(page, player);
  await press(page, '登录捕鱼');
  return { page, player };
}

async function shoot(page: Page, tier = LOWEST): Promise<void> {
  await press(page, '幽影海沟');
  await press(page, tier);
  await press(page, '自动开炮');
  // Returns with automatic fire still on, so more shots can be under way when the caller breaks
  // the network.
  await expect.poll(async () => (await status(page)).diagnostics.impacts, PATIENT).toBeGreaterThan(0);
}

async function leave(page: Page): Promise<void> {
  await press(page, '展开游戏菜单');
  await press(page, '正常离桌返回大厅');
}

/**
 * `at` goes into the test's title, `go` leads up to the break, and `back` does what the player
 * must press once the network is there again.
 */
const STEPS: readonly { at: string; go(page: Page): Promise<void>; back?(page: Page): Promise<void> }[] = [
  { at: 'while shots are flying', go: shoot },
  { at: 'while a room is left', go: (page) => shoot(page).then(() => leave(page)) },
  {
    at: 'while cashback is claimed',
    async go(page) {
      await shoot(page, HIGHER);
      await leave(page);
      await press(page, '个人信息');
      // Nothing waits for the claim's answer, so the break can come while its outcome is still
      // open.
      await press(page, '提取到金币');
    },
    async back(page) {
      await press(page, '确认上次领取');
      await press(page, '返回大厅');
    },
  },
];

test.each(STEPS)(
  'in the app a network that breaks $at costs the player no money',
  async ({ go, back }) => {
    const { page, player } = await logIn();
    await go(page);
    network.pull();
    await reads(page, '连不上服务器');
    network.restore();
    await back?.(page);
    await waitForButton(page, '切换账号');
    // Books and screen are both read anew at each try, since either may still change. The amount
    // must be a whole text, not a part of one.
    await expect
      .poll(async () => (await screen(page)).texts.includes(String(await started.client.books(player))), PATIENT)
      .toBe(true);
  },
  LIMIT_MS,
);

test(
  'in the app a player in a tunnel is told to wait, plays on after a short one and is in the hall after a long one',
  async () => {
    const { page, player } = await logIn();
    await shoot(page);
    // Pressed a second time, the button stops the fire. The launches counted below then stand
    // still, and more of them prove that the next press works.
    await press(page, '自动开炮');
    network.quiet();
    await reads(page, '网络不稳定');
    network.restore();
    await expect.poll(async () => (await screen(page)).texts.join(), PATIENT).not.toContain('网络不稳定');
    const { launches } = (await status(page)).diagnostics;
    await press(page, '自动开炮');
    await expect.poll(async () => (await status(page)).diagnostics.launches, PATIENT).toBeGreaterThan(launches);
    // This silence lasts until the app gives up waiting and starts to check the balance, which
    // makes it the long one.
    network.quiet();
    await reads(page, '正在核对余额');
    network.restore();
    await reads(page, '余额已核对');
    expect((await screen(page)).texts).toContain(String(await started.client.books(player)));
  },
  LIMIT_MS,
);
