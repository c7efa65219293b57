/*
 * Runs the emitters of symbol 14 at a quick and a very slow frame rate, and measures how far
 * particles stray from their mount.
 */
import { expect, test } from 'vitest';
import { AttachedEmitters } from './AttachedEmitters';

test.each([60, 4])('at %i frames a second a flame is seen, and stays where it burns', (frames) => {
  const flame = new AttachedEmitters(14);
  const far: number[] = [];
  for (let i = 0; i < 20; i++) flame.step(1 / frames, (_, x, y, z) => far.push(Math.hypot(x, y - 6.824, z + 28.11)));
  expect(far.length).toBeGreaterThan(20);
  expect(Math.max(...far)).toBeLessThan(16);
});
