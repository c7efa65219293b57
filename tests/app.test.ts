/*
 * Plays whole visits in the app as a player would: log in, choose a room, shoot, leave, and
 * compare the hall's amount with the server's books. Buttons are pressed where the app says it
 * drew them, and results are read from the texts and diagnostics that it reports. Both tests use
 * one client with players of their own.
 */
import { expect, test } from 'vitest';
import { press, screen } from './app-page';
import { fillLogin, newPlayer, SCREEN, status, unlucky, useClient } from './client';

const started = useClient({ random: unlucky });

const PATIENT = { timeout: 60_000 };
const LIMIT_MS = 180_000;

test(
  'in the app a player logs in, plays, takes his coins home, and is remembered',
  async () => {
    const { client } = started;
    const player = newPlayer();
    await client.enrol(player);
    const page = await client.open(SCREEN, `${client.authority.url}/app/`);
    await fillLogin(page, player);
    // Must come before the login, as the reload further down relies on what is remembered here.
    await press(page, '记住账号');
    await press(page, '登录捕鱼');

    await press(page, '巨兽海湾');
    await press(page, /炮倍 0\.1-10$/);
    await press(page, '自动开炮');
    await expect.poll(async () => (await status(page)).diagnostics.impacts, PATIENT).toBeGreaterThan(3);
    await press(page, '自动开炮');
    // The notice must reach a player at the table. The call without a text takes it back before he
    // leaves.
    client.authority.maintenance('服务器即将维护');
    await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain('服务器即将维护');
    client.authority.maintenance();
    await press(page, '展开游戏菜单');
    await press(page, '正常离桌返回大厅');
    await expect
      .poll(async () => (await screen(page)).buttons.map(({ caption }) => caption), PATIENT)
      .toContain('切换账号');
    // Read after the hall is back. The same amount must show again after the reload, so the later
    // login may not change it.
    const owned = await client.books(player);
    await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain(String(owned));
    expect((await status(page)).diagnostics.errors).toEqual([]);

    // Drops all that the page held in memory. The next login fills in no form, so it works just
    // with what the browser kept.
    await page.reload();
    await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain('已记住密码，点击登录');
    await press(page, '登录捕鱼');
    await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain(String(owned));
  },
  LIMIT_MS,
);

test(
  'a game that the app draws itself is chosen in its own lobby, played, and left with what the books say',
  async () => {
    const { client } = started;
    const player = newPlayer();
    await client.enrol(player);
    const page = await client.open(SCREEN, `${client.authority.url}/app/`);
    await fillLogin(page, player);
    await press(page, '登录捕鱼');
    await press(page, '铁锚远征');
    await press(page, '进入鱼场');
    await press(page, '自动');
    // A place in the water has no caption that `press` could find, so this clicks fixed
    // coordinates of the page.
    await page.mouse.click(400, 160);
    // A new player is taken to own 20,000. The first other amount in the books shows that shots
    // have been paid for.
    await expect.poll(() => client.books(player), PATIENT).not.toBe(20_000);
    // Ends the automatic fire before the menu is opened.
    await press(page, '自动');
    await press(page, '菜单');
    await press(page, '离开');
    await expect
      .poll(async () => (await screen(page)).buttons.map(({ caption }) => caption), PATIENT)
      .toContain('切换账号');
    const owned = await client.books(player);
    await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain(String(owned));
  },
  LIMIT_MS,
);
