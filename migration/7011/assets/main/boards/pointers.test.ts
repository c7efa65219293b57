/*
 * Runs the random placing of pointers 200 times and checks the bounds that must hold in each
 * round.
 */
import { expect, test } from 'vitest';
import { calculateAngles, POINTER_SPACING } from './pointers';

const POCKET = 36;

test('pointers stop inside their pockets, those of one pocket side by side', () => {
  const pointers = [3, 0, 3, 3, 7].map((stopIndex, index) => ({ index, stopIndex }));
  for (let round = 0; round < 200; round++) {
    const angles = calculateAngles(pointers, 10);
    for (const { index, stopIndex } of pointers)
      expect(Math.abs(angles.get(index)! - stopIndex * POCKET)).toBeLessThan(POCKET / 2);
    const [first, second, third] = [0, 2, 3].map((index) => angles.get(index)!);
    // Three pointers in a pocket get a jitter of 3 degrees, 1.5 either way, so a gap of 6 is off
    // by at most 3; the rest allows for rounding.
    for (const gap of [second! - first!, third! - second!]) expect(Math.abs(gap - POINTER_SPACING)).toBeLessThan(3.1);
  }
});
