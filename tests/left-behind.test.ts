import type { CDPSession, Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seededRandom } from '../authority/random';
import { button, logIn, newPlayer, status, useClient } from './client';

const seeded = seededRandom(7);
/** A lucky table: most shots catch. */
const started = useClient({ random: () => seeded() ** 4 });

const VISITS = 20;
/** Pictures, letters and films are made when they are first seen. */
const SEEN_MOST = 5;

/** Counts in the page what is made and never let go: textures, timers and sounds. */
function countWhatLives(): void {
  const alive = { textures: 0, timers: new Set<unknown>(), sounds: 0 };
  const { createTexture, deleteTexture } = WebGL2RenderingContext.prototype;
  WebGL2RenderingContext.prototype.createTexture = function () {
    alive.textures++;
    return createTexture.call(this);
  };
  WebGL2RenderingContext.prototype.deleteTexture = function (texture) {
    if (texture) alive.textures--;
    deleteTexture.call(this, texture);
  };
  const { setTimeout, clearTimeout } = window;
  const timers = window as unknown as Record<string, (...parameters: never[]) => unknown>;
  timers.setTimeout = (callback: () => void, ms: number) => {
    const id = setTimeout(() => {
      alive.timers.delete(id);
      callback();
    }, ms);
    alive.timers.add(id);
    return id;
  };
  timers.clearTimeout = (id: number) => {
    alive.timers.delete(id);
    clearTimeout(id);
  };
  const { start } = AudioBufferSourceNode.prototype;
  AudioBufferSourceNode.prototype.start = function (...when) {
    alive.sounds++;
    this.addEventListener('ended', () => alive.sounds--);
    start.apply(this, when);
  };
  const read = () => ({ textures: alive.textures, timers: alive.timers.size, sounds: alive.sounds });
  Object.assign(window, { readWhatLives: read });
}

async function whatLives(page: Page, browser: CDPSession) {
  // Sounds ring out.
  await page.waitForTimeout(1500);
  for (let i = 0; i < 3; i++) await browser.send('HeapProfiler.collectGarbage');
  const { metrics } = await browser.send('Performance.getMetrics');
  const metric = (name: string) => metrics.find((each) => each.name === name)!.value;
  const counted = await page.evaluate(() => ({
    elements: document.querySelectorAll('*').length,
    ...(window as unknown as { readWhatLives(): Record<'textures' | 'timers' | 'sounds', number> }).readWhatLives(),
  }));
  return { ...counted, listeners: metric('JSEventListeners'), megabytes: metric('JSHeapUsedSize') / 2 ** 20 };
}

async function lookAround(page: Page): Promise<void> {
  for (const game of ['巨兽海湾', '幽影海沟']) {
    await button(page, game).click();
    await button(page, '返回大厅').click();
  }
  await button(page, '规则说明').click();
  await button(page, '关闭').click();
  await button(page, '个人信息').click();
  await button(page, '返回大厅').click();
}

async function play(page: Page): Promise<void> {
  await button(page, '巨兽海湾').click();
  await page.getByRole('button', { name: /炮倍 0\.1-10$/ }).click();
  const launches = async () => (await status(page)).diagnostics.launches;
  const before = await launches();
  await button(page, '自动开炮').click();
  await expect.poll(launches, { timeout: 30_000 }).toBeGreaterThan(before + 8);
  await button(page, '展开游戏菜单').click();
  await button(page, '正常离桌返回大厅').click();
  await button(page, '切换账号').waitFor();
}

test('twenty visits to the tables and a hundred catches leave nothing behind', { timeout: 600_000 }, async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open({ viewport: { width: 640, height: 360 } }, 'about:blank');
  await page.addInitScript(countWhatLives);
  await page.goto(client.authority.url);
  const browser = await page.context().newCDPSession(page);
  await browser.send('Performance.enable');
  await logIn(page, player);

  let early: Awaited<ReturnType<typeof whatLives>> | undefined;
  for (let visit = 1; visit <= VISITS; visit++) {
    await lookAround(page);
    await play(page);
    if (visit === SEEN_MOST) early = await whatLives(page, browser);
  }
  const late = await whatLives(page, browser);
  const { captures, errors } = (await status(page)).diagnostics;
  expect([captures >= 100, errors]).toEqual([true, []]);
  const { textures, megabytes, ...rest } = early!;
  expect(late).toMatchObject(rest);
  expect(late.textures).toBeLessThanOrEqual(textures + 8);
  expect(late.megabytes).toBeLessThan(megabytes + 3);
});
