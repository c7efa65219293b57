/*
 * Feeds ten seconds of even screen frames to a limiter set to 60 and checks how many pass and how
 * much time they carry.
 */
import { expect, test } from 'vitest';
import { FrameRate } from './frame-rate';

test.each([
  { screen: 30, made: 30 },
  { screen: 59.94, made: 59.94 },
  { screen: 60.05, made: 60.05 },
  { screen: 90, made: 60 },
  { screen: 144, made: 60 },
])('of $screen frames a second a game of 60 makes $made, and loses no time', ({ screen, made }) => {
  const rate = new FrameRate();
  rate.most = 60;
  // At 90, two of every three frames pass.
  const frames = Array.from({ length: screen * 10 }, () => rate.next(1 / screen)).filter((each) => each !== undefined);
  expect(Math.abs(frames.length - made * 10)).toBeLessThanOrEqual(1);
  expect(frames.reduce((sum, each) => sum + each, 0)).toBeCloseTo(10, 1);
});
