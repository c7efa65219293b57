/*
 * Exchanges the site and its build id under open pages, and checks what players notice of it. The
 * authority serves the folder `served`; the web server before it passes files through but tells
 * the build id itself, so a test can lay new files first and announce them later. `next` holds a
 * second release in which a picture of game 7003 differs. The tests share both folders and the
 * server, and they need their order: the first leaves the new release in place, the second goes
 * back to the test site and forward again, and the third goes back once more.
 */
import { cpSync, mkdtempSync, readFileSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import path from 'node:path';
import type { Page } from 'playwright-core';
import { afterAll, afterEach, beforeAll, expect, test } from 'vitest';
import { publishReleases } from '../tools/releases';
import { buildOf, layOver, nameBuild } from '../tools/site';
import type { SubgameRecord } from '../v2/client/SubgameAssets/records';
import { press, waitForButton } from './app-page';
import { button, fillLogin, logIn, newPlayer, SCREEN, status, TestClient } from './client';
import { TEST_SITE } from './site';
import { WebServer } from './web-server';

const PATIENT = { timeout: 40_000 };
const GAME = '幽影海沟';
const TIER = /炮倍 0\.1-10$/;

const folder = mkdtempSync(path.join(tmpdir(), 'update-'));
const [served, next] = [path.join(folder, 'served'), path.join(folder, 'next')];
let client: TestClient;
let server: WebServer;

const gamesOf = (site: string) =>
  (JSON.parse(readFileSync(path.join(site, 'subgames.json'), 'utf8')) as { games: SubgameRecord[] }).games;
/**
 * Goes by the list of games that lies in the site at this moment, so the answer changes once
 * another release is laid over it.
 */
const packageOf = (site: string) => path.join(site, gamesOf(site).find(({ gameId }) => gameId === '7003')!.baseUrl);

/** The site once more, with another picture in the game. */
function makeNextRelease(): void {
  const drawn = path.join(folder, 'drawn/7003');
  // The old manifests stay behind, since publishing describes the changed files anew.
  cpSync(packageOf(served), drawn, { recursive: true, filter: (file) => !file.endsWith('subgame-manifests') });
  const { late, resources } = JSON.parse(readFileSync(path.join(drawn, 'dragon7003/meta.json'), 'utf8'));
  // Takes the first two late resources and puts the file of one in the place of the other. The
  // names stay the same and only the content changes.
  const [one, other] = Object.keys(late).map((name) => path.join(drawn, resources[name]));
  cpSync(one!, other!);
  cpSync(served, next, { recursive: true, filter: (file) => !file.endsWith('__games') });
  const [changed] = publishReleases(path.dirname(drawn), { pages: new Map(), adapters: new Map() }, next);
  // Keeps the served records of the other games and replaces that of 7003, so the new build
  // differs from the old one in this game alone.
  nameBuild(
    next,
    gamesOf(served).map((game) => (game.gameId === '7003' ? changed! : game)),
  );
}

beforeAll(async () => {
  // `served` has to be filled first: the next release is made from it, and the server reads its
  // build id there.
  layOver(TEST_SITE, served);
  makeNextRelease();
  client = await TestClient.start({ staticFolder: served });
  server = await WebServer.open(client.authority.url, buildOf(served));
});
afterEach(() => client.closePages());
// A start that failed may have left either of them unset; the folder is removed all the same.
afterAll(async () => {
  server?.close();
  await client?.close();
  rmSync(folder, { recursive: true, force: true });
});

/** A page of somebody's own. What he keeps in his browser outlives it. */
async function open(address = '/', earlier?: Page): Promise<Page> {
  // A page in the earlier one's context shares its storage, even when that earlier page is closed
  // already.
  if (!earlier) return client.open(SCREEN, server.url + address);
  const page = await earlier.context().newPage();
  await page.goto(server.url + address);
  return page;
}

async function sitDown(page: Page): Promise<void> {
  await button(page, GAME).click();
  await page.getByRole('button', { name: TIER }).click();
  await button(page, '自动开炮').waitFor(PATIENT);
}

async function openInApp(page: Page, player: { account: string; password: string }, game: string): Promise<void> {
  await fillLogin(page, player);
  await press(page, '登录捕鱼');
  await press(page, game);
  await waitForButton(page, TIER);
}

test('an update of a game reaches players, and takes nothing away from those who play it', async () => {
  const [seated, away, late] = [newPlayer(), newPlayer(), newPlayer()];
  await Promise.all([seated, away, late].map((player) => client.enrol(player)));

  // Kept from before the update, because `packageOf` gives the new package afterwards.
  const old = packageOf(served);
  // One sits at a table and still waits for pictures; one looks at another game in the app; one is about to log in.
  const letPicturesCome = server.hold(/\/Win_Medal_tex\.webp$/);
  const [table, app, hall] = await Promise.all([open(), open('/app/'), open()]);
  await Promise.all([logIn(table, seated).then(() => sitDown(table)), openInApp(app, away, '巨兽海湾')]);
  await app.close();

  // The files are new, but the server still tells the old id. So `hall` learns of the update from
  // its login and not from asking for the version: the first login brings only the message, and
  // the second lets the player in.
  layOver(next, served);
  letPicturesCome();
  await logIn(hall, late);
  await hall.getByText('游戏已更新，请重新登录。').waitFor();
  await logIn(hall, late);
  await sitDown(hall);

  // Only now can the table hear of the new build. It has to go on playing, which the shot and its
  // impacts show, and may update after the player has left.
  server.buildId = buildOf(next);
  await table.getByText('有新版本，离桌后自动更新').waitFor();
  await table.mouse.click(400, 150);
  await expect.poll(async () => (await status(table)).diagnostics.impacts, PATIENT).toBeGreaterThan(0);
  await button(table, '展开游戏菜单').click();
  await button(table, '正常离桌返回大厅').click();
  await table.getByText('已结算离桌。游戏已更新，请重新登录。').waitFor();

  // Now that nobody plays it any more.
  rmSync(old, { recursive: true });
  // This browser looked at the lobby under the old release. With the old package deleted, any
  // request for it would end as a 404 in `server.missing`.
  const back = await open('/app/', app);
  await openInApp(back, away, GAME);
  await press(back, TIER);
  await waitForButton(back, '自动开炮');
  expect(server.missing).toEqual([]);
}, 180_000);

test('an update waits for whoever types his password, and the next one still tells why he has to log in', async () => {
  const player = newPlayer();
  await client.enrol(player);
  const page = await open();
  const password = page.getByLabel('密码', { exact: true });
  const looks = () => page.waitForResponse(/api\/version$/);
  await page.getByLabel('账号', { exact: true }).fill(player.account);
  // Half of the password is typed before the update and half after it. A reload in between would
  // lose the first four characters, and the login would fail.
  await password.pressSequentially(player.password.slice(0, 4));
  layOver(TEST_SITE, served);
  server.buildId = buildOf(served);
  // Waits for two answers, as the first may have been on its way before the id changed.
  await looks().then(looks);
  await password.pressSequentially(player.password.slice(4));
  await button(page, '登录').click(PATIENT);
  const why = page.getByText('游戏已更新，请重新登录。');
  await why.waitFor(PATIENT);

  layOver(next, served);
  // Nobody is typing now, so the page loads by itself. The wait is set up before the id changes,
  // and the reason for the login has to outlast the load.
  const loaded = page.waitForEvent('load');
  server.buildId = buildOf(served);
  await loaded;
  await why.waitFor(PATIENT);
}, 120_000);

test('whoever types his registration goes on after an update', async () => {
  const page = await open();
  await button(page, '没有账号？注册账号').click();
  await page.getByLabel('账号', { exact: true }).fill('new_angler');
  await page.getByLabel('昵称', { exact: true }).fill('钓鱼人');
  // The version before was the better one.
  layOver(TEST_SITE, served);
  // Unlike with a password, the page does load while the form is filled. The open form and both
  // values must be there again afterwards.
  const loaded = page.waitForEvent('load');
  server.buildId = buildOf(served);
  await loaded;
  await page.getByRole('heading', { name: '注册账号' }).waitFor();
  const typed = ['账号', '昵称'].map((name) => page.getByLabel(name, { exact: true }).inputValue());
  expect(await Promise.all(typed)).toEqual(['new_angler', '钓鱼人']);
});
