/*
 * Checks the eased share at one moment for each way readEasing can go: a curve, no easing, linear,
 * below zero, up to one, and above one.
 */
import { expect, test } from 'vitest';
import { readEasing } from './easing';

test.each([
  { frame: { curve: [0.25, 0.1, 0.25, 1] }, passed: 0.5, eased: 0.8024029 },
  { frame: {}, passed: 0.9, eased: 0 },
  { frame: { tweenEasing: 0 }, passed: 0.3, eased: 0.3 },
  { frame: { tweenEasing: -0.5 }, passed: 0.5, eased: 0.375 },
  { frame: { tweenEasing: 1 }, passed: 0.5, eased: 0.75 },
  { frame: { tweenEasing: 2 }, passed: 0.25, eased: 0.1464466 },
])('a keyframe with $frame has gone $eased of its way at $passed', ({ frame, passed, eased }) => {
  expect(readEasing(frame)(passed)).toBeCloseTo(eased, 6);
});
