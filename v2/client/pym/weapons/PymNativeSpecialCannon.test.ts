/*
 * Checks which fort a weapon shows in each mode, and when two bodies count as one. Expected ids
 * come from both the fixed weapons of 7001 and the rows imported for the later games.
 */
import { expect, test } from 'vitest';
import { pymNativeSpecialCannon, pymSameSpecialBody } from './PymNativeSpecialCannon';

// A mode without a row of its own keeps the fort's id, as with 31 in `auto`; type 11 is unknown to
// 7001 and gives nothing.
test.each([
  { pack: 7001, type: 1, forts: [31, 31, 41] },
  { pack: 7001, type: 4, forts: [51, 51, 51] },
  { pack: 7003, type: 5, forts: [51, 53, 52] },
  { pack: 7004, type: 11, forts: [61, 61, 61] },
  { pack: 7004, type: 12, forts: [71, 71, 72] },
  { pack: 7004, type: 8, forts: [51, 51, 51] },
  { pack: 7001, type: 11, forts: [undefined, undefined, undefined] },
])('weapon $type of $pack shows forts $forts by hand, on its own and locked', ({ pack, type, forts }) => {
  const shown = (['normal', 'auto', 'lock'] as const).map((mode) => pymNativeSpecialCannon(pack, type, mode)?.fort.id);
  expect(shown).toEqual(forts);
});

test('an unknown mode is refused before anything else', () => {
  // Neither pack 1 nor weapon 0 is needed for the error.
  expect(() => pymNativeSpecialCannon(1, 0, 'wink' as 'auto')).toThrow('PYM_SPECIAL_MODE_UNKNOWN');
});

test('bodies are the same when they draw the same', () => {
  const body = (pack: number, type: number) => pymNativeSpecialCannon(pack, type)?.body;
  // Different weapons of different games, yet equal in all the compared fields; ids aren't among
  // them.
  expect(pymSameSpecialBody(body(7001, 12), body(7004, 11))).toBe(true);
  expect(pymSameSpecialBody(body(7003, 11), body(7004, 11))).toBe(false);
  expect(pymSameSpecialBody(undefined, body(7004, 11))).toBe(false);
});
