import { expect, test } from 'vitest';
import { button, coins, hostedGame, logIn, newPlayer, useClient } from './client';

const started = useClient();

const SCREEN = { viewport: { width: 800, height: 450 } };
const PATIENT = { timeout: 40_000 };

test('a player chooses a room in a game’s own lobby, fires there, and takes his coins home', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN);
  await logIn(page, player);
  const before = await client.books(player);
  await button(page, '星河渔火').click();
  await hostedGame(page, '原版选场');
  // The second card.
  await page.mouse.click(305, 246);
  await hostedGame(page, '画面');

  await page.mouse.move(400, 150);
  await page.mouse.down();
  await expect.poll(() => coins(page), PATIENT).not.toBe(before);
  await page.mouse.up();
  // The menu slides in from the left edge.
  await page.mouse.click(14, 225);
  await page.waitForTimeout(2000);
  await page.mouse.click(40, 258);
  await button(page, '切换账号').waitFor(PATIENT);
  expect(await coins(page)).toBe(await client.books(player));
}, 120_000);
