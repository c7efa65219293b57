/*
 * Pins the burst sampler to fixed numbers: the random stream of a seed, how many particles a burst
 * keeps, and which names factor pairs get.
 */
import { expect, test } from 'vitest';
import { particleBlend } from './ParticleBurst';
import { createParticleSamples, particleRandom } from './samples';

test('a seed always gives the same numbers', () => {
  const random = particleRandom('abc');
  // Seven digits leave room for the rounding of these nine-decimal values, not for another
  // generator.
  for (const value of [0.980517085, 0.437270485, 0.898026005]) expect(random()).toBeCloseTo(value, 7);
});

test.each([
  { why: 'no more than an engine could show', params: { maxParticles: 500 }, count: 150 },
  { why: 'a few where nothing is said', params: {}, count: 20 },
  { why: 'only those that begin in time', params: { duration: 0.5, emissionRate: 10 }, count: 5 },
])('a burst has $why', ({ params, count }) => {
  // With 10 a second, delays run 0, 0.1, 0.2 and so on; five of the default 20 lie below 0.5.
  expect(createParticleSamples(params, 'seed')).toHaveLength(count);
});

test.each([
  { factors: [770, 771], blend: 'normal' },
  { factors: [770, 1], blend: 'add' },
  { factors: [774, 768], blend: '774,768' },
])('the factors $factors blend by $blend', ({ factors: [source, target], blend }) => {
  expect(particleBlend(source, target)).toBe(blend);
  expect(() => particleBlend(776, target)).toThrow('Unsupported original particle blend');
});
