/*
 * Breaks or silences the line between browser and authority at chosen moments, and checks what the
 * player is told and that his money is right. logInAnew gives a test its own player, on a page
 * that reaches the authority through the shared Network. The tests end in the hall, where the
 * coins shown must equal the authority's books.
 */
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { button, coins, logIn, newPlayer, SCREEN, status, unlucky, useClient } from './client';
import { Network } from './network';

const started = useClient({ random: unlucky });
let network: Network;
beforeAll(async () => {
  network = await Network.open(started.client.authority.url);
});
// Runs after a failed test too; otherwise a line left pulled would cut off the next one.
afterEach(() => network.restore());
afterAll(() => network.close());

/** For a machine that has much else to do. */
const LIMIT_MS = 180_000;
const PATIENT = { timeout: 30_000 };

const tell = (page: Page, text: string) => page.getByRole('status').filter({ hasText: text }).waitFor(PATIENT);
const inHall = (page: Page) => button(page, '切换账号').waitFor();
const tier = (page: Page, name: '欢乐厅' | '富豪厅') => page.getByRole('button', { name: new RegExp(`^${name}`) });

async function logInAnew() {
  const player = newPlayer();
  await started.client.enrol(player);
  const page = await started.client.open(SCREEN, network.url);
  await logIn(page, player);
  await inHall(page);
  return { page, player };
}

/**
 * Returns with automatic fire still on and at least one impact counted, so shots are under way
 * when the caller breaks the line.
 */
async function shoot(page: Page, name: '欢乐厅' | '富豪厅' = '欢乐厅'): Promise<void> {
  await button(page, '幽影海沟').click();
  await tier(page, name).click();
  await button(page, '自动开炮').click();
  await expect.poll(async () => (await status(page)).diagnostics.impacts, PATIENT).toBeGreaterThan(0);
}

async function leave(page: Page): Promise<void> {
  await button(page, '展开游戏菜单').click();
  await button(page, '正常离桌返回大厅').click();
}

/**
 * Each go returns without waiting for the outcome of its last click, because the line is pulled
 * right after it.
 */
const STEPS: readonly { at: string; go(page: Page): Promise<void> }[] = [
  { at: 'in the hall', go: async () => {} },
  { at: 'while a game is fetched', go: (page) => button(page, '幽影海沟').click() },
  {
    at: 'while a room is entered',
    async go(page) {
      await button(page, '幽影海沟').click();
      await tier(page, '欢乐厅').click();
    },
  },
  { at: 'while shots are flying', go: shoot },
  { at: 'while a room is left', go: (page) => shoot(page).then(() => leave(page)) },
  {
    at: 'while cashback is claimed',
    async go(page) {
      // A shot of the lowest tier brings less than the smallest coin.
      await shoot(page, '富豪厅');
      await leave(page);
      await button(page, '个人信息').click();
      await button(page, '提取到金币').click();
    },
  },
];

test.each(STEPS)(
  'a network that breaks $at costs the player a login and no money',
  async ({ go }) => {
    const { page, player } = await logInAnew();
    await go(page);
    network.pull();
    await tell(page, '连接已断开');
    // The network is still pulled, so this login is meant to fail; the alert on the next line
    // proves it.
    await logIn(page, player);
    await page.getByRole('alert').filter({ hasText: '连不上服务器' }).waitFor();
    network.restore();
    await logIn(page, player);
    await inHall(page);
    // No fixed sum is expected, since the break may come before or after a shot or claim is
    // booked. Page and books just have to agree.
    expect(await coins(page)).toBe(await started.client.books(player));
  },
  LIMIT_MS,
);

test(
  'a player whose line falls silent while he takes his seat is told so behind the loading picture, and can turn back',
  async () => {
    const { page, player } = await logInAnew();
    const line = await page.context().newCDPSession(page);
    await line.send('Network.enable');
    // Listens before the clicks below, so that the request can't slip by. Binary frames are
    // reported as base64 and have to be decoded before the search.
    const asksForSeat = new Promise<void>((resolve) => {
      line.on('Network.webSocketFrameSent', ({ response }) => {
        if (!Buffer.from(response.payloadData, 'base64').includes('enter')) return;
        network.quiet();
        resolve();
      });
    });
    await button(page, '幽影海沟').click();
    await tier(page, '欢乐厅').click();
    await asksForSeat;
    const picture = page.getByRole('dialog', { name: '游戏加载' });
    await picture.getByText('网络不稳定').waitFor();
    // Turned back while the line is still silent, so the button has to work without an answer from
    // the authority.
    await button(page, '取消').click();
    network.restore();
    await inHall(page);
    expect(await coins(page)).toBe(await started.client.books(player));
  },
  LIMIT_MS,
);

test(
  'a player in a tunnel is told to wait, plays on after a short one and is logged out in a long one',
  async () => {
    const { page, player } = await logInAnew();
    await shoot(page);
    // The second click turns automatic fire off. The launches read after the pause can then only
    // rise through the click that follows.
    await button(page, '自动开炮').click();
    network.quiet();
    await tell(page, '网络不稳定');
    network.restore();
    await page.getByText('网络不稳定').waitFor({ state: 'hidden' });
    const { launches } = (await status(page)).diagnostics;
    await button(page, '自动开炮').click();
    await expect.poll(async () => (await status(page)).diagnostics.launches, PATIENT).toBeGreaterThan(launches);
    // Restored only after the page has given up, unlike the first silence, which ended at the
    // warning.
    network.quiet();
    await tell(page, '连接已断开');
    network.restore();
    await logIn(page, player);
    await inHall(page);
    expect(await coins(page)).toBe(await started.client.books(player));
  },
  LIMIT_MS,
);
