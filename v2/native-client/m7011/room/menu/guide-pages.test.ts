/*
 * Checks how guidePages sorts its texts into four lists and cuts them into pages.
 */
import { expect, test } from 'vitest';
import { guidePages } from './guide-pages';

const room = { name: '初级场', minimumCoins: '1', powers: [1000, 10_000, 100_000] };
const fish = Array.from({ length: 15 }, (_, symbolId) => ({ symbolId, multiple: symbolId + 2 }));

test('the plain help tells of fish, games, controls and this room', () => {
  // The fish with multiple 0 is left out, so 15 lines remain, and seven to a page gives 7, 7 and
  // 1.
  const [prizes, games, controls, rules] = guidePages(room, [{ symbolId: 99, multiple: 0 }, ...fish]);
  expect(prizes!.map(({ body }) => body.split('\n').length)).toEqual([7, 7, 1]);
  expect(prizes![0]!.body).toMatch(/^鱼种 0 {2}2 倍\n/);
  expect(games).toHaveLength(15);
  expect(controls!.map(({ body }) => body.split('\n').length)).toEqual([5, 4]);
  expect(rules![0]!.body.split('\n')[2]).toBe('炮倍 0.1 / 1 / 10');
  expect(guidePages(room, [])[0]![0]!.body).toBe('当前场次尚未提供鱼种倍率。');
});
