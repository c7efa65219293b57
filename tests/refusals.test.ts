/*
 * Leads one player through the reasons for which a room stays shut, and checks that each has a
 * message of its own. The steps share one page and one server, so each must undo its obstacle or
 * leave it harmless for the next. The new build comes last, as its message asks the player to log
 * in again.
 */
import { expect, test } from 'vitest';
import { button, logIn, newPlayer, useClient } from './client';

// Enough for the lowest tier alone.
const started = useClient({ welcomeCoins: 50 });

test('an empty wallet, a closed tier, a server in maintenance and a new build are told apart', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open();
  await logIn(page, player);
  const choose = async (tier: RegExp) => {
    await button(page, '幽影海沟').click();
    await page.getByRole('button', { name: tier }).click();
  };
  const tell = (text: string) => page.getByRole('status').filter({ hasText: text }).waitFor();

  await choose(/^富豪厅/);
  await tell('入场金币不足');

  client.authority.maintenance('服务器即将维护');
  await tell('服务器即将维护');
  await choose(/^欢乐厅/);
  await tell('服务器正在维护');
  // Without a text the maintenance has to end, or the tier below would be refused for the wrong
  // reason.
  client.authority.maintenance();

  await button(page, '幽影海沟').click();
  const lowest = page.getByRole('button', { name: /^欢乐厅/ });
  // The tier must be on the page before the catalog is changed. Only then does the click choose a
  // tier that looked open and is closed by now.
  await lowest.waitFor();
  await page.route('**/api/catalog', async (route) => {
    const catalog = await (await route.fetch()).text();
    await route.fulfill({ body: catalog.replaceAll('"enabled":true', '"enabled":false') });
  });
  await lowest.click();
  await tell('场次已关闭');
  await button(page, '幽影海沟').click();
  // Opened anew, the list must show the closed tier as such before anyone presses it.
  await expect.poll(() => lowest.getAttribute('aria-label')).toBe('欢乐厅 · 暂未开放');

  const next = { id: 'next-build' };
  // One answer serves both addresses, with the new id at the top and once more under client. It is
  // given twice, then the route no longer applies.
  await page.route(/\/(?:api\/version|build\.json)$/, (route) => route.fulfill({ json: { ...next, client: next } }), {
    times: 2,
  });
  await tell('游戏已更新，请重新登录');
}, 180_000);
