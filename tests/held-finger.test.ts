/*
 * Puts a real touch down on a game's canvas area, breaks the connection under it and expects
 * presses to work after the player logs in again. The page reaches the client's authority through
 * `network`, which all steps share, so `pull` and `restore` act on the line that the page uses.
 * `Finger` keeps press and lift apart, which lets the touch outlast the break.
 */
import type { CDPSession, Page } from 'playwright-core';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { button, hostedGame, logIn, newPlayer, SCREEN, status, unlucky, useClient } from './client';
import { Network } from './network';

const started = useClient({ random: unlucky });
let network: Network;
beforeAll(async () => {
  network = await Network.open(started.client.authority.url);
});
afterAll(() => network.close());

const TOUCH = { ...SCREEN, hasTouch: true };
const PATIENT = { timeout: 40_000 };

interface Spot {
  readonly x: number;
  readonly y: number;
}

/** A real finger, whose touches the browser makes into events of its own. */
class Finger {
  private constructor(private readonly browser: CDPSession) {}

  static async over(page: Page): Promise<Finger> {
    return new Finger(await page.context().newCDPSession(page));
  }

  async press({ x, y }: Spot): Promise<void> {
    // The touch stays down until `lift` sends its end, which must name no points.
    await this.browser.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] });
  }

  async lift(): Promise<void> {
    await this.browser.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
  }
}

const frames = (page: Page) => page.locator('iframe');

test('a finger that lies on a game while the line breaks can press again after the next login', async () => {
  const player = newPlayer();
  await started.client.enrol(player);
  const page = await started.client.open(TOUCH, network.url);
  const finger = await Finger.over(page);
  const tap = async (spot: Spot) => {
    await finger.press(spot);
    await finger.lift();
  };
  await logIn(page, player);
  await button(page, '星河渔火').click();
  await hostedGame(page, '原版选场');
  await tap({ x: 305, y: 246 });
  await hostedGame(page, '画面');

  await finger.press({ x: 400, y: 150 });
  network.pull();
  await page.getByRole('status').filter({ hasText: '连接已断开' }).waitFor(PATIENT);
  // Hidden frames are enough while the finger is down; that none is left in the document is
  // expected only after the lift.
  await expect.poll(() => frames(page).filter({ visible: true }).count()).toBe(0);
  await finger.lift();
  await expect.poll(() => frames(page).count()).toBe(0);

  network.restore();
  await logIn(page, player);
  for (const card of [button(page, '幽影海沟'), page.getByRole('button', { name: /^欢乐厅/ })]) {
    // A trial click waits until the card can be clicked but doesn't click, so the box measured
    // next is where the tap must land.
    await card.click({ trial: true });
    const { x, y, width, height } = (await card.boundingBox())!;
    await tap({ x: x + width / 2, y: y + height / 2 });
  }
  await button(page, '自动开炮').waitFor(PATIENT);
  await finger.press({ x: 400, y: 150 });
  await expect.poll(async () => (await status(page)).diagnostics.launches, PATIENT).toBeGreaterThan(0);
}, 120_000);
