/*
 * Checks when a fish that swims to the right turns back as it flees, by where it is relative to
 * the sea.
 */
import { expect, test } from 'vitest';
import { wayOut } from './way-out';

const SEA = { x: -100, y: 0, width: 1000, height: 500 };
const RIGHT = { x: 1, y: 0 };

// At x -110 the sea begins 10 ahead, so the fish turns; at 910 the distance inwards is -10,
// against its heading.
test.each([
  { why: 'in the sea swims on', at: { x: -90, y: 250 }, swimsOn: true },
  { why: 'that comes in draws back', at: { x: -110, y: 250 }, swimsOn: false },
  { why: 'that has swum out swims on', at: { x: 910, y: 250 }, swimsOn: true },
  { why: 'that passes by swims on', at: { x: 250, y: -10 }, swimsOn: true },
])('a fish $why when it flees', ({ at, swimsOn }) => {
  expect(wayOut(SEA, at, RIGHT).x).toBe(swimsOn ? 1 : -1);
});
