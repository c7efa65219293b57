/*
 * Tests the choice of a coin row, the flight of the coins and the placing of hammer scores, with
 * numbers small enough to work out by hand.
 */
import { expect, test } from 'vitest';
import {
  mirror7011CoinArc,
  mirror7011CoinLanding,
  mirror7011CoinStyle,
  mirror7011PlaceHammerScore,
} from './reward-effects';

const row = (odds: string, count = 4) => ({ odds, count, height: 80, distance: 100 });
/**
 * The middle row's 31 coins are one above the limit of 30. Prizes of 10, 60 and 5000 pass it by;
 * 20 picks it and fails.
 */
const ROWS = [row('0~10'), row('10~50', 31), row('50~999', 8)];

test.each([
  { odds: 10, count: 4 },
  { odds: 60, count: 8 },
  { odds: 5000, count: 8 },
])('a prize of $odds bets throws $count coins', ({ odds, count }) => {
  expect(mirror7011CoinStyle(ROWS, odds).count).toBe(count);
});

test('a row that no room could show is refused when it is due', () => {
  expect(() => mirror7011CoinStyle(ROWS, 20)).toThrow('MIRROR7011_FIRECRACKER_COIN_STYLE');
  expect(() => mirror7011CoinStyle(ROWS, -1)).toThrow('MIRROR7011_FIRECRACKER_COIN_STYLE');
});

test('coins fly from the ground to a ring on the ground', () => {
  const start = { x: 0, y: 5, z: 0 };
  const end = mirror7011CoinLanding(start, 1, row(''));
  // Coin 1 of 4 lies a quarter turn round, where the cosine is not quite 0, hence the rounding.
  expect([end.x, end.y, end.z].map(Math.round)).toEqual([0, 0, 100]);
  expect(mirror7011CoinArc(start, end, 80, 0.5).y).toBe(80);
  expect(mirror7011CoinArc(start, end, 80, 1.3)).toEqual(end);
});

test('scores of one hammer lie beside each other, within the screen', () => {
  const size = { width: 200, height: 60 };
  const areas = [mirror7011PlaceHammerScore({ x: 0, y: 400 }, size, [])];
  expect(areas[0]).toMatchObject({ x: 0, y: 290 });
  // The anchor's 400 is held at 290, so steps up or down gain too little room. The scores line up
  // at x 0, 208, -208, 416 and -416.
  for (let i = 0; i < 4; i++) areas.push(mirror7011PlaceHammerScore({ x: 0, y: 400 }, size, areas));
  const covers = areas.flatMap((one, i) =>
    areas.slice(i + 1).filter((other) => Math.abs(one.x - other.x) < 200 && Math.abs(one.y - other.y) < 60),
  );
  expect(covers).toEqual([]);
});
