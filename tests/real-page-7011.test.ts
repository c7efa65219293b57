/*
 * Plays game 7011 on pages that useRealPages has changed, with optional entries cut out of the
 * room's art table. The game lives in frames of the client's page: first the selector, which is
 * clicked until the room reports that it is ready, then the room, where the mouse is held down
 * until a shot hits. Members that were missed are gathered from the start and must be none at the
 * end.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, coins, logIn, newPlayer, unlucky, useClient } from './client';
import { useRealPages } from './foreign-engine/game-7011';

const started = useClient({ random: unlucky });

const PATIENT = { timeout: 60_000 };

/** What the room's table may lack. */
const OPTIONAL = ['soundMetadata', 'voiceGroups', 'shellDeathSound', 'deathEffects', 'aimReticle', 'attackButtons'];

interface Report {
  readonly ready: boolean;
  readonly visibleFish: number;
  readonly impacts: number;
  readonly errors: readonly string[];
}

const frameOf = (page: Page, name: string) => page.frames().find((each) => each.url().endsWith(`/7011/${name}`));

async function report(page: Page): Promise<Partial<Report>> {
  // A text and not a function, since __mirror7011Room is known only in the page. It picks four
  // plain fields, so the rest of the object needn't be sent over.
  const read =
    '(({ ready, visibleFish, impacts, errors }) => ({ ready, visibleFish, impacts, errors }))(__mirror7011Room)';
  // Without a room, or when reading fails, the result is an empty object. Its ready is undefined,
  // and the poll goes on.
  return (
    (await frameOf(page, 'room.html')
      ?.evaluate<Report>(read)
      .catch(() => undefined)) ?? {}
  );
}

test('on another engine the halls open, fish swim, a shot hits, and the player comes home', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open({ viewport: { width: 960, height: 540 } });
  const context = page.context();
  const missed: string[] = [];
  await useRealPages(context, (member) => missed.push(member));
  await context.route('**/7011/room-art.json', async (route) => {
    const response = await route.fetch();
    const table = (await response.json()) as Record<string, object>;
    // The served table is fetched first and then cut, so all other entries stay as they are.
    for (const name of OPTIONAL) delete table[name];
    delete (table.ombrelScene as { voiceIds?: unknown }).voiceIds;
    await route.fulfill({ response, json: table });
  });
  await logIn(page, player);
  await button(page, '下一页').click();
  await button(page, '深渊轮盘').click();
  const enter = async () => {
    // Clicks only while the selector is there, so none is sent once the room has replaced it.
    if (frameOf(page, 'selector.html')) await page.mouse.click(235, 270);
    return (await report(page)).ready;
  };
  await expect.poll(enter, { ...PATIENT, interval: 500 }).toBe(true);
  expect((await report(page)).visibleFish).toBeGreaterThan(3);
  await page.mouse.move(480, 200);
  await page.mouse.down();
  await expect.poll(async () => (await report(page)).impacts, PATIENT).toBeGreaterThan(0);
  await page.mouse.up();
  expect((await report(page)).errors).toEqual([]);

  const preview = await context.newPage();
  // A second page of the same context, so the routes set above hold for it too. Its address is the
  // room's, with only the file name changed.
  await preview.goto(frameOf(page, 'room.html')!.url().replace('room.html', 'index.html'));
  await expect.poll(() => preview.evaluate('__mirror7011Preview.ready'), PATIENT).toBe(true);

  const leave = async () => {
    await page.mouse.click(18, 270);
    await page.waitForTimeout(700);
    await page.mouse.click(26, 166);
    return button(page, '切换账号').isVisible();
  };
  // The preview was opened last, and browsers may slow down a page in the background.
  await page.bringToFront();
  await expect.poll(leave, { ...PATIENT, interval: 1500 }).toBe(true);
  expect(await coins(page)).toBe(await client.books(player));
  expect(missed).toEqual([]);
}, 240_000);
