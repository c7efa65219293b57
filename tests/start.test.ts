/*
 * Spoils what a page fetches as it starts, and checks that the client recovers without loading
 * itself over and over. The tests share one authority, but each opens its own page and lays its
 * routes over that, so what one spoils doesn't reach the next. Loads and requests are counted by
 * listeners on the page, and a fixed wait after the expected count shows that no further load
 * follows.
 */
import type { Route } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, logIn, newPlayer, SCREEN, useClient } from './client';

// The server tells of a build that the page can't get.
const started = useClient({ buildId: 'next-build' });
const NEXT_SITE = { json: { id: 'next-build' } };

test('a new build is fetched once, not again and again', async () => {
  const page = await started.client.open();
  let loads = 0;
  page.on('load', () => (loads += 1));
  // Only the id is new here: the scripts that come with the reload are the same as before. The
  // page therefore still differs from the announced build afterwards, and must not take that as a
  // reason to load again.
  await page.route('**/build.json', (route) => route.fulfill(NEXT_SITE));
  await expect.poll(() => loads, { timeout: 30_000 }).toBe(1);
  // Two more polls.
  await page.waitForTimeout(4500);
  expect(loads).toBe(1);
});

test.each(['/', '/app/'])('%s begins anew once where its scripts come and cannot run', async (address) => {
  const { client } = started;
  const page = await client.open(SCREEN, client.authority.url + address);
  // The scripts keep their real content and lose only their type. Browsers refuse to run a module
  // that comes as plain text, so the request succeeds and the start still fails.
  await page.route('**/assets/index-*.js', async (route) => {
    await route.fulfill({ response: await route.fetch(), contentType: 'text/plain' });
  });
  let loads = 0;
  page.on('load', () => (loads += 1));
  await page.reload();
  // One load is the reload above, the other is the page's own new attempt.
  await expect.poll(() => loads, { timeout: 30_000 }).toBe(2);
  await page.waitForTimeout(4000);
  expect(loads).toBe(2);
});

/** Told at once. What only breaks off is asked for again for a while first, and then ends in the same way. */
const refuse = (route: Route) => route.fulfill({ status: 404 });

test('what could not be loaded can be asked for again', async () => {
  const { client } = started;
  const page = await client.open();
  // Each family's projection comes with its first room.
  const projections: string[] = [];
  // Takes the family out of the address: `/assets/pym-x1.js` adds `pym`, and other files add
  // nothing. Refused requests are noted too.
  page.on('request', (request) => {
    projections.push(...(/\/(corvo|m7011|marl|pym|vosk)-[^/]+\.js/.exec(request.url())?.slice(1) ?? []));
  });
  await page.route('**/assets/stage-*.js', refuse);
  await page.reload();
  const again = button(page, '重新加载');
  await again.waitFor();
  await page.unroute('**/assets/stage-*.js');
  const icon = /08_beast/;
  await page.route(icon, (route) => route.abort());
  // The wait begins before the press, as the failure could otherwise pass unseen. The same goes
  // for `found`, which is awaited only after the login.
  const lost = page.waitForEvent('requestfailed', (request) => icon.test(request.url()));
  await again.click();
  await lost;
  const found = page.waitForResponse(icon);
  await page.unroute(icon);

  const player = newPlayer();
  await client.enrol(player);
  await logIn(page, player);
  await found;
  await button(page, '巨兽海湾').click();
  const tier = page.getByRole('button', { name: /欢乐区/ });
  // The likely game's may have been fetched ahead.
  expect(projections).not.toContain('pym');
  const parts = '**/assets/{battle-driver,pym}-*';
  await page.route(parts, refuse);
  await tier.click();
  await page.getByText('游戏文件加载失败').waitFor();
  await page.unroute(parts);
  await button(page, '巨兽海湾').click();
  await tier.click();
  await button(page, '减小炮倍').waitFor();
  expect(projections).toContain('pym');
});
