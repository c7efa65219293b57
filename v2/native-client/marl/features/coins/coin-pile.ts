import type { Point } from '../../../../../engine/index';
import type { CoinStyle } from './coin-style';

/** How many coins fly for a fish, by its kind: the larger, the more. */
export function coinCount(symbol: number, pays: CoinStyle['pays']): number {
  if (symbol <= 0) return 0;
  const steps = [6, 12, 17, 22].findIndex((last) => symbol <= last);
  if (steps >= 0) return 2 * (steps + 1);
  return pays(symbol) ? 10 : 0;
}

/** From left to right; the rows of a column in the order in which their coins appear. */
const COLUMNS: Readonly<Record<number, readonly (readonly [x: number, ...ys: number[]])[]>> = {
  2: [
    [-25, 0],
    [25, 0],
  ],
  4: [
    [-25, -25, 25],
    [25, -25, 25],
  ],
  6: [
    [-50, -25, 25],
    [0, 25, -25],
    [50, -25, 25],
  ],
  8: [
    [-75, -25, 25],
    [-25, -25, 25],
    [25, -25, 25],
    [75, -25, 25],
  ],
  10: [
    [-100, 25, -25],
    [-50, -25, 25],
    [0, -25, 25],
    [50, -25, 25],
    [100, -25, 25],
  ],
};

export const coinPlaces = (count: number): Point[] =>
  (COLUMNS[count] ?? []).flatMap(([x, ...ys]) => ys.map((y) => ({ x, y })));
