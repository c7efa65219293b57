/*
 * The two conversions must undo each other: seat 1 adds (960, 500) to the mouse, seat 3 adds (960,
 * 580).
 */
import { expect, test } from 'vitest';
import { pelkoMouseToPath, pelkoPathToMouse } from './pelko-mouse';

test.each([
  { seat: 1, at: { x: 970, y: 520 } },
  { seat: 3, at: { x: 970, y: 600 } },
])('seat $seat points at $at', ({ seat, at }) => {
  const mouse = { x: 10, y: 20 };
  expect(pelkoMouseToPath(mouse, seat)).toEqual(at);
  expect(pelkoPathToMouse(at, seat)).toEqual(mouse);
});
