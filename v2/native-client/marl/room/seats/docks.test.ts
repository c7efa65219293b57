/*
 * Fixes the placement arithmetic of the docks with exact screen numbers: clamping into the safe
 * area, purses dodging cannons, and the two bet buttons. Here y grows downwards, so a lower purse
 * dodges by a negative shift.
 */
import { expect, test } from 'vitest';
import { betPlaces, mirrorMarlUiClampDelta, ravikWallet, walletShift, type Box } from './docks';

const box = (minX: number, minY: number, maxX: number, maxY: number): Box => ({ minX, maxX, minY, maxY });
const SAFE = box(0, 0, 1280, 720);

test.each([
  { why: 'inside', at: box(10, 10, 50, 50), shift: { x: 0, y: 0 } },
  { why: 'beyond the left and lower edges', at: box(-30, 700, 50, 750), shift: { x: 30, y: -30 } },
  { why: 'wider than the screen', at: box(-100, 10, 1500, 50), shift: { x: 100, y: 0 } },
])('a box $why', ({ at, shift }) => expect(mirrorMarlUiClampDelta(at, SAFE)).toEqual(shift));

// The lower purse is first pushed right by 100, to 0 through 200, and then overlaps the cannon.
// Its bottom at 710 plus a gap of 12 must rise to 600, hence -122.
test('a purse that is pushed onto a cannon moves over it, and one above moves under it', () => {
  const cannon = box(60, 600, 200, 700);
  expect(walletShift(box(-100, 660, 100, 710), SAFE, [cannon], false, 1)).toEqual({ x: 100, y: -122 });
  const upper = box(60, 20, 200, 120);
  expect(walletShift(box(-100, 10, 100, 60), SAFE, [upper], true, 1)).toEqual({ x: 100, y: 122 });
  // Where there is room for it, it stays.
  expect(walletShift(box(10, 660, 50, 710), SAFE, [cannon], false, 1)).toEqual({ x: 0, y: 0 });
});

// At least 65 percent of the scaled width must fit outside: 0.65 × 340 × 0.67 is about 148. The
// first cannon leaves 1280 - 908 = 372, the second only 72.
test('a purse without room beside the edge goes to the cannon’s other side', () => {
  const purse = { x: -170, y: -62, width: 340, height: 124 };
  const dock = { x: 1377, y: 728 };
  const scale = { world: 1, purse: 0.67 };
  expect(ravikWallet(purse, dock, 1, SAFE, { minX: 800, maxX: 900 }, scale).x).toBeGreaterThan(900);
  expect(ravikWallet(purse, dock, 1, SAFE, { minX: 1100, maxX: 1200 }, scale).x).toBeLessThan(1100);
});

test.each([
  { why: 'at both sides of the cannon', docks: [200, 400], cannon: [240, 360], x: [200, 400] },
  { why: 'beside a cannon at the left edge', docks: [-40, 160], cannon: [0, 120], x: [145, 195] },
  { why: 'beside a cannon at the right edge', docks: [1120, 1320], cannon: [1160, 1280], x: [1085, 1135] },
])('less and more stand $why', ({ docks, cannon, x }) => {
  const button = { x: -25, y: -25, width: 50, height: 50 };
  const points = docks.map((each) => ({ x: each, y: 710 }));
  const places = betPlaces(points, button, 1, SAFE, { minX: cannon[0]!, maxX: cannon[1]! });
  expect(places).toEqual(x.map((each) => ({ x: each, y: 695 })));
});
