/*
 * Plays the app in a simulated native shell, from the login to a shot and back to the hall. openOn
 * puts the shell into a blank page before the app is loaded, so the app finds it there from the
 * start. The tests take a working shell, one where just the class for requests works, and one
 * where just that class is missing; the log tells which calls the shell got and which addresses
 * went past it.
 */
import { expect, test } from 'vitest';
import { press, screen, waitForButton } from './app-page';
import { fillLogin, newPlayer, SCREEN, unlucky, useClient } from './client';
import { enterRoom, findGame, fireOnce, WAYS } from './first-shot';
import { putIntoPhone, SHELL_CLASSES, type Phone } from './phone-shell';

const started = useClient({ random: unlucky });

const PATIENT = { timeout: 60_000 };
const LIMIT_MS = 180_000;

const inApp = (game: number) => WAYS.find((way) => way.client === 'app' && way.game === game)!;

/** The app in a native shell that was there before it. */
async function openOn(phone: Phone) {
  const { client } = started;
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN, 'about:blank');
  const log = await putIntoPhone(page, phone);
  await page.goto(`${client.authority.url}/app/`);
  return { page, player, log };
}

// server matches the addresses that may go past the shell. A path under /sounds/ is thus allowed
// for 14003 but fails the test for 7001.
test.each([
  { app: 'holds all games', packed: true, game: 7001, server: /^\/api\/catalog$/ },
  // What all games share comes from the server here.
  {
    app: 'installs its games',
    packed: false,
    game: 14003,
    server: /^\/(?:api\/catalog$|subgames\.json$|sounds\/|entry-loading\/)/,
  },
])(
  'an app that $app takes from its shell what the shell offers',
  async ({ packed, game, server }) => {
    const { page, player, log } = await openOn({ packed });
    await press(page, '记住账号');
    await findGame(page, inApp(game), player);
    await enterRoom(page, inApp(game));
    await fireOnce(page);
    // Compares the addresses themselves and not their number, so a failure names them.
    expect(log.pastShell.filter((address) => !server.test(address))).toEqual([]);
    for (const call of ['Http.start', 'DisplayInsets.snapshot', 'RememberedLogin.save', 'LocalAudio.states']) {
      await expect.poll(log.asked, PATIENT).toContain(call);
    }
  },
  LIMIT_MS,
);

test.each(['missing', 'throwing'] as const)(
  'with all classes %s but that for requests, the player plays, reads the help and leaves',
  async (fault) => {
    // Http is spared because the login can't do without it, as the last test shows.
    const faulty = SHELL_CLASSES.filter((name) => name !== 'Http');
    const { page, player } = await openOn({ packed: true, fault, faulty });
    await press(page, '记住账号');
    await findGame(page, inApp(21008), player);
    expect((await screen(page)).texts).toContain('已登录，设备未能保存账号密码。');
    await enterRoom(page, inApp(21008));
    await fireOnce(page);
    await press(page, '菜单');
    await press(page, '帮助');
    await press(page, '关闭指南');
    await press(page, '菜单');
    await press(page, '离开');
    // This button stands in the hall, so seeing it proves that the room was left.
    await waitForButton(page, '切换账号');
  },
  LIMIT_MS,
);

test('without the class for requests the login says that it fails, and can be tried again', async () => {
  const { page, player } = await openOn({ packed: true, fault: 'missing', faulty: ['Http'] });
  await waitForButton(page, '登录捕鱼');
  await fillLogin(page, player);
  await press(page, '登录捕鱼');
  await expect.poll(async () => (await screen(page)).texts, PATIENT).toContain('服务器暂时无法处理，请稍后重试。');
  // The button has to be there again after the failure; that is what makes another try possible.
  await waitForButton(page, '登录捕鱼');
});
