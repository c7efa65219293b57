/*
 * Checks the curve of the cannon's dip by itself, then the rules of playing it: one change at a
 * time, no way back, one call at the end.
 */
import { expect, test, vi } from 'vitest';
import { cannonChangeOffset, FishingCannonChange } from './FishingCannonChange';

// The way down is 157 in 1000 / 6 ms, so 50 ms give 0.3 of it, 47.1.
test.each([
  [-5, 0],
  [50, 47.1],
  [1000 / 6, 157],
  [250, 78.5],
  [400, 0],
  [Number.NaN, 0],
])('after %d ms the cannon has sunk by %d', (elapsed, offset) => {
  expect(cannonChangeOffset(elapsed)).toBeCloseTo(offset, 9);
});

test('a change runs once to its end, whatever the clock does, and may begin the next', () => {
  const rig = { y: 5, destroyed: false };
  const change = new FishingCannonChange(rig);
  // This start succeeds because `tick` clears the running change before it calls back.
  const ended = vi.fn(() => expect(change.start(2000)).toBe(true));
  expect(change.start(1000, ended)).toBe(true);
  expect(change.start(1010)).toBe(false);
  change.tick(1000 + 1000 / 6);
  expect(rig.y).toBeCloseTo(162);
  change.tick(900);
  expect(rig.y).toBeCloseTo(162);
  change.tick(1334);
  expect(ended).toHaveBeenCalledOnce();
  expect([rig.y, change.active, change.elapsedMs]).toEqual([5, true, 0]);

  change.tick(2100);
  rig.destroyed = true;
  change.tick(2400);
  expect(change.active).toBe(false);
});
