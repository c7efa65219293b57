import { readdirSync, statSync } from 'node:fs';
import path from 'node:path';
import type { Browser, Page } from 'playwright-core';
import { press, waitForButton } from '../tests/app-page';
import { startAuthority } from '../authority/server';
import { PRODUCTS } from '../v2/config/products';
import { SITE } from './build';
import { countPictureMemory, mostPictureMemory } from './picture-memory';
import { root } from './stamp';

type Figures = Record<string, { ratio: number; limit: number }>;

const MB = 1e6;
const HALL = 1 * MB;
const FIRST_SHOT = 5 * MB;
/** Of graphics memory. */
const ROOM_PICTURES = 100 * MB;
const PATIENT = { timeout: 180_000 };
const PASSWORD = 'deep-blue-7';

/** From the hall's card of a game to its room. */
type Road = (page: Page) => Promise<void>;

const throughTiers: Road = async (page) => {
  await page.getByRole('button', { name: /^欢乐/ }).first().click(PATIENT);
  await page.getByRole('button', { name: '自动开炮', exact: true }).waitFor(PATIENT);
};

/** A hosted page shows its game once it has nothing more to say. */
const throughHostedLobby: Road = async (page) => {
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
  // The second card, whether there are three or four.
  await page.mouse.click(340, 246);
  await shown('画面');
};

/** A page of these games tells of itself, and its lobby may not listen yet: it is pressed until the room is there. */
const throughOwnLobby =
  (page: string, isReady: string, [x, y]: readonly [number, number]): Road =>
  async (client) => {
    const frame = () => client.frames().find((each) => each.url().endsWith(page));
    const ready = async () =>
      frame()
        ?.evaluate<boolean>(isReady)
        .catch(() => false);
    const until = Date.now() + PATIENT.timeout;
    while (!(await ready())) {
      if (Date.now() > until) throw new Error(`ROOM_NOT_REACHED ${page}`);
      await client.mouse.click(x, y);
      await client.waitForTimeout(300);
    }
  };

const throughCorvoLobby = throughOwnLobby('/corvo/21008/index.html', "__mirrorCorvo.scene === 'Fishing'", [400, 403]);
const through7011Lobby = throughOwnLobby('/7011/room.html', '__mirror7011Room.ready', [196, 225]);

/** In the app, which draws its own buttons. */
const throughAppTiers: Road = async (page) => {
  await press(page, '初级场', PATIENT.timeout);
  await waitForButton(page, '自动开炮', PATIENT.timeout);
};

interface Game {
  readonly id: number;
  /** Plays in the app alone. */
  readonly inApp?: true;
  readonly road: Road;
  /** What its whole package should take at most. */
  readonly most: number;
  /** Shares of both aims that hold: lower them with every gain. */
  readonly holds: { readonly shot: number; readonly package: number };
}

/** Each game that plays. */
const GAMES: readonly Game[] = [
  { id: 7001, road: throughTiers, most: 12.6 * MB, holds: { shot: 0.92, package: 0.56 } },
  { id: 7003, road: throughTiers, most: 14.2 * MB, holds: { shot: 0.94, package: 0.74 } },
  { id: 7004, road: throughTiers, most: 13.7 * MB, holds: { shot: 0.88, package: 0.96 } },
  { id: 14003, road: throughHostedLobby, most: 6.3 * MB, holds: { shot: 0.92, package: 1 } },
  { id: 38001, road: throughHostedLobby, most: 8.9 * MB, holds: { shot: 1, package: 0.91 } },
  { id: 38002, road: throughHostedLobby, most: 7.3 * MB, holds: { shot: 0.94, package: 0.94 } },
  { id: 38003, road: throughHostedLobby, most: 4.1 * MB, holds: { shot: 0.82, package: 0.94 } },
  { id: 21008, road: throughCorvoLobby, most: 7.8 * MB, holds: { shot: 0.97, package: 0.94 } },
  { id: 7011, road: through7011Lobby, most: 9 * MB, holds: { shot: 0.7, package: 0.98 } },
  { id: 5001, inApp: true, road: throughAppTiers, most: 8 * MB, holds: { shot: 0.64, package: 0.6 } },
  { id: 5004, inApp: true, road: throughAppTiers, most: 7 * MB, holds: { shot: 0.65, package: 0.61 } },
  { id: 5005, inApp: true, road: throughAppTiers, most: 6.5 * MB, holds: { shot: 0.68, package: 0.62 } },
  { id: 5009, inApp: true, road: throughAppTiers, most: 12.7 * MB, holds: { shot: 0.78, package: 0.64 } },
];

