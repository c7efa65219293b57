/*
 * Checks that a lightning ball's position and direction come out right after wall bounces, moving
 * along x alone.
 */
import { expect, test } from 'vitest';
import { moveVoskLightning } from './lightning-motion';

// Last case: 960 + 0.5 × 20000 = 10960, which leaves 3280 after two laps of 3840, and 3840 - 3280
// = 560.
test.each([
  { why: 'turns at the left wall', x: 100, heading: -1, distance: 300, to: 200, onwards: 1 },
  { why: 'turns on touching the right wall', x: 1900, heading: 1, distance: 20, to: 1920, onwards: -1 },
  { why: 'crosses the pond and comes back', x: 0, heading: 1, distance: 3840, to: 0, onwards: 1 },
  { why: 'bounces many times in one move', x: 960, heading: 0.5, distance: 20_000, to: 560, onwards: -0.5 },
])('a ball $why', ({ x, heading, distance, to, onwards }) => {
  const { position, direction } = moveVoskLightning({ x, y: 540 }, { x: heading, y: 0 }, distance);
  expect([position.x, direction.x, position.y]).toEqual([to, onwards, 540]);
});
