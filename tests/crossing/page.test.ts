import { expect, test, vi } from 'vitest';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import { PageRoom, useHostedPage } from './PageRoom';
import { screen } from './screen';
import { Table } from './table';
import { UnseenWins } from './UnseenWins';

vi.mock('../../engine/stage', async (original) => ({
  ...(await original<object>()),
  stage: () => screen,
  startStage: async () => screen,
}));
vi.mock('../../v2/client/hosts/whole-page', () => ({ showWhole: async () => {} }));

useHostedPage();

const FAR_MS = 150;
/** A little less than the client gives a page. */
const LOADING_MS = 85_000;
const PLAY_MS = 40_000;
/** Strikes where he aims, for a coin. */
const UPPER_CANNON = 7;
const STAKES_UNDER_WAY = 2 * AMOUNT_SCALE;
/** A strike takes less than one, and the line what it takes. */
const LONGEST_WAIT_MS = 3000;

test('who comes to a full table of 38002 on a slow line gets in, and sees his wins while he fires on', async () => {
  const page = new PageRoom(LOADING_MS);
  const table = await Table.open({ sourceId: 38002, seed: 3, seatNumber: 3, oneWayMs: FAR_MS, page });
  const { seat } = table;
  const wins = new UnseenWins(STAKES_UNDER_WAY);
  page.equip(UPPER_CANNON);
  screen.down({ x: 640, y: 300 });
  for (const end = Date.now() + PLAY_MS; Date.now() < end;) {
    await table.frame();
    wins.look(seat.purse, page.units());
  }
  expect(seat.lastSeq).toBeGreaterThan(50);
  expect(seat.purse.won).toBeGreaterThan(4 * STAKES_UNDER_WAY);
  expect(wins.longestMs).toBeLessThan(LONGEST_WAIT_MS);
  expect([table.told, page.failures]).toEqual([[], []]);
});
