import type { Page } from 'playwright-core';
import { expect } from 'vitest';
import type { VoskSourceId } from '../v2/src/vosk/products';
import { button, coins, hostedGame, logIn, newPlayer, SCREEN, type TestClient } from './client';

type Place = readonly [x: number, y: number];

/** Where to press on a window of 800x450. */
interface GamePlaces {
  readonly name: string;
  /** The game's list of its fish, as the page's own engine reaches it. */
  readonly fish: string;
  /** A room in the game's lobby. */
  readonly card: Place;
  readonly menu: Place;
  readonly exit: Place;
}

const MENU = { menu: [14, 225], exit: [40, 258] } as const;
const allOf = (manager: string): string => `cc.classNamed('${manager}').getInstance().all`;
const PATIENT = { timeout: 60_000 };

const GAMES: Readonly<Record<VoskSourceId, GamePlaces>> = {
  14003: { name: '星河渔火', fish: allOf('QVFishManager'), card: [305, 246], ...MENU },
  38001: { name: '浪涌猎场', fish: allOf('BNFishManager'), card: [305, 246], ...MENU },
  38002: { name: '火山暖流', fish: allOf('WDFishManager'), card: [210, 246], ...MENU },
  38003: {
    name: '珊瑚迷城',
    fish: `cc.director.getScene().getComponentInChildren('Fish1GameMain')._fishSystem._aryFishData`,
    card: [190, 220],
    menu: [35, 142],
    exit: [45, 242],
  },
};

/**
 * A new player chooses a room on the game's own screen, sees fish swim, fires until that has cost or brought him something, and
 * goes home. `prepare` gets the page before it has opened any game.
 */
export async function playVoskGame(
  client: TestClient,
  game: VoskSourceId,
  prepare: (page: Page) => Promise<void> = async () => {},
): Promise<void> {
  const { name, fish, card, menu, exit } = GAMES[game];
  const player = newPlayer();
  await client.enrol(player);
  const page = await client.open(SCREEN);
  await prepare(page);
  await logIn(page, player);
  const before = await client.books(player);
  await button(page, name).click();
  await hostedGame(page, '原版选场');
  await page.mouse.click(...card);
  await hostedGame(page, '画面');
  const places = (): Promise<string> =>
    page.frames().at(-1)!.evaluate(`JSON.stringify(${fish}.map((each) => (each.fishFlockUnit ?? each.node).position))`);
  await expect.poll(places, PATIENT).not.toBe('[]');
  const first = await places();
  await expect.poll(places, PATIENT).not.toBe(first);

  await page.mouse.move(400, 150);
  await page.mouse.down();
  await expect.poll(() => coins(page), PATIENT).not.toBe(before);
  await page.mouse.up();
  // The menu slides in from the left edge.
  await page.mouse.click(...menu);
  await page.waitForTimeout(2000);
  await page.mouse.click(...exit);
  await button(page, '切换账号').waitFor(PATIENT);
  expect(await coins(page)).toBe(await client.books(player));
}
