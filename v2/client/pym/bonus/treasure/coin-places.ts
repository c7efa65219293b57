import type { PackRow } from '../../../../src/pym/capture/dispatch';
import type { Point } from '../../../../src/records/geometry';

const ROWS = 6;
const COLUMNS = 12;
const CELL = 80;
/** The board's own head and foot lie there. */
const MIDDLE_OF_FIRST_AND_LAST_ROW = [4, 5, 6, 7, 8, 9, 64, 65, 66, 67, 68, 69];

/**
 * Where coins may lie on the board, row by row. Cells are numbered from 1. The pack's table keeps some free: by its first
 * row, or by its second one where the big ingot lies.
 */
export function treasureCoinPoints(table: readonly PackRow[] | undefined, withIngot: boolean): Point[] {
  const kept = table?.[withIngot ? 1 : 0]?.excludePoints;
  const free: readonly unknown[] = Array.isArray(kept) ? kept : MIDDLE_OF_FIRST_AND_LAST_ROW;
  return Array.from({ length: ROWS * COLUMNS }, (_, cell) => cell)
    .filter((cell) => !free.includes(cell + 1))
    .map((cell) => ({ x: (cell % COLUMNS) * CELL + 40, y: Math.floor(cell / COLUMNS) * CELL + 70 }));
}

/** Coins spread evenly over the places. */
export const coinPoints = (coins: number, places: readonly Point[]): Point[] =>
  Array.from({ length: coins }, (_, coin) => places[Math.floor((coin * places.length) / coins)]!);
