/*
 * Plays login and registration through the running app, by the captions a player sees. The store
 * of the device is replaced by the variable kept, which outlives an app, so that a test can end
 * one app and start another on the same store. Requests are read back through sent.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { fishingAudio } from '../../../client/src/sound/FishingOriginalAudio';
import { sound } from '../../../engine/index';
import { nativeApp } from '../testing/nativeApp';

let app: Awaited<ReturnType<typeof nativeApp>>;
let kept: { account: string; password: string } | undefined;

async function start(): Promise<void> {
  app = await nativeApp(['fishing_08'], {
    'demo.TidewynRememberedLogin': (method, account = '', password = '') => {
      if (method === 'account') return kept?.account ?? '';
      // Gives the password out for the account it was saved with, and an empty text for another.
      if (method === 'password') return kept?.account === account ? kept.password : '';
      // Any method but the two above and 'save' empties the store, which is how 'clear' works
      // here.
      kept = method === 'save' ? { account, password } : undefined;
      return true;
    },
  });
}
beforeEach(() => void (kept = undefined));
afterEach(() => app.end());

const sent = (action: string) => app.asked.filter(({ path }) => path.endsWith(`/${action}`)).map(({ body }) => body);

test('a login is remembered for the next start, until the server refuses it', async () => {
  await start();
  await app.press('记住账号');
  // Blanks and the capital are there on purpose: the store has to receive 'ann'.
  await app.type('账号', ' Ann ');
  await app.type('密码', 'deep-blue-7');
  await app.press('登录捕鱼');
  await app.until(() => expect(kept).toEqual({ account: 'ann', password: 'deep-blue-7' }));
  await app.press('切换账号');
  await app.until(() => expect(kept).toBeUndefined());
  // Ends the first app by hand; afterEach ends the second.
  app.end();

  kept = { account: 'ann', password: 'deep-blue-7' };
  await start();
  await app.reads('已记住密码，点击登录');
  // Nothing is kept for 'bob' and no password is typed, so this press ends in the message about
  // missing input.
  await app.type('账号', 'bob');
  await app.press('登录捕鱼');
  await app.reads('请输入账号和密码。');
  await app.type('账号', 'ann');
  app.replies['/api/v3/login'] = 'LOGIN_FAILED';
  await app.press('登录捕鱼');
  await app.reads('已保存的密码已失效，请重新输入密码。');
  // A single request in the second app proves that the press for 'bob' sent nothing, and the
  // refusal has emptied the store.
  expect([sent('login'), kept]).toEqual([[{ account: 'ann', password: 'deep-blue-7' }], undefined]);
});

test('the hall opens with its music', async () => {
  fishingAudio.dispose();
  const music = vi.spyOn(sound, 'music');
  await start();
  await app.type('账号', 'ann');
  await app.type('密码', 'deep-blue-7');
  await app.press('登录捕鱼');
  await app.reads('选 择 捕 鱼');
  expect(music).toHaveBeenCalledOnce();
});

test('a registration without an answer is sent again as the same one', async () => {
  await start();
  await app.press('没有账号？注册');
  // The confirmation is left out, so the first press fails on the device and sends no request.
  const form = { '账号（4～32 位）': 'Carol', '昵称（1～16 字）': '渔夫', '密码（8～64 个字符）': 'deep-blue-7' };
  for (const [label, text] of Object.entries(form)) await app.type(label, text);
  await app.press('注册账号');
  await app.reads('两次输入的密码不一致。');
  await app.type('确认密码', 'deep-blue-7');
  // Three presses without an answer: the first two with the same input, the third with another
  // nickname.
  for (const nickname of ['渔夫', '渔夫', '船长']) {
    await app.type('昵称（1～16 字）', nickname);
    await app.press('注册账号');
    await app.reads('连不上服务器，请检查网络后重试。');
  }
  const [first, again, changed] = sent('register');
  expect([again!.operationId === first!.operationId, changed!.operationId === first!.operationId]).toEqual([
    true,
    false,
  ]);

  app.replies['/api/v3/register'] = { account: 'carol', nickname: '船长', displayId: '100002', userId: 'user_2' };
  await app.press('注册账号');
  await app.reads('注册成功，玩家 ID 100002。请使用刚设置的密码登录。');
  // The login form has taken over the account from the reply.
  expect(app.texts()).toContain('carol');
});
