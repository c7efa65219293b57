/*
 * Pins the rules of aiming and firing with small worked cases: which fish a paid cannon may hit,
 * when a shot is retried, where the pointer's ray lands and how the design is centred. Times are
 * plain numbers handed to the functions, so no clock is involved.
 */
import { expect, test } from 'vitest';
import {
  mirror7011ArcAimTarget,
  mirror7011CooldownDecision,
  mirror7011RayPlane,
  mirror7011RotationToAim,
} from './fire-rules';
import type { Mirror7011Fish } from './records';
import { mirror7011PreviewFit } from './screen';

/**
 * Swims from 100 up to, but not including, 200. Only the symbol differs between cases.
 */
const fish = (symbolId: number): Mirror7011Fish => ({
  id: 'a',
  generation: 3,
  symbolId,
  pathId: 1,
  bornAt: 100,
  expiresAt: 200,
  position: { x: 0, y: 0, z: 0 },
  rotationY: 0,
  multiple: 2,
});

// The last two cases sit on the borders: at 200 the fish is already gone, and an aim at generation
// 2 must not hit the generation 3 that now has the same id.
test.each([
  { why: 'is large enough', symbolId: 6, type: 11, at: 100, hits: true },
  { why: 'is too small for the dragon', symbolId: 12, type: 12, at: 100, hits: false },
  { why: 'has left', symbolId: 6, type: 11, at: 200, hits: false },
  { why: 'has made place for another', symbolId: 6, type: 11, at: 100, generation: 2, hits: false },
])('a paid cannon and a fish that $why', ({ symbolId, type, at, generation = 3, hits }) => {
  const aim = { targetFishId: 'a', targetGeneration: generation };
  expect(!!mirror7011ArcAimTarget(type, aim, new Map([['a', fish(symbolId)]]), at)).toBe(hits);
});

test('firing too fast is tried again three times, and anything else not at all', () => {
  // Two attempts are below the limit of three, so the count rises to 3; at 3 it stays and the
  // retries end.
  expect(mirror7011CooldownDecision('FIRE_TOO_FAST', 2)).toEqual({ retry: true, attempts: 3 });
  expect(mirror7011CooldownDecision('FIRE_TOO_FAST', 3)).toEqual({ retry: false, attempts: 3 });
  expect(mirror7011CooldownDecision('ROOM_CLOSED', 0).retry).toBe(false);
});

test('the pointer’s ray meets the sea, and the cannon turns there', () => {
  const o = { x: 0, y: 500, z: 0 };
  // The way is (100 - 500) / -1 = 400, which puts z at 400. The upward ray below gets -400, behind
  // its origin, and the level one never meets the plane.
  expect(mirror7011RayPlane({ o, d: { x: 0, y: -1, z: 1 } }, 100)).toEqual({ x: 0, y: 100, z: 400 });
  expect(mirror7011RayPlane({ o, d: { x: 0, y: 1, z: 1 } }, 100)).toBeUndefined();
  expect(mirror7011RayPlane({ o, d: { x: 1, y: 0, z: 0 } }, 100)).toBeUndefined();
  expect(mirror7011RotationToAim({ x: 0, z: 480 }, { x: 0, z: 0 })).toBeCloseTo(0);
  // The aim lies 480 to the positive x and 480 ahead, so atan2(-480, 480) gives -45: turning
  // towards positive x is negative.
  expect(mirror7011RotationToAim({ x: 0, z: 480 }, { x: 480, z: 0 })).toBeCloseTo(-45);
});

test('the whole design lies in the middle of any view', () => {
  // Half of the spare width, (3128 - 1564) / 2, is 782; the next view has (1280 - 640) / 2 = 320
  // to spare above.
  expect(mirror7011PreviewFit(3128, 640)).toMatchObject({ scale: 1, x: 782, y: 0 });
  expect(mirror7011PreviewFit(1564, 1280)).toMatchObject({ scale: 1, x: 0, y: 320 });
  expect(() => mirror7011PreviewFit(0, 640)).toThrow('MIRROR7011_VIEWPORT');
});
