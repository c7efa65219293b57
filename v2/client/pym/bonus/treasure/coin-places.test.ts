/*
 * Checks that treasureCoinPoints picks the table's row by position and not by id.
 */
import { expect, test } from 'vitest';
import { treasureCoinPoints } from './coin-places';

const CELLS = 72;

test.each([
  { why: 'rows are numbered from 0', ids: [0, 1] },
  { why: 'rows are numbered from 1', ids: [1, 2] },
  { why: 'rows have no numbers', ids: [undefined, undefined] },
])('no coin lies under the big ingot: $why', ({ ids: [first, second] }) => {
  const table = [
    { id: first, excludePoints: [1] },
    { id: second, excludePoints: [1, 2, 3] },
  ];
  // One cell kept free against three, so the count tells which row was read: 71 or 69.
  expect([false, true].map((withIngot) => treasureCoinPoints(table, withIngot).length)).toEqual([CELLS - 1, CELLS - 3]);
});
