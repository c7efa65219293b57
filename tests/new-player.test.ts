/*
 * Takes one new account through the client in a browser: it registers, logs in, plays, claims its
 * cashback, leaves the account and logs in again. The same walk runs once for each entry of WAYS,
 * as each button is pressed through the way's own press, while text is filled in directly. The
 * steps build on each other: the account registered at the start is the one that logs in twice,
 * and the coins owned after the claim must be seen again at the end.
 */
import type { BrowserContextOptions, Locator } from 'playwright-core';
import { expect, test } from 'vitest';
import { button, coins, newPlayer, PHONE, SCREEN, status, unlucky, useClient } from './client';

const started = useClient({ random: unlucky });
/** For a machine that has much else to do. */
const LIMIT_MS = 180_000;
const PATIENT = { timeout: 30_000 };

/** Tab by tab, as far as it takes. */
async function pressByKey(target: Locator): Promise<void> {
  const { keyboard } = target.page();
  const hasFocus = () => target.evaluate((element) => element === document.activeElement);
  // Focus is checked before Tab is pressed, so a button that has it already isn't passed by. Each
  // round presses Tab at most once and looks again.
  const reach = async () => (await hasFocus()) || keyboard.press('Tab').then(hasFocus);
  await expect.poll(reach, { ...PATIENT, interval: 10 }).toBe(true);
  await keyboard.press('Enter');
}

interface Way {
  readonly device: string;
  readonly screen: BrowserContextOptions;
  press(target: Locator): Promise<void>;
}

const WAYS: readonly Way[] = [
  { device: 'a mouse', screen: SCREEN, press: (target) => target.click() },
  {
    device: 'a finger, on an upright phone',
    screen: { ...PHONE, deviceScaleFactor: 1 },
    press: (target) => target.tap(),
  },
  { device: 'the keyboard alone', screen: { viewport: { width: 640, height: 480 } }, press: pressByKey },
];

test.each(WAYS)(
  'a new player registers, plays, takes his cashback and comes back, with $device',
  async (way) => {
    const { client } = started;
    const page = await client.open(way.screen);
    const player = newPlayer();
    // A text must match the whole name, as exact is set. A pattern such as /^仙宫厅/ isn't bound by
    // that and fits by its beginning.
    const press = (name: string | RegExp) => way.press(page.getByRole('button', { name, exact: true }));
    const fill = (label: string, text: string) => page.getByLabel(label, { exact: true }).fill(text);

    await press('没有账号？注册账号');
    await fill('账号', player.account);
    await fill('昵称', player.nickname);
    await fill('密码', player.password);
    await fill('确认密码', player.password);
    await press('注册');
    await page.getByText('注册成功').waitFor();
    await fill('密码', player.password);
    await press('登录');

    await press('规则说明');
    await page.getByText('长期理论返还率').waitFor();
    await press('关闭');
    await press('巨兽海湾');
    await press('返回大厅');
    await press('幽影海沟');
    await press(/^仙宫厅/);

    await press('自动开炮');
    // One impact must be counted before the table is left, so the balances below come from real
    // play.
    await expect.poll(async () => (await status(page)).diagnostics.impacts, PATIENT).toBeGreaterThan(0);
    await press('自动开炮');
    await press('展开游戏菜单');
    await press('正常离桌返回大厅');

    await press('个人信息');
    const won = await client.books(player);
    expect(await coins(page)).toBe(won);
    await press('提取到金币');
    await button(page, '暂无可领取').waitFor();
    // The button's new text shows that the claim is through. Read earlier, the books could still
    // hold the old amount.
    const owned = await client.books(player);
    expect(owned).toBeGreaterThan(won);
    expect(await coins(page)).toBe(owned);
    await press('返回大厅');

    await press('切换账号');
    await fill('密码', player.password);
    await press('登录');
    await button(page, '切换账号').waitFor();
    expect(await coins(page)).toBe(owned);
  },
  LIMIT_MS,
);
