import type { Page } from 'playwright-core';
import { PRODUCTS, type Product } from '../v2/config/products';
import { decodeFrame, type AuthorityPacket } from '../v2/keel-client/wire-v4';
import type { FireReply } from '../v2/src/records/room-packet';
import { press, screen, waitForButton } from './app-page';

type Game = Product['sourceId'];

/** One game in one client. */
export interface Way {
  readonly game: Game;
  readonly client: 'browser' | 'app';
  /** From the first look at the game's own lobby until the cannon can be fired. `look` is over before anything is chosen there. */
  readonly toRoom: (page: Page, look: Look) => Promise<void>;
}

type Look = () => Promise<void>;

/** The roads know where to press on it. */
export const SMALL_SCREEN = { width: 800, height: 450 };
/** Sea in every room, below no control. */
const SEA = [400, 160] as const;
const PATIENT = { timeout: 180_000 };

const button = (page: Page, name: string) => page.getByRole('button', { name, exact: true, disabled: false });

/** A player sees what he presses: it has been drawn by then. */
const drawn = (page: Page) =>
  page.evaluate(() => new Promise((seen) => requestAnimationFrame(() => requestAnimationFrame(seen))));

const throughTiers = async (page: Page, look: Look) => {
  const tier = page.getByRole('button', { name: /^欢乐/ }).first();
  await tier.waitFor(PATIENT);
  await look();
  await tier.click(PATIENT);
  await button(page, '自动开炮').waitFor(PATIENT);
};

/** A hosted page shows its game once it has nothing more to say. */
const throughHostedLobby = async (page: Page, look: Look) => {
  const shown = (end: string) =>
    page.waitForFunction(
      (title) => {
        const inside = document.querySelector<HTMLIFrameElement>(`iframe[title$="${title}"]`)?.contentDocument;
        return inside?.querySelector('canvas') && inside.getElementById('vosk-status')?.textContent === '';
      },
      end,
      PATIENT,
    );
  await shown('原版选场');
  await drawn(page);
  await look();
  // The second card, whether there are three or four.
  await page.mouse.click(340, 246);
  await shown('画面');
};

/** A page of these games tells of itself, and its lobby may not listen yet: it is pressed until the room is there. */
const throughOwnLobby = (lobby: string, room: string, isReady: string, [x, y]: readonly [number, number]) => {
  return async (page: Page, look: Look) => {
    const frame = (address: string) => page.frames().find((each) => each.url().endsWith(address));
    await page.locator('iframe').first().waitFor(PATIENT);
    await page
      .locator('.entry-loading')
      .first()
      .waitFor({ ...PATIENT, state: 'detached' });
    await look();
    const ready = async () =>
      frame(room)
        ?.evaluate<boolean>(isReady)
        .catch(() => false);
    const until = Date.now() + PATIENT.timeout;
    while (!(await ready())) {
      if (Date.now() > until) throw new Error(`ROOM_NOT_REACHED ${room}`);
      if (frame(lobby)) await page.mouse.click(x, y);
      await page.waitForTimeout(300);
    }
  };
};

const CORVO = '/corvo/21008/index.html';
const throughCorvoLobby = throughOwnLobby(CORVO, CORVO, "__mirrorCorvo.scene === 'Fishing'", [400, 403]);
const through7011Lobby = throughOwnLobby(
  '/7011/selector.html',
  '/7011/room.html',
  '__mirror7011Room.ready',
  [196, 225],
);

/** The app draws its own buttons. */
const throughAppTiers = async (page: Page, look: Look) => {
  const tier = /^初级场$|^进入鱼场$|炮倍 0\.1-10$/;
  await waitForButton(page, tier, PATIENT.timeout);
  await drawn(page);
  await look();
  await press(page, tier);
  await waitForButton(page, /^自动$|^自动开炮$|^加炮$/, PATIENT.timeout);
};

