/*
 * Plays one whole visit in a real browser: log in, enter the game's lobby, pick a tier, fire, go
 * back to the hall. Progress is read from a report inside the game's frame, while the game itself
 * is worked by mouse at fixed points, which fit only this 960 by 540 screen.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, coins, logIn, newPlayer, useClient } from './client';

const started = useClient();

const SCREEN = { viewport: { width: 960, height: 540 } };
const PATIENT = { timeout: 60_000 };

interface Report {
  readonly scene: string;
  readonly requests: number;
  readonly errors: readonly string[];
}

/** What the game's page says of itself. */
const report = async (page: Page): Promise<Report | undefined> => {
  const frame = page.frames().find((each) => each.url().includes('/corvo/21008/'));
  // Undefined while the frame is missing or can't answer yet, so a poll just looks again.
  return (await frame?.evaluate('globalThis.__mirrorCorvo').catch(() => undefined)) as Report | undefined;
};

test('a player chooses a tier in the game’s own lobby, fires there, and takes his coins home', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN);
  // Without the guide for newcomers.
  await page.evaluate("localStorage.setItem('corvo-21008-guide', 'seen')");
  await logIn(page, player);
  const before = await client.books(player);
  await button(page, '铁锚远征').click();
  const scene = async () => (await report(page))?.scene;
  await expect.poll(scene, PATIENT).toBe('Lobby');
  await expect
    .poll(async () => {
      // Clicks anew at each look, so a click that does nothing doesn't end the test.
      await page.mouse.click(480, 484);
      return scene();
    }, PATIENT)
    .toBe('Fishing');

  await page.mouse.move(480, 200);
  await page.mouse.down();
  const requests = async () => (await report(page))?.requests;
  // Counts on from what was already sent: after 40 requests it waits for at least 56.
  const shots = (await requests())! + 15;
  await expect.poll(requests, PATIENT).toBeGreaterThan(shots);
  await page.mouse.up();
  expect((await report(page))!.errors).toEqual([]);
  const leave = async () => {
    await page.mouse.click(47, 270);
    await page.waitForTimeout(700);
    await page.mouse.click(300, 270);
    return button(page, '切换账号').isVisible();
  };
  await expect.poll(leave, { ...PATIENT, interval: 700 }).toBe(true);
  const after = await client.books(player);
  // The hall must show what the books say, and the books must have moved since the login.
  expect([await coins(page), after === before]).toEqual([after, false]);
}, 240_000);
