import { expect, test } from 'vitest';
import { candidates, cellCentre, contentSize, iconName, selection } from './cells';
import { choosable } from './choice';

test('cells stand in lines, or in one strip', () => {
  expect(cellCentre(candidates[5001], 4)).toEqual({ x: 720.5, y: 58.5 });
  expect(cellCentre(selection[5009], 6)).toEqual({ x: 341.5, y: 240.5 });
  const view = { width: 300, height: 300 };
  expect(contentSize(selection[5009], 11, view)).toEqual({ width: 1106.5, height: 475.5 });
  expect(contentSize(candidates[5009], 0, view)).toEqual({ width: 300, height: 300 });
});

test.each([
  { game: 5001, order: [25, 7, 5] },
  { game: 5004, order: [5, 7, 25] },
  { game: 5009, order: [107, 7, 25, 5] },
] as const)('game $game lists what can be chosen in its own order', ({ game, order }) => {
  const rates = { 5: 2, 7: 40, 25: 30, 26: 90, 107: 80, 9: 0 };
  const catalog = Object.entries(rates).map(([id, rate]) => ({ fishId: Number(id), rate }));
  expect(choosable(game, catalog).map(({ fishId }) => fishId)).toEqual(order);
});

test('rare fish are shown as those that they are made from', () => {
  expect([iconName(5009, 108), iconName(5009, 8), iconName(5001, 108)]).toEqual(['4', '8', '108']);
});