const IN_BROWSER = {
  7001: throughTiers,
  7003: throughTiers,
  7004: throughTiers,
  14003: throughHostedLobby,
  38001: throughHostedLobby,
  38002: throughHostedLobby,
  38003: throughHostedLobby,
  21008: throughCorvoLobby,
  7011: through7011Lobby,
} satisfies Partial<Record<Game, Way['toRoom']>>;

/** Every way to play: nine games in the browser, thirteen in the app. */
export const WAYS: readonly Way[] = [
  ...PRODUCTS.filter(({ sourceId }) => sourceId in IN_BROWSER).map(({ sourceId }) => ({
    game: sourceId,
    client: 'browser' as const,
    toRoom: IN_BROWSER[sourceId as keyof typeof IN_BROWSER],
  })),
  ...PRODUCTS.map(({ sourceId }) => ({ game: sourceId, client: 'app' as const, toRoom: throughAppTiers })),
];

/** In the browser, where the game plays there. */
export const wayTo = (wanted: number): Way => WAYS.find(({ game }) => game === wanted)!;

export const addressOf = ({ client }: Way, site: string): string => (client === 'app' ? `${site}/app/` : site);

/** How a player finds and presses what has a name: on the page it is a button, and the app draws its own. */
const HANDS = {
  browser: {
    logIn: '登录',
    shows: (page: Page, name: string) => button(page, name).isVisible(),
    press: (page: Page, name: string) => button(page, name).click(PATIENT),
    waitFor: (page: Page, name: string) => button(page, name).waitFor(PATIENT),
  },
  app: {
    logIn: '登录捕鱼',
    shows: async (page: Page, name: string) => (await screen(page)).buttons.some(({ caption }) => caption === name),
    press: (page: Page, name: string) => press(page, name, PATIENT.timeout),
    waitFor: (page: Page, name: string) => waitForButton(page, name, PATIENT.timeout),
  },
} as const;

const nameOf = (game: Game): string => PRODUCTS.find(({ sourceId }) => sourceId === game)!.name;

/** Logs in a player who is registered, and turns the hall's pages to the game. */
export async function findGame(page: Page, way: Way, player: { account: string; password: string }) {
  const hands = HANDS[way.client];
  // A page that has to begin anew forgets what was typed.
  await hands.waitFor(page, hands.logIn);
  await page.getByLabel('账号', { exact: true }).fill(player.account, PATIENT);
  await page.getByLabel('密码', { exact: true }).fill(player.password);
  await hands.press(page, hands.logIn);
  await turnTo(page, way);
}

/** Turns the hall's pages to the game. */
export async function turnTo(page: Page, { game, client }: Way): Promise<void> {
  const hands = HANDS[client];
  await hands.waitFor(page, '切换账号');
  if (await hands.shows(page, nameOf(game))) return;
  await hands.press(page, (await hands.shows(page, '下一页')) ? '下一页' : '上一页');
  await hands.waitFor(page, nameOf(game));
}

/** Presses the game in the hall, once, and goes on until the cannon can be fired. */
export async function enterRoom(page: Page, { game, client, toRoom }: Way, look: Look = async () => {}): Promise<void> {
  await HANDS[client].press(page, nameOf(game));
  await toRoom(page, look);
}

/** Presses the sea until the authority has taken a shot. */
export async function fireOnce(page: Page): Promise<void> {
  const line = await page.context().newCDPSession(page);
  let isTaken = false;
  line.on('Network.webSocketFrameReceived', ({ response }) => {
    const { messages } = decodeFrame(Buffer.from(response.payloadData, 'base64')) as AuthorityPacket;
    isTaken ||= messages.some(({ ok, body }) => ok && (body as Partial<FireReply>).acceptedAt !== undefined);
  });
  await line.send('Network.enable');
  const until = Date.now() + PATIENT.timeout;
  while (!isTaken) {
    if (Date.now() > until) throw new Error('NO_SHOT_TAKEN');
    await page.mouse.click(...SEA);
    await page.waitForTimeout(100);
  }
  await line.detach();
}
