/*
 * Checks that the percentage grows with newly rubbed squares only, and that marks on known squares
 * or beside the card change nothing.
 */
import { expect, test } from 'vitest';
import { ScratchGrid } from './scratch-grid';

test('a card counts what is rubbed off it, each square once', () => {
  // Five columns of three squares: the last column reaches over the edge.
  const grid = new ScratchGrid(20, 95, 60);
  // The middle of the square from 40 to 60 and 20 to 40: one of 15, about 6.67 percent.
  expect(grid.mark({ x: 50, y: 30 }, 10)).toBe(true);
  expect(grid.percent).toBeCloseTo(100 / 15);
  expect(grid.mark({ x: 52, y: 31 }, 5)).toBe(false);
  expect(grid.mark({ x: 0, y: 0 }, 30)).toBe(true);
  expect(grid.percent).toBeCloseTo(200 / 15);
  expect(grid.mark({ x: 500, y: -300 }, 30)).toBe(false);
  for (let x = 0; x <= 100; x += 10) for (let y = 0; y <= 60; y += 10) grid.mark({ x, y }, 30);
  expect(grid.percent).toBe(100);
});
