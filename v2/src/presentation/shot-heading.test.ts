/*
 * Pins down the angle between two points, then which shot and which stretch of its flight give a
 * launch its heading.
 */
import { expect, test } from 'vitest';
import { launchSegment, segmentHeading } from './shot-heading';

// Here y grows downwards, so (0, -10) points up. Two equal points give 0, as atan2(0, 0) does.
test.each([
  [0, -10, 0],
  [10, 0, 90],
  [0, 10, 180],
  [-10, 0, -90],
  [10, -10, 45],
  [0, 0, 0],
])('the way by (%i, %i) heads %i', (x, y, heading) => {
  expect(segmentHeading({ x: 0, y: 0 }, { x, y })).toBeCloseTo(heading, 9);
});

const at = (x: number, y: number) => ({ x, y });
const shot = (id: string, startDelayMs: number, flight = [at(0, 0), at(9, 0)], parentId?: string) => ({
  id,
  startDelayMs,
  flight,
  parentId,
});

// Shot d starts first but has a parent, so it doesn't count; b and c tie at 40, and the strict
// comparison keeps the earlier in the list.
test.each([
  { why: 'the earliest root', shots: [shot('a', 120), shot('b', 40), shot('c', 40), shot('d', 0, [], 'a')], id: 'b' },
  { why: 'nothing of a shot that stands', shots: [shot('a', 0, [at(1, 1)])], id: undefined },
  { why: 'nothing of no shots', shots: [], id: undefined },
])('a launch heads along $why', ({ shots, id }) => {
  expect(launchSegment(shots)?.projectileId).toBe(id);
});

test('a launch heads along its first real stretch', () => {
  const flight = [at(100, 100), at(100, 100), at(100, 50), at(0, 0)];
  expect(launchSegment([shot('a', 0, flight)])).toEqual({
    projectileId: 'a',
    from: at(100, 100),
    to: at(100, 50),
    angle: 0,
  });
});
