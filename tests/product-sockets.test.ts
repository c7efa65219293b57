/*
 * Checks a server that is started with productSockets: after login no socket is open, and three
 * choices of a room must lead to three different ones. The first choice is refused for
 * maintenance, the second ends when the player is put out, and the third gets in. After the first
 * two the player has to be back in the lobby, where the next choice begins.
 */
import type { Page } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, logIn, newPlayer, status, useClient } from './client';

const started = useClient({ productSockets: true });

const PATIENT = { timeout: 60_000 };

async function choose(page: Page, game: string): Promise<void> {
  await button(page, game).click();
  await page.getByRole('button', { name: /^欢乐/ }).click(PATIENT);
}

test('with a socket for each game, a player is refused, put out and let into another game', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open();
  const opened: string[] = [];
  // Only the query is kept, as the ticket stands there. A ticket used twice would count once in
  // the set below.
  page.on('websocket', (socket) => void opened.push(new URL(socket.url()).search));
  const tell = (text: string) => page.getByRole('status').filter({ hasText: text }).waitFor(PATIENT);
  await logIn(page, player);
  await button(page, '切换账号').waitFor(PATIENT);
  expect(opened).toEqual([]);

  client.authority.maintenance('服务器即将维护');
  await choose(page, '幽影海沟');
  await tell('服务器正在维护');
  await button(page, '切换账号').waitFor(PATIENT);
  // Called without a text, this has to lift the maintenance, or the next choice couldn't get in.
  client.authority.maintenance();

  await choose(page, '幽影海沟');
  await button(page, '展开游戏菜单').waitFor(PATIENT);
  const { userId } = (await status(page)) as unknown as { userId: string };
  client.authority.kick(userId);
  await tell('已结算离桌');
  await button(page, '切换账号').waitFor(PATIENT);

  await choose(page, '金鳞夜巡');
  await button(page, '展开游戏菜单').waitFor(PATIENT);
  expect(new Set(opened).size).toBe(3);
  expect(opened.every((search) => search.startsWith('?ticket='))).toBe(true);
}, 300_000);
