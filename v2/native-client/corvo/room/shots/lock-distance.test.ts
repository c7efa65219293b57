/*
 * Checks the distance at which a finger's ray meets a fish's boxes, from a fish at the middle of
 * the pond to misses and a many-boxed one.
 */
import { expect, test } from 'vitest';
import { identityAxes } from '../../../../src/mirror-corvo/world/axes';
import { corvoLockDistance } from './lock-distance';

/**
 * Half of 20 at scale 2 reaches 20 from the centre: 498 is 18 off and hits, 505 is 25 off and
 * misses.
 */
const box = { colliderCenterX: 0, colliderCenterY: 0, colliderCenterZ: 0, colliderW: 20, colliderH: 20, colliderD: 20 };
const plain = { speed: 1, scale: 2, ...box };

test.each([
  { why: 'on the fish', point: { x: 480, y: 270 }, far: 447.65 },
  { why: 'at its edge', point: { x: 498, y: 270 }, far: 448 },
  { why: 'beside it', point: { x: 505, y: 270 }, far: Infinity },
  { why: 'on a fish without a body', point: { x: 480, y: 270 }, info: { speed: 1, scale: 2 }, far: Infinity },
  { why: 'on the wing of a ray', point: { x: 555, y: 275 }, symbol: 16, far: 480 },
])('a finger $why', ({ point, info = plain, symbol = 1, far }) => {
  const pose = { position: { x: 480, y: 270, z: 0 }, ...identityAxes() };
  const distance = corvoLockDistance(point, pose, symbol, info);
  // Infinity needs its own check: Infinity minus Infinity is NaN, which is never less than 10.
  if (far === Infinity) expect(distance).toBe(far);
  else expect(Math.abs(distance - far)).toBeLessThan(10);
});
