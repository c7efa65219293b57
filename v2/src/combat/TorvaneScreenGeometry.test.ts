/*
 * Pins the full-screen dragon's flight to worked numbers: where shots aim, when the flight ends
 * and what a freeze costs. The fish are born at 0, so `now` equals their age until a freeze takes
 * time off. Aim points run through pose, skeleton and orientation together; the later tests look
 * at one stage each.
 */
import { expect, test } from 'vitest';
import { torvaneAimPoint, torvaneLifetimeMs, torvaneLocalSlots, torvaneScreenPose } from './TorvaneScreenGeometry';

/**
 * 140 frames at 30 a second, played at 0.65 of that speed, last about 7179 ms. Keep this order of
 * operations: the end is tested with >= and no tolerance.
 */
const END = (140 / 30 / 0.65) * 1000;
const dragon = (path: number) => ({ pathKey: `dragon7004_p${path}`, bornAt: 0 });

// At 0 ms all four points lie 954.54 across and 499.78 up or down from the centre (640, 360), so a
// wrong sign in the half turn or the mirroring shows.
test.each([
  { path: 8001, now: 0, x: 1594.54, y: 859.78 },
  { path: 8002, now: 0, x: -314.54, y: -139.78 },
  { path: 8003, now: 0, x: -314.54, y: 859.78 },
  { path: 8004, now: 0, x: 1594.54, y: -139.78 },
  { path: 8001, now: 1000, x: 1412.33, y: 586.15 },
  { path: 8001, now: END / 2, x: 596.26, y: 525.02 },
  { path: 8001, now: END, x: -209.56, y: -170.44 },
])('a dragon on path $path is aimed at ($x, $y) after $now ms', ({ path, now, x, y }) => {
  const aim = torvaneAimPoint(dragon(path), now);
  expect(aim.x).toBeCloseTo(x, 2);
  expect(aim.y).toBeCloseTo(y, 2);
});

test('the flight ends with the animation or with the fish', () => {
  expect(torvaneScreenPose(dragon(8001), END - 1).ended).toBe(false);
  expect(torvaneScreenPose(dragon(8001), END).ended).toBe(true);
  expect(torvaneScreenPose({ ...dragon(8001), expiresAt: 10 }, 10).ended).toBe(true);
});

test('a freeze holds the dragon back and lengthens its flight', () => {
  const frozen = {
    ...dragon(8003),
    visualScale: 1.5,
    dragonFrost: { priorDelay: 400, startedAt: 2000, until: 3000, speedFactor: 0.25 },
  };
  // 1000 ms at quarter speed cost 750 ms, on top of the 400 lost earlier.
  expect(torvaneLifetimeMs(frozen)).toBeCloseTo(END + 400 + 750, 6);
  // Halfway through the freeze 500 ms have cost 375; with the earlier 400 that makes 775.
  const pose = torvaneScreenPose(frozen, 2500);
  expect(pose.animationTimeSeconds).toBeCloseTo(((2500 - 775) * 0.65) / 1000, 9);
  expect([pose.scaleX, pose.scaleY]).toEqual([3, -3]);
});

// The plain difference is 340.30 degrees, the short way -19.70.
test('an angle turns the short way between two keys', () => {
  // Frames 70 and 75 of the first body bone: from -160.84 to 179.46, through -180.
  expect(torvaneLocalSlots(72.5 / 30)[1]!.angle).toBeCloseTo(22.05 - 160.84 - 19.7 / 2, 2);
});

test('only the four screen paths carry a dragon', () => {
  expect(() => torvaneScreenPose(dragon(101), 0)).toThrow('7004_FULL_SCREEN_DRAGON_PATH_REQUIRED');
});
