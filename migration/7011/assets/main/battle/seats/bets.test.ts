/*
 * Checks the steps between a room's lowest and highest bet, the refusal of a lowest bet of 0, and
 * the split into cannon levels.
 */
import { expect, test } from 'vitest';
import { getBarrelLevel, getBetCentArray, getBetCentLevelArray } from './bets';

test.each([
  { min: 10, max: 55, steps: [10, 20, 30, 40, 50, 55] },
  { min: 25, max: 800, steps: [25, 35, 45, 55, 65, 75, 85, 95, 105, 205, 305, 405, 505, 605, 705, 800] },
  { min: 250, max: 250, steps: [250] },
  // The bridge lets rooms begin at 1.
  { min: 8, max: 25, steps: [8, 9, 10, 20, 25] },
])('a room from $min to $max', ({ min, max, steps }) => {
  expect(getBetCentArray(min, max)).toEqual(steps);
});

test('a room without a lowest bet is refused', () => {
  expect(() => getBetCentArray(0, 100)).toThrow('BET_MINIMUM');
});

test('better bets have better cannons', () => {
  const steps = getBetCentArray(25, 800);
  // Sixteen steps in three levels give a size of 5, so the limits are steps[5] and steps[10]. A
  // limit itself still belongs to the lower level.
  expect(getBetCentLevelArray(3, steps)).toEqual([75, 305]);
  expect([25, 75, 85, 305, 405].map((bet) => getBarrelLevel(bet, steps, 3))).toEqual([0, 0, 1, 1, 2]);
});
