import { fnv1a } from '../../../src/projection/hash';
import type { Point } from '../../../src/records/geometry';
import { SOURCE_SCALE } from '../../../src/records/source-pack';

/** Moves a number off its fish by whole steps below the range. The same key moves it the same way for every player. */
export function scoreScatter(key: string, range: number): Point {
  if (!(range > 0)) return { x: 0, y: 0 };
  const hash = fnv1a(key);
  const step = (value: number) => ((value % (2 * range - 1)) - (range - 1)) * SOURCE_SCALE;
  return { x: step(hash), y: step(Math.imul(hash, 31) >>> 0) };
}
