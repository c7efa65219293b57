import { fnv1a } from '../../../src/projection/hash';

/** 32-bit numbers that the text alone decides, so that a thing looks and sounds the same wherever it is shown. */
export function seeded(key: string): () => number {
  let seed = fnv1a(key);
  return () => (seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0);
}
