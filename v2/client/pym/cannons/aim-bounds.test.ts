/*
 * Checks that an aim is clamped on both axes, with default or given side edges, and that NaN
 * throws.
 */
import { expect, test } from 'vitest';
import { pymLockFallbackAim } from './aim-bounds';

test('an aim outside the field moves to its edge', () => {
  expect(pymLockFallbackAim({ x: 1500, y: 20 })).toEqual({ x: 1280, y: 90 });
  expect(pymLockFallbackAim({ x: -500, y: 700 }, { left: -40, right: 1320 })).toEqual({ x: -40, y: 605 });
  expect(() => pymLockFallbackAim({ x: Number.NaN, y: 0 })).toThrow('INVALID_WORLD_AIM');
});
