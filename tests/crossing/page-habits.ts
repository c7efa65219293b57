import { expect, test, vi } from 'vitest';
import { keepsFire, type Play } from './keeps-fire';
import { playsOn } from './lost-news';
import { watchFish } from './motion';
import { PageRoom, useHostedPage } from './PageRoom';
import { PelkoPage } from './PelkoPage';
import { screen } from './screen';
import { Table } from './table';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));

const pageOf = (sourceId: number) => new (sourceId === 38003 ? PelkoPage : PageRoom)(0);

/** A process has one engine, for one page: each of these tests has a file of its own. */
export function testPage(sourceId: number, games: Play['games']): void {
  useHostedPage();

  test(`who plays ${sourceId} in the browser keeps his fire and his money when the authority has other habits`, () =>
    keepsFire({ sourceId, games, page: pageOf(sourceId) }));
}

export function testLostNews(sourceId: number, show: string, symbolId: number): void {
  useHostedPage();

  test(`in the browser's ${sourceId} he plays on and wins again, though he never hears how a ${show} began or ended`, () =>
    playsOn({ sourceId, show, symbolId, page: new PageRoom(0) }));
}

/** `shows`: the features that come up, each for so long. His neighbours go for them. */
export function testMotion(sourceId: number, shows: readonly (readonly [show: string, ms: number])[]): void {
  useHostedPage();

  test(`in the browser's ${sourceId} fish swim as fish do`, async () => {
    // The dragon of 38003 has no model here.
    if (sourceId === 38003) vi.spyOn(console, 'error').mockReturnValue();
    const table = await Table.open({ sourceId, seed: 5, seatNumber: 3, oneWayMs: 40, page: pageOf(sourceId) });
    table.neighbours.areGreedy = true;
    const faults: string[] = [];
    for (const [show, ms] of shows) {
      Object.assign(table.played, { show });
      faults.push(...(await watchFish(table, ms)));
    }
    expect(faults).toEqual([]);
  });
}
