/*
 * Sorts the page's requests by game to see whose files come before the player has chosen: 38001
 * for a newcomer, 7001 once he has opened that one.
 */
import { expect, test } from 'vitest';
import { button, logIn, newPlayer, useClient } from './client';

const started = useClient();

test('the likeliest game is fetched while the player looks at the hall, until he opens one', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open();
  const fetched: string[] = [];
  // Requests for anything else go in as an empty string, which no game's number equals.
  page.on('request', (request) => fetched.push(/__games\/(\d+)\/.*\.(?:webp|js)$/.exec(request.url())?.[1] ?? ''));
  const filesOf = (game: number) => fetched.filter((id) => id === `${game}`).length;

  await logIn(page, player);
  // The first in the hall, as he has had none before.
  await expect.poll(() => filesOf(38001), { timeout: 30_000 }).toBeGreaterThan(5);

  await button(page, '巨兽海湾').click();
  await page.reload();
  // Emptied in place, as the listener and `filesOf` share this list.
  fetched.length = 0;
  await logIn(page, player);
  await expect.poll(() => filesOf(7001), { timeout: 30_000 }).toBeGreaterThan(5);
  await button(page, '幽影海沟').click();
  await expect.poll(() => filesOf(7003), { timeout: 30_000 }).toBeGreaterThan(0);
  const before = filesOf(7001);
  await page.waitForTimeout(1000);
  expect([filesOf(7001), filesOf(38001)]).toEqual([before, 0]);
});
