/*
 * Checks single steps of `fly` in a field small enough to reckon by hand. Heading 90 leads to
 * larger x, 180 to the far edge with its smaller y.
 */
import { expect, test } from 'vitest';
import { fly } from './course';

const FIELD = { left: 0, right: 100, top: -50, down: 50 };

test.each([
  { why: 'flies straight on', from: [50, 0], heading: 90, far: 10, to: [60, 0], next: 90 },
  { why: 'comes back from the right edge', from: [95, 0], heading: 90, far: 15, to: [90, 0], next: -90 },
  { why: 'comes back from the far edge', from: [50, -45], heading: 180, far: 15, to: [50, -40], next: 0 },
  { why: 'leaves a cannon that stands behind an edge', from: [50, 60], heading: 180, far: 5, to: [50, 55], next: 180 },
])('a bullet $why', ({ from, heading, far, to, next }) => {
  const { at, heading: turned, isBounced } = fly({ x: from[0]!, y: from[1]! }, heading, far, FIELD);
  // Adding 0 turns -0 into 0, which `toEqual` tells apart.
  expect([at.x, at.y, turned].map((each) => Math.round(each) + 0)).toEqual([...to, next]);
  expect(isBounced).toBe(next !== heading);
});

test('from a corner it flies back the way it came', () => {
  // The step is 2 each way: (101, 51) is mirrored to (99, 49), and 45 becomes -45, then 225.
  const { at, heading } = fly({ x: 99, y: 49 }, 45, Math.SQRT2 * 2, FIELD);
  expect([Math.round(at.x), Math.round(at.y), Math.abs(((heading % 360) + 360) % 360)]).toEqual([99, 49, 225]);
});
