/*
 * Drives the running app by its visible words: each test sets the server's replies by path,
 * presses captions and waits for texts. Both share one app, so the first closes its dialog before
 * the second signs in.
 */
import { afterAll, beforeAll, expect, test } from 'vitest';
import { catalogGame, catalogue } from '../../client/keel/testing/catalogue';
import { nativeApp } from '../testing/nativeApp';

let app: Awaited<ReturnType<typeof nativeApp>>;
beforeAll(async () => void (app = await nativeApp(['fishing_08'])));
afterAll(() => app.end());

test('the basic rules can always be read, those of a tier once the server has sent them', async () => {
  const published = catalogue('fishing_08', catalogGame('fishing_09', { rulesVersion: 'r7', mathVersion: 'm2' }));
  published.games[1]!.tiers[0]!.enabled = false;
  // The catalogue fails first, so the dialog must show its notice and still offer the basic rules.
  app.replies['/api/catalog'] = 'SERVER_DRAINING';
  await app.press('游戏规则与概率说明');
  await app.reads('暂未读取到服务端场次规则，请重新查询。');
  await app.reads('共享池与个人池');

  // The same dialog recovers by its own button, without being opened again.
  app.replies['/api/catalog'] = published;
  await app.press('重新查询');
  await app.press('场次规则');
  await app.reads('长期理论返还率');
  await app.press('下一页');
  await app.reads('2 / 3');
  // Steps to the second game, whose versions were set to r7 and m2 above.
  await app.press('›');
  await app.reads('r7 / m2');
  await app.reads('该场次未提供可核对的参数，不能据此判断实际概率。');
  expect(app.texts()).not.toContain('长期理论返还率');
  await app.press('关闭');
});

test('cashback is claimed in the profile, which then shows the new balance', async () => {
  // At 10000 units a coin, 5000 units are 0.5 coins, and the balance of 20005000 reads 2000.5.
  const pot = { unitScale: 10000, rateBps: 100, totalUnits: '5000', claimedUnits: '0', version: 1 };
  const me = app.replies['/api/v3/me'] as object;
  app.replies['/api/v3/cashback'] = { ...pot, pendingUnits: '5000' };
  app.replies['/api/v3/ledger'] = { entries: [] };
  await app.type('账号', 'ann');
  await app.type('密码', 'deep-blue-7');
  await app.press('登录捕鱼');
  await app.press('个人信息');
  await app.reads('捕鱼金币：2000');
  app.replies['/api/v3/me'] = { ...me, balanceUnits: '20005000', version: 2 };
  // A getter, because the reply must repeat fields of a request that isn't sent until the button
  // is pressed.
  Object.defineProperty(app.replies, '/api/v3/cashbackClaim', {
    // The server answers with the name that the claim was sent under.
    get: () => ({
      ...app.asked.at(-1)!.body,
      claimedUnits: '5000',
      balanceUnits: '20005000',
      version: 2,
      replayed: false,
    }),
  });
  await app.press('提取到金币');
  await app.reads('捕鱼金币：2000.5');
  await app.reads('已提取 0.5 金币，已存入账户金币。');
  await app.press('返回大厅');
  await app.press('切换账号');
});
