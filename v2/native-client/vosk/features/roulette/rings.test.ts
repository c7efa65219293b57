/*
 * Checks where the rings stand before and after their motion, and which ring data is refused.
 */
import { expect, test } from 'vitest';
import { rouletteRings, wheelMotion } from './rings';

test('both rings of the wheel stop with their places at the top', () => {
  const ring = (i: number, m = Array<number>(8).fill(2)) => ({ i, m, r: 0 as const });
  const rings = rouletteRings({ in: ring(3), out: ring(6) })!;
  const poseAt = wheelMotion(rings);
  expect(poseAt(1999)).toEqual({ inner: 0, outer: 0, score: 0 });
  // Place 3 stands at 135 degrees, and 945 is two turns and 225 more: together 360, the top.
  expect(poseAt(9000)).toEqual({ inner: 945, outer: 450, score: 0.5 });
  expect(rouletteRings({ in: ring(8), out: ring(0) })).toBeUndefined();
  expect(rouletteRings({ in: ring(0, [1, 2, 3]), out: ring(0) })).toBeUndefined();
});
