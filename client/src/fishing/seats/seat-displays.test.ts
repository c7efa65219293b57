/*
 * Pins down the numbers behind the seats' money and bet displays: how digits shrink into their
 * box, which seats get a money panel, where a panel stands and how its icon pulses. The functions
 * are called directly with plain values, so no scene or loaded image is needed.
 */
import { expect, test } from 'vitest';
import {
  fishingMoneyIconPulse,
  fishingMoneyNumberLayout,
  fishingMoneyPanelModels,
  fishingMoneyViewportPose,
} from './FishingMoneyLayout';
import { fishingPowerLayout } from './FishingPowerLayout';

test.each([
  { value: 9999999, text: '9999999', scale: 1, x: 7, y: 1 },
  { value: 12345678901, text: '12345678901', scale: 140 / 198, x: 0, y: 5.101 },
])('a balance of $value fits its box', ({ value, text, scale, x, y }) => {
  const layout = fishingMoneyNumberLayout(value);
  expect([layout.text, layout.glyphs.length]).toEqual([text, text.length]);
  expect(layout.scale).toBeCloseTo(scale);
  expect(layout.glyphs[0]!.target.x).toBeCloseTo(x);
  expect(layout.glyphs[0]!.target.y).toBeCloseTo(y);
});

// 2 ** 53 is whole, but one past the largest safe integer, so it counts as unknown like a fraction
// or a negative.
test.each([12.5, -5, 2 ** 53, undefined])('a balance of %s is unknown', (value) => {
  expect(fishingMoneyNumberLayout(value)).toMatchObject({ text: '—', glyphs: [] });
});

test('money panels: one a seat and one a player, seen from the own seat', () => {
  const seats = [
    { seat: 3, userId: 'me', coinBalance: 10 },
    { seat: 1, userId: 'ann', nickname: 'Ann', coinBalance: 2 ** 53 },
    { seat: 1, userId: 'late' },
    { seat: 0, userId: 'ann' },
    { seat: 4, userId: 'nowhere' },
  ];
  // Seat 1 goes to its first entry, so "late" is dropped; "ann" already has a panel, so her seat 0
  // is dropped too, and seat 4 gets none. Her unsafe balance becomes undefined.
  const panels = fishingMoneyPanelModels({ ownUserId: 'me', ownSeat: 3, ownDiamonds: 7, seats });
  expect(
    panels.map(({ userId, displaySeat, own, coinBalance, diamonds }) => [
      userId,
      displaySeat,
      own,
      coinBalance,
      diamonds,
    ]),
  ).toEqual([
    ['me', 0, true, 10, 7],
    ['ann', 2, false, undefined, undefined],
  ]);
  expect(fishingMoneyPanelModels({ ownUserId: '', ownSeat: 0, seats })).toEqual([]);
});

test.each([
  { seat: 1, battle: undefined, x: 1090, y: 634.5 },
  { seat: 2, battle: undefined, x: 1090, y: 76 },
  { seat: 0, battle: { x: -320, scale: 1.5 }, x: 277, y: 634.5 },
  { seat: 1, battle: { x: -320, scale: 1.5 }, x: 813, y: 634.5 },
  { seat: 3, battle: { x: -320, scale: 1.5 }, x: 0, y: 76 },
])('the money of display seat $seat stands at ($x, $y)', ({ seat, battle, x, y }) => {
  const safe = { x: 0, y: 0, width: 1280, height: 720 };
  // Without a battle the `&&` passes undefined on; otherwise the case's x and scale are completed
  // with y 0 and the safe area.
  expect(fishingMoneyViewportPose(seat, safe, battle && { y: 0, safe, ...battle })).toMatchObject({ x, y });
});

// The peak is at 66.7 ms and rest at 133.3 ms; 100 ms lies halfway between, hence 1.1. Negative
// and NaN times give the resting size.
test.each([
  [-1, 1],
  [200 / 3, 1.2],
  [100, 1.1],
  [400 / 3, 1],
  [Number.NaN, 1],
])('%d ms after a rise the icon has size %d', (elapsed, scale) => {
  expect(fishingMoneyIconPulse(elapsed)).toBeCloseTo(scale, 9);
});

test('a bet fits its plate, and what is no bet has no digits', () => {
  const targets = (power: unknown) => fishingPowerLayout(power, { prefix: 'x' }).glyphs.map(({ target }) => target);
  // The row is 55 wide at scale 1, so it starts at (106 - 55) / 2 = 25.5.
  expect(targets(10)).toEqual([
    { x: 25.5, y: 10, width: 19, height: 22 },
    { x: 43.5, y: 4, width: 15, height: 28 },
    { x: 60.5, y: 4, width: 20, height: 28 },
  ]);
  const long = targets(1234567890);
  expect(long[0]!.x).toBeGreaterThanOrEqual(7);
  // The right margin begins at 106 - 7 = 99; the extra 0.001 allows for rounding.
  expect(long.at(-1)!.x + long.at(-1)!.width).toBeLessThanOrEqual(99.001);
  // The string '10' fails because Number.isSafeInteger doesn't convert its argument.
  for (const power of [0, -3, 2.5, '10']) expect(fishingPowerLayout(power)).toEqual({ text: '—', glyphs: [] });
  expect(() => fishingPowerLayout(1, { width: 0 })).toThrow('positive finite numbers');
});