/**
 * What a new player's browser fetches until the hall shows and until he can shoot, how much graphics memory the room then
 * takes with every kind of fish in it, and how large each package is. Letters don't count as fetched: phones have Chinese ones of their own.
 */
export async function measureBytes(browser: Browser, buildId: string): Promise<Figures> {
  // What is in a room must not hang on luck: its pictures are those of every kind of fish.
  const authority = await startAuthority({ port: 0, staticFolder: SITE, buildId, show: 'every-fish' });
  const figures: Figures = {};
  try {
    for (const game of GAMES) {
      const { id, most, holds } = game;
      const { hall, shot, pictures } = await visit(browser, authority.url, game);
      figures['bytes until the hall shows (of 1 MB)'] ??= { ratio: hall / HALL, limit: 1 };
      figures[`bytes until the first shot in ${id} (of 5 MB)`] = { ratio: shot / FIRST_SHOT, limit: holds.shot };
      figures[`pictures in a room of ${id} (of 100 MB)`] = { ratio: pictures / ROOM_PICTURES, limit: 1 };
      figures[`package of ${id} (of ${most / MB} MB)`] = { ratio: packageBytes(id) / most, limit: holds.package };
    }
  } finally {
    await authority.close();
  }
  return figures;
}

async function visit(browser: Browser, url: string, { id, inApp, road }: Game) {
  const context = await browser.newContext({ locale: 'zh-CN', viewport: { width: 800, height: 450 } });
  try {
    const page = await context.newPage();
    await countPictureMemory(page);
    const session = await context.newCDPSession(page);
    const letters = new Set<string>();
    let bytes = 0;
    session.on('Network.responseReceived', ({ requestId, response }) => {
      if (response.url.endsWith('.woff2')) letters.add(requestId);
    });
    session.on('Network.loadingFinished', ({ requestId, encodedDataLength }) => {
      if (!letters.has(requestId)) bytes += encodedDataLength;
    });
    await session.send('Network.enable');

    const account = `bytes_${id}`;
    const operationId = `register_${crypto.randomUUID().replaceAll('-', '')}`;
    const player = { operationId, account, nickname: account, password: PASSWORD };
    await fetch(`${url}/api/v3/register`, { method: 'POST', body: JSON.stringify(player) });
    await page.goto(inApp ? `${url}/app/` : url);
    await page.getByLabel('账号', { exact: true }).fill(account, PATIENT);
    await page.getByLabel('密码', { exact: true }).fill(PASSWORD);
    const { name } = PRODUCTS.find(({ sourceId }) => sourceId === id)!;
    if (inApp) await press(page, '登录捕鱼');
    else await page.getByRole('button', { name: '登录', exact: true }).click();
    if (inApp) await waitForButton(page, name);
    else await page.getByRole('button', { name: '切换账号', exact: true }).waitFor(PATIENT);
    const hall = bytes;
    if (inApp) {
      await press(page, name);
    } else {
      const card = page.getByRole('button', { name, exact: true });
      if (!(await card.isVisible())) await page.getByRole('button', { name: '下一页', exact: true }).click();
      await card.click();
    }
    await road(page);
    const shot = bytes;
    return { hall, shot, pictures: await mostPictureMemory(page) };
  } finally {
    await context.close();
  }
}

function packageBytes(id: number): number {
  const folder = path.join(root, 'dist/assets/games', `${id}`);
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .reduce((sum, { parentPath, name }) => sum + statSync(path.join(parentPath, name)).size, 0);
}
