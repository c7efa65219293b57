import type { Browser } from 'playwright-core';
import { startAuthority } from '../authority/server';
import { act, registration } from '../authority/testing/player';
import { addressOf, enterRoom, findGame, fireOnce, SMALL_SCREEN, WAYS, wayTo, type Way } from '../tests/first-shot';
import { Network } from '../tests/network';
import { PHONE_LINE } from '../tests/shared-line';
import { sum } from '../v2/src/numeric/sum';
import { SITE } from './build';
import { followFiles, tellFiles } from './fetched-files';

type Figures = Record<string, { ratio: number; limit: number }>;

const LIMIT = 1.5;

/**
 * The time from the press in the hall to the first shot over a phone's line, with an empty cache, by the time that the files
 * which come meanwhile need there. Of a single game it also tells what was fetched when, in each client that has it.
 */
export async function measureFirstShots(browser: Browser, buildId: string, only?: number): Promise<Figures> {
  const authority = await startAuthority({ port: 0, staticFolder: SITE, buildId });
  const ways = only ? WAYS.filter(({ game }) => game === only) : new Set(WAYS.map(({ game }) => wayTo(game)));
  const figures: Figures = {};
  try {
    // One after the other: pages that start together wait for each other's pictures.
    for (const way of ways) {
      const { seconds, files, eachSecond } = await walk(browser, authority.url, way);
      const name = `time to the first shot in ${way.game}, ${way.client}`;
      const fetched = sum(files.map(({ kB = 0 }) => kB));
      figures[name] = { ratio: (seconds * PHONE_LINE.bytesPerSecond) / (fetched * 1000), limit: LIMIT };
      if (!only) continue;
      console.log(`\n${name}: ${seconds.toFixed(1)} s, ${files.length} files of ${Math.round(fetched)} kB`);
      console.log(`kB on the line in each second, with what the socket tells: ${eachSecond.join(' ')}`);
      tellFiles(files);
    }
  } finally {
    await authority.close();
  }
  return figures;
}

async function walk(browser: Browser, site: string, way: Way) {
  const network = await Network.open(site, PHONE_LINE);
  const context = await browser.newContext({ locale: 'zh-CN', viewport: SMALL_SCREEN });
  try {
    const page = await context.newPage();
    const session = await context.newCDPSession(page);
    await session.send('Network.enable');
    // Phones have Chinese letters of their own.
    await session.send('Network.setBlockedURLs', { urls: ['*.woff2'] });
    const player = registration(`${way.client}_${way.game}`);
    await act(site, 'register', player);
    await page.goto(addressOf(way, network.url), { timeout: 0 });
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
    return { seconds, files: files.filter(({ kB }) => kB !== 0), eachSecond };
  } finally {
    await context.close();
    network.close();
  }
}
