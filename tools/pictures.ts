// Takes the pictures that README.md shows: npx tsx tools/pictures.ts
import { mkdirSync, writeFileSync } from 'node:fs';
import path from 'node:path';
import { createCanvas, loadImage } from '@napi-rs/canvas';
import type { Page } from 'playwright-core';
import { webp } from '../content/kit';
import { button, logIn, newPlayer, TestClient } from '../tests/client';
import makeTestSite from '../tests/site';

/**
 * Beside this script, whatever folder the command is started from.
 */
const FOLDER = path.join(import.meta.dirname, 'pictures');
/**
 * Both 16:9, like the 1280 by 720 window below: 800 / 1280 and 450 / 720 are 0.625, so nothing is
 * stretched.
 */
const [WIDTH, HEIGHT, QUALITY] = [800, 450, 55];
/** Until fish of all kinds have swum in. */
const SEA_MS = 20_000;

/** Rooms by the names of their games in the hall. */
const ROOMS = { bay: '巨兽海湾', trench: '幽影海沟' };

/**
 * Scales a screenshot of the window down on a canvas and overwrites the picture of that name.
 */
async function take(page: Page, name: string): Promise<void> {
  const canvas = createCanvas(WIDTH, HEIGHT);
  canvas.getContext('2d').drawImage(await loadImage(await page.screenshot()), 0, 0, WIDTH, HEIGHT);
  writeFileSync(path.join(FOLDER, `${name}.webp`), webp(canvas, QUALITY));
}

mkdirSync(FOLDER, { recursive: true });
await makeTestSite();
const client = await TestClient.start();
try {
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open({ viewport: { width: 1280, height: 720 } });
  await logIn(page, player);
  // This button stands for the hall: it shows that the login is through and, at the end of each
  // round, that the next room can be clicked.
  await button(page, '切换账号').waitFor();
  await page.waitForTimeout(2000);
  await take(page, 'hall');
  for (const [name, game] of Object.entries(ROOMS)) {
    await button(page, game).click();
    // The `$` keeps out a label that goes on, such as one ending in 0.1-100.
    await page.getByRole('button', { name: /炮倍 0\.1-10$/ }).click();
    await button(page, '自动开炮').click();
    await page.waitForTimeout(SEA_MS);
    await take(page, name);
    await button(page, '展开游戏菜单').click();
    await button(page, '正常离桌返回大厅').click();
    await button(page, '切换账号').waitFor();
  }
} finally {
  // Runs even if a step above throws.
  await client.close();
}
