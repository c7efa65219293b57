/*
 * Poses a level stroke from x 100 to 300 before, during and after its sweep; the muzzle stays 100
 * straight below the head, so the beam keeps angle 0 and length 1.1 * 100 = 110.
 */
import { expect, test } from 'vitest';
import { scratchPresentation } from './scratch-flight';

// Undefined leaves the default of 300 ms in force. With 600 and 200, age 700 is 100 ms into the
// fade: 1 - 100 / 200 = 0.5.
test.each([
  { age: -10, head: 100, beam: true, alpha: 1, grow: undefined, fade: undefined },
  { age: 0, head: 100, beam: true, alpha: 1, grow: undefined, fade: undefined },
  { age: 150, head: 200, beam: true, alpha: 1, grow: undefined, fade: undefined },
  { age: 300, head: 300, beam: false, alpha: 1, grow: undefined, fade: undefined },
  { age: 450, head: 300, beam: false, alpha: 0.5, grow: undefined, fade: undefined },
  { age: 700, head: 300, beam: false, alpha: 0.5, grow: 600, fade: 200 },
])('a stroke after $age ms', ({ age, head, beam, alpha, grow, fade }) => {
  const muzzle = { x: head, y: 500 };
  const pose = scratchPresentation({ x: 100, y: 400 }, { x: 300, y: 400 }, muzzle, age, grow, fade);
  expect(pose).toEqual({
    head: { x: head, y: 400 },
    beam: { origin: muzzle, angle: 0, length: expect.closeTo(110), visible: beam && age >= 0 },
    net: { origin: { x: 100, y: 400 }, angle: 90, length: 200, alpha: expect.closeTo(alpha) },
  });
});
