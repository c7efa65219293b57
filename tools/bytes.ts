import { readdirSync, statSync } from 'node:fs';
import path from 'node:path';
import type { Browser } from 'playwright-core';
import { startAuthority } from '../authority/server';
import { act, registration } from '../authority/testing/player';
import { addressOf, enterRoom, findGame, SMALL_SCREEN, wayTo, type Way } from '../tests/first-shot';
import { SITE } from './build';
import { countPictureMemory, mostPictureMemory } from './picture-memory';
import { root } from './stamp';

type Figures = Record<string, { ratio: number; limit: number }>;

const MB = 1e6;
const HALL = 1 * MB;
const FIRST_SHOT = 5 * MB;
/** Of graphics memory. */
const ROOM_PICTURES = 100 * MB;

interface Game {
  readonly id: Way['game'];
  /** What its whole package should take at most. */
  readonly most: number;
  /** Shares of both aims that hold: lower them with every gain. */
  readonly holds: { readonly shot: number; readonly package: number };
}

/** Each game that plays. */
const GAMES: readonly Game[] = [
  { id: 7001, most: 12.6 * MB, holds: { shot: 0.92, package: 0.56 } },
  { id: 7003, most: 14.2 * MB, holds: { shot: 0.94, package: 0.74 } },
  { id: 7004, most: 13.7 * MB, holds: { shot: 0.88, package: 0.96 } },
  { id: 14003, most: 6.3 * MB, holds: { shot: 0.82, package: 0.98 } },
  { id: 38001, most: 8.9 * MB, holds: { shot: 0.85, package: 0.85 } },
  { id: 38002, most: 7.3 * MB, holds: { shot: 0.73, package: 0.85 } },
  { id: 38003, most: 4.1 * MB, holds: { shot: 0.72, package: 0.88 } },
  { id: 21008, most: 7.8 * MB, holds: { shot: 0.92, package: 0.88 } },
  { id: 7011, most: 9 * MB, holds: { shot: 0.65, package: 0.97 } },
  { id: 5001, most: 8 * MB, holds: { shot: 0.64, package: 0.6 } },
  { id: 5004, most: 7 * MB, holds: { shot: 0.65, package: 0.61 } },
  { id: 5005, most: 6.5 * MB, holds: { shot: 0.68, package: 0.62 } },
  { id: 5009, most: 12.7 * MB, holds: { shot: 0.78, package: 0.64 } },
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

async function visit(browser: Browser, url: string, { id }: Game) {
  const context = await browser.newContext({ locale: 'zh-CN', viewport: SMALL_SCREEN });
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

    const way = wayTo(id);
    const player = registration(`bytes_${id}`);
    await act(url, 'register', player);
    await page.goto(addressOf(way, url));
    await findGame(page, way, player);
    const hall = bytes;
    await enterRoom(page, way);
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
