import type { Browser } from 'playwright-core';
import { seededRandom } from '../authority/random';
import { startAuthority } from '../authority/server';
import { act, registration } from '../authority/testing/player';
import { addressOf, enterRoom, findGame, fireOnce, SMALL_SCREEN, WAYS, type Way } from '../tests/first-shot';
import { Network } from '../tests/network';
import { PHONE_LINE } from '../tests/shared-line';
import { sum } from '../v2/src/numeric/sum';
import { SITE } from './build';
import { drawnPictures, noteDrawnPictures } from './drawn-pictures';
import { followFiles, tellFiles, undrawnKB } from './fetched-files';

type Figures = Record<string, { ratio: number; limit: number }>;

/** Rooms also wait for fish that may swim in next. */
const LIMIT = 1.6;
/** What presses, answers and drawing take by themselves, however little a game fetches. */
const OWN_SECONDS = 3;

/**
 * The time from the press in the hall to the first shot over a phone's line, with an empty cache, by the least that it can
 * take there. That follows from the bytes that the shot needed: all that came, but for the game's pictures that nothing had
 * drawn by then. So what is fetched for nothing makes the figure worse. Of a single game it also tells what came when.
 */
export async function measureFirstShots(browser: Browser, buildId: string, only?: number): Promise<Figures> {
  const figures: Figures = {};
  // One after the other: pages that start together wait for each other's pictures.
  for (const way of WAYS.filter(({ game }) => !only || game === only)) {
    const { seconds, files, drawn, eachSecond } = await walk(browser, buildId, way);
    const fetched = sum(files.map(({ kB = 0 }) => kB));
    const needed = fetched - sum(files.map((file) => undrawnKB(file, drawn)));
    const least = OWN_SECONDS + (needed * 1000) / PHONE_LINE.bytesPerSecond;
    const name = `${way.game}, ${way.client}`;
    figures[`time to the first shot in ${name} / for what it needed`] = { ratio: seconds / least, limit: LIMIT };
    const bytes = `${Math.round(fetched)} kB, of which it needed ${Math.round(needed)}: the rest was never drawn`;
    console.log(`${name}: first shot after ${seconds.toFixed(1)} s and ${bytes}`);
    if (!only) continue;
    console.log(`kB on the line in each second, with what the socket tells: ${eachSecond.join(' ')}`);
    tellFiles(files, drawn);
  }
  return figures;
}

async function walk(browser: Browser, buildId: string, way: Way) {
  // What is drawn mustn't hang on luck: each room begins with the same fish.
  const authority = await startAuthority({ port: 0, staticFolder: SITE, buildId, random: seededRandom(way.game) });
  const network = await Network.open(authority.url);
  const context = await browser.newContext({ locale: 'zh-CN', viewport: SMALL_SCREEN });
  try {
    const page = await context.newPage();
    await noteDrawnPictures(page);
    const session = await context.newCDPSession(page);
    await session.send('Network.enable');
    // Phones have Chinese letters of their own.
    await session.send('Network.setBlockedURLs', { urls: ['*.woff2'] });
    const player = registration(`${way.client}_${way.game}`);
    await act(authority.url, 'register', player);
    await page.goto(addressOf(way, network.url));
    network.slow(PHONE_LINE);
    await findGame(page, way, player);

    const files = followFiles(session);
    const marks = [network.down.bytes];
    const clock = setInterval(() => marks.push(network.down.bytes), 1000).unref();
    const since = performance.now();
    await enterRoom(page, way);
    await fireOnce(page);
    const seconds = (performance.now() - since) / 1000;
    clearInterval(clock);
    const eachSecond = marks.slice(1).map((bytes, at) => Math.round((bytes - marks[at]!) / 1000));
    return { seconds, files: files.filter(({ kB }) => kB !== 0), drawn: await drawnPictures(page), eachSecond };
  } finally {
    await context.close();
    network.close();
    await authority.close();
  }
}
