/*
 * Checks the pure layout arithmetic on small made-up nodes: where a widget puts a node within its
 * parent, and how far a button's pointer area reaches.
 */
import { expect, test } from 'vitest';
import { node, type NodeParts } from '../../shared/build/nodes';
import { HALL } from '../../shared/hall/pictures';
import { alignment, originalHallButtonBounds } from './node-layout';

/**
 * Anchored at its centre, so the expected places count from the middle of the screen, with y
 * upwards.
 */
const SCREEN = { width: 1280, height: 720, ax: 0.5, ay: 0.5 };
const spec = (size: readonly [number, number], parts: NodeParts) => node(1, 'button', size, parts);

// The corner: x = 640 - 29.5 - 32.5 = 578 and y = 360 - 29.5 - 32.5 = 298. With all edges set, the
// recorded size of 10 by 10 gives way to the parent's.
test.each([
  {
    why: 'a corner',
    size: [65, 65],
    edges: { top: 29.5, right: 29.5 },
    place: { x: 578, y: 298, width: 65, height: 65 },
  },
  {
    why: 'all edges',
    size: [10, 10],
    edges: { left: 0, right: 0, top: 0, bottom: 0 },
    place: { x: 0, y: 0, width: 1280, height: 720 },
  },
  {
    why: 'the bottom, by its middle',
    size: [100, 50],
    edges: { bottom: 10, centreX: 5 },
    place: { x: 5, y: -325, width: 100, height: 50 },
  },
] as const)('a node aligns to $why', ({ size, edges, place }) => {
  expect(alignment(spec(size, { edges }), SCREEN)).toEqual(place);
});

// Turned by 90 degrees, the 200 by 20 icon reaches 100 up and down but only 10 sideways, so it
// adds height alone to the 100 by 50 button.
test.each([
  { why: 'a turned picture that reaches further', picture: { angle: 90 }, bounds: [-50, -100, 100, 200] },
  { why: 'a transparent picture', picture: { angle: 90, alpha: 0 }, bounds: [-50, -25, 100, 50] },
  { why: 'a hidden picture', picture: { angle: 90, hidden: true }, bounds: [-50, -25, 100, 50] },
])('a button takes the pointer over its box, with $why', ({ picture, bounds }) => {
  const button = node(1, 'button', [100, 50], {}, [node(2, 'icon', [200, 20], { picture: HALL.vip, ...picture })]);
  const { x, y, width, height } = originalHallButtonBounds(button);
  // Compared loosely, because the cosine of 90 degrees is not exactly 0 in floating point.
  [x, y, width, height].forEach((value, index) => expect(value).toBeCloseTo(bounds[index]!));
});
