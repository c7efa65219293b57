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
/** Bullets that can't be fired are paid after two minutes. */
const FREE_MS = 60_000;
const SEA = { x: 640, y: 300 };
/** Strikes where he aims, for a coin. */
const UPPER_CANNON = 7;
const STAKES_UNDER_WAY = 2 * AMOUNT_SCALE;
/** A strike takes less than one, and the line what it takes. */
const LONGEST_WAIT_MS = 3000;

test('who comes to a full table of 38002 on a slow line gets in, sees his wins while he fires on, and has his free bullets', async () => {
  const page = new PageRoom(LOADING_MS);
  const table = await Table.open({ sourceId: 38002, seed: 3, seatNumber: 3, oneWayMs: FAR_MS, page });
  const { seat, played } = table;
  const { purse } = seat;
  const wins = new UnseenWins(STAKES_UNDER_WAY);
  page.equip(UPPER_CANNON);
  screen.down(SEA);
  for (const end = Date.now() + PLAY_MS; Date.now() < end;) {
    await table.frame();
    wins.look(purse, page.units());
  }
  expect(seat.lastSeq).toBeGreaterThan(50);
  expect(purse.won).toBeGreaterThan(4 * STAKES_UNDER_WAY);
  expect(wins.longestMs).toBeLessThan(LONGEST_WAIT_MS);

  screen.up(SEA);

  const wait = async (ms: number, isOver = () => false) => {
    for (const end = Date.now() + ms; Date.now() < end && !isOver();) await table.frame();
  };
  // A bonus game that he has won with the last shots is over by then.
  await wait(PLAY_MS);
  // Free bullets are for the cannon that he has fired last, and cost him nothing.
  page.equip(1);
  const power = played.bets[0]!;
  purse.items = [{ id: 'item_1', sourceId: 38002, itemKind: 'FreeBullets', power }];
  purse.balance = 0;
  page.use('item_1');
  await wait(1000);
  const before = purse.won;
  screen.down(SEA);
  await wait(FREE_MS, () => purse.won > before);
  expect(purse.won).toBeGreaterThan(before);
  expect([table.told, page.failures]).toEqual([[], []]);
});
