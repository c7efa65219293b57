/*
 * Checks that the lens matrix puts points where the graphics card expects them, with and without
 * perspective. Each lens builds one matrix, and its points then go through `clipPoint`.
 */
import { expect, test } from 'vitest';
import { clipMatrix, clipPoint } from './lens';
import { NO_TURN } from './vector';

/**
 * The second point with perspective lies 100 right, 50 up and 100 deep from the eye: x is 100 /
 * (0.5 · 2), y is 50 / 0.5, and z is 102 - 2.02.
 */
const LENSES = [
  {
    why: 'with perspective',
    lens: { perspective: true, halfHeight: 0.5, aspect: 2, near: 1, far: 101 },
    eye: { x: 10, y: 20, z: 100 },
    points: [
      { at: [10, 20, 99], clipped: [0, 0, -1, 1] },
      { at: [110, 70, 0], clipped: [100, 100, 99.98, 100] },
      { at: [10, 20, -1], clipped: [0, 0, 101, 101] },
    ],
  },
  {
    why: 'without',
    lens: { perspective: false, halfHeight: 540, aspect: 16 / 9, near: 1, far: 100000 },
    eye: { x: 0, y: 0, z: 1000 },
    points: [
      { at: [0, 0, 0], clipped: [0, 0, -0.98002, 1] },
      { at: [960, 540, 999], clipped: [1, 1, -1, 1] },
      { at: [0, 0, -99000], clipped: [0, 0, 1, 1] },
    ],
  },
];

test.each(LENSES)('a lens $why fills the picture from its near to its far plane', ({ lens, eye, points }) => {
  const matrix = new Float64Array(16);
  clipMatrix(lens, eye, NO_TURN, matrix);
  for (const { at, clipped } of points) {
    const out = [0, 0, 0, 0];
    const w = clipPoint(matrix, at[0]!, at[1]!, at[2]!, out, 0);
    out.forEach((value, i) => expect(value).toBeCloseTo(clipped[i]!, 2));
    expect(w).toBe(out[3]);
  }
});
