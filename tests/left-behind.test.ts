import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { seededRandom } from '../authority/random';
import { button, logIn, newPlayer, status, useClient } from './client';

let luck = seededRandom(7);
/** Most shots catch. */
const started = useClient({ random: () => luck() ** 4 });

/** Pictures, letters and films are made when they are first seen. */
const FIRST_VISITS = 3;
const MORE_VISITS = 5;
/** Sounds ring out, and the line to the server is looked at once a second. */
const CALM_MS = 2000;

/** Runs in the page, on a list of all objects there. */
function count(this: readonly object[]) {
  const lives = { functions: 0, objects: 0, textures: 0, elements: document.querySelectorAll('*').length };
  for (const each of this) {
    // Prototypes have no size.
    if (Object.hasOwn(each, 'constructor')) continue;
    lives.objects++;
    if (typeof each === 'function') lives.functions++;
    if (each instanceof WebGLTexture) lives.textures++;
    // Texts and numbers are no objects: their places in lists count for them.
    if (Array.isArray(each)) lives.objects += each.length;
    if (each instanceof Map || each instanceof Set) lives.objects += each.size;
  }
  return lives;
}

interface Lives extends ReturnType<typeof count> {
  /** Of buffers and long texts. */
  readonly bytes: number;
}

/** Tells more than the size of the heap, in which the browser's compiled code grows for a long time. */
async function whatLives(page: Page): Promise<Lives> {
  await page.waitForTimeout(CALM_MS);
  const browser = await page.context().newCDPSession(page);
  const { result: root } = await browser.send('Runtime.evaluate', { expression: 'Object.prototype' });
  const { objects } = await browser.send('Runtime.queryObjects', { prototypeObjectId: root.objectId! });
  const { result } = await browser.send('Runtime.callFunctionOn', {
    objectId: objects.objectId!,
    functionDeclaration: String(count),
    returnByValue: true,
  });
  const { backingStorageSize: bytes } = await browser.send('Runtime.getHeapUsage');
  // Lets go of the list, which keeps every object alive.
  await browser.detach();
  return { ...(result.value as ReturnType<typeof count>), bytes };
}

/** From the login form to a table, and back. */
async function visit(page: Page, player: ReturnType<typeof newPlayer>): Promise<void> {
  // The same fish each time: others would bring pictures that weren't seen before.
  luck = seededRandom(7);
  await logIn(page, player);
  await button(page, '巨兽海湾').click();
  await page.getByRole('button', { name: /炮倍 0\.1-10$/ }).click();
  const launches = async () => (await status(page)).diagnostics.launches;
  const before = await launches();
  await button(page, '自动开炮').click();
  await expect.poll(launches, { timeout: 30_000 }).toBeGreaterThan(before + 4);
  await button(page, '自动开炮').click();
  await button(page, '展开游戏菜单').click();
  await button(page, '正常离桌返回大厅').click();
  await button(page, '切换账号').click();
}

test('a visit to a table leaves nothing behind', { timeout: 300_000 }, async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open({ viewport: { width: 640, height: 360 } });
  for (let i = 0; i < FIRST_VISITS; i++) await visit(page, player);
  const looks = [await whatLives(page)];
  for (let i = 0; i < MORE_VISITS; i++) {
    await visit(page, player);
    looks.push(await whatLives(page));
  }

  /** By how much a visit adds: the middle of what lies between any two looks, as some visits see new pictures. */
  const growth = (kind: keyof Lives) => {
    const steps = looks.flatMap((look, at) =>
      looks.slice(0, at).map((past, i) => (look[kind] - past[kind]) / (at - i)),
    );
    return steps.toSorted((a, b) => a - b)[steps.length >> 1]!;
  };
  expect(growth('elements'), 'elements').toBeLessThan(0.5);
  // A forgotten listener is two.
  expect(growth('functions'), 'functions').toBeLessThan(1.5);
  expect(growth('textures'), 'textures').toBeLessThan(1.5);
  expect(growth('objects'), 'objects').toBeLessThan(1000);
  expect(growth('bytes'), 'bytes').toBeLessThan(20_000);
});
