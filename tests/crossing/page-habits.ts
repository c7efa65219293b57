import { test, vi } from 'vitest';
import { keepsFire, type Play } from './keeps-fire';
import { playsOn } from './lost-news';
import { PageRoom, useHostedPage } from './PageRoom';
import { PelkoPage } from './PelkoPage';
import { screen } from './screen';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));

/** A process has one engine, for one page: each of these tests has a file of its own. */
export function testPage(sourceId: number, games: Play['games']): void {
  useHostedPage();

  test(`who plays ${sourceId} in the browser keeps his fire and his money when the authority has other habits`, () =>
    keepsFire({ sourceId, games, page: new (sourceId === 38003 ? PelkoPage : PageRoom)(0) }));
}

export function testLostNews(sourceId: number, show: string, symbolId: number): void {
  useHostedPage();

  test(`in the browser's ${sourceId} he plays on and wins again, though he never hears how a ${show} began or ended`, () =>
    playsOn({ sourceId, show, symbolId, page: new PageRoom(0) }));
}
