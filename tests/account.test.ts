/*
 * Drives the account form in a real page against a running server. The three tests share one
 * client from `useClient`, but each opens its own page and makes its own player. A registration
 * goes through one complaint after another until it succeeds, a lost answer is made good by
 * sending again, and a hall whose request fails is loaded at a second try.
 */
import { expect, test } from 'vitest';
import { button, logIn, newPlayer, PHONE, useClient } from './client';

const started = useClient();

/** What the form tells the player. */
const notice = 'p[role="alert"]';

test('a new player registers, is told what is wrong on the way, plays and leaves', async () => {
  const { client } = started;
  const page = await client.open();
  const player = newPlayer();
  // Takes the name that the first correction below types as `Harbour_Master ` with capitals and a
  // trailing space. The form must still call it taken, so neither makes a new name.
  await client.enrol({ ...player, account: 'harbour_master' });
  await button(page, '没有账号？注册账号').click();

  // The confirmation is right from the start. So `deep-blue-8` gets past the rule for passwords
  // and fails just because the two differ.
  const input = { 账号: '1st', 昵称: '老*船长', 密码: 'short', 确认密码: player.password, 推荐码: '012345' };
  const corrections = [
    { says: '账号需为', input: '账号', to: 'Harbour_Master ' },
    { says: '昵称需为', input: '昵称', to: player.nickname },
    { says: '密码需为', input: '密码', to: 'deep-blue-8' },
    { says: '两次输入的密码不一致', input: '密码', to: player.password },
    { says: '推荐码无效', input: '推荐码', to: '' },
    { says: '已被注册', input: '账号', to: player.account },
  ];
  // `exact` matters here: 密码 is also part of the label 确认密码, and a loose match would find both
  // fields.
  for (const [label, text] of Object.entries(input)) await page.getByLabel(label, { exact: true }).fill(text);
  // The order of the corrections is the order in which complaints must appear. Each round sends
  // the form, waits for its complaint, and mends that one field.
  for (const { says, input: label, to } of corrections) {
    await button(page, '注册').click();
    await page.locator(notice, { hasText: says }).waitFor();
    await page.getByLabel(label, { exact: true }).fill(to);
  }
  await button(page, '注册').click();
  await page.locator(notice, { hasText: /注册成功，玩家ID \d{6}。/ }).waitFor();

  await logIn(page, { ...player, password: 'deep-red-7' });
  await page.locator(notice, { hasText: '账号或密码不正确' }).waitFor();
  // The account stays in the form after a refused login, so the password is all that is typed
  // again.
  await page.getByLabel('密码', { exact: true }).fill(player.password);
  await page.keyboard.press('Enter');
  await button(page, '切换账号').click();
  await button(page, '登录').waitFor();
  expect(await page.getByLabel('密码', { exact: true }).inputValue()).toBe('');
});

test('a registration whose answer got lost is completed by sending it again', async () => {
  const page = await started.client.open();
  const player = newPlayer();
  await page.route('**/api/v3/register', async (route) => {
    // The server gets the request and registers the player, then the page sees a broken
    // connection. The route goes after one use, so the second try gets its answer.
    await route.fetch();
    await route.abort();
    await page.unroute('**/api/v3/register');
  });
  await button(page, '没有账号？注册账号').click();
  await page.getByLabel('账号', { exact: true }).fill(player.account);
  await page.getByLabel('昵称').fill(player.nickname);
  await page.getByLabel('密码', { exact: true }).fill(player.password);
  await page.getByLabel('确认密码').fill(player.password);
  await button(page, '注册').click();
  await page.locator(notice, { hasText: '连不上服务器' }).waitFor();
  // The same account and password again must count as success, not as a name already taken.
  await button(page, '注册').click();
  await page.locator(notice, { hasText: '注册成功' }).waitFor();
});

test('a hall that does not load can be asked for again, on a phone too', async () => {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(PHONE);
  await page.route('**/api/v3/me', (route) => route.abort());
  await logIn(page, player);
  const retry = button(page, '重新加载大厅');
  await retry.waitFor();
  // The way must be free before the tap, or the retry would fail like the first request.
  await page.unroute('**/api/v3/me');
  await retry.tap();
  await button(page, '切换账号').waitFor();
  expect(await retry.count()).toBe(0);
});
