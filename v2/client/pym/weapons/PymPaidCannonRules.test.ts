/*
 * Pins down the rules for paid cannons by their results: which are offered, what a tap selects,
 * what a shot costs and tells the server, and where the buttons stand. A selection of 0 means that
 * no paid cannon is chosen.
 */
import { expect, test } from 'vitest';
import {
  pymAttackButtonModeAllowed,
  pymAvailablePaidCannons,
  pymModeControlPose,
  pymPaidCannonChoice,
  pymPaidCannonCost,
  pymPaidCannonPose,
  pymPaidCannonRequest,
} from './PymPaidCannonRules';

const on = { enabled: true };

// A given list is sorted, freed of duplicates and cut to what the game has. An empty list offers
// nothing, while a list left out falls back to the older setting, which counts in 7001 but not in
// 7003.
test.each([
  { pack: 7003, legacy: on, authorised: [12, 11], offered: [11, 12] },
  { pack: 7003, legacy: on, authorised: [13, 13], offered: [13] },
  { pack: 7004, legacy: on, authorised: [13], offered: [] },
  { pack: 7001, legacy: on, authorised: [], offered: [] },
  { pack: 7001, legacy: on, authorised: undefined, offered: [12, 13] },
  { pack: 7003, legacy: on, authorised: undefined, offered: [] },
  { pack: 7004, legacy: undefined, authorised: undefined, offered: [] },
])('$pack offers $offered where $authorised are authorised', ({ pack, legacy, authorised, offered }) => {
  expect(pymAvailablePaidCannons(pack, legacy, authorised)).toEqual(offered);
});

test('a tap selects, changes or drops a cannon, and free shots drop it too', () => {
  expect(pymPaidCannonChoice(7003, 0, 11, false)).toBe(11);
  expect(pymPaidCannonChoice(7003, 12, 11, false)).toBe(11);
  expect(pymPaidCannonChoice(7003, 11, 11, false)).toBe(0);
  // With free shots even the unknown 99 gives 0; without them it throws.
  expect(pymPaidCannonChoice(7003, 11, 99, true)).toBe(0);
  expect(() => pymPaidCannonChoice(7003, 0, 99, false)).toThrow('PYM_PAID_CANNON_UNAVAILABLE');
});

test('a shot costs its share of the bet', () => {
  // Type 13 takes 3 times the bet in 7003 and 15 times in 7001.
  expect([pymPaidCannonCost(7003, 13, 10), pymPaidCannonCost(7001, 13, 10)]).toEqual([30, 150]);
  for (const [type, power] of [
    [13, 0],
    [13, 1.5],
    [99, 10],
    [13, 2 ** 52],
  ] as const) {
    expect(() => pymPaidCannonCost(7001, type, power)).toThrow('PYM_PAID_CANNON_COST_INVALID');
  }
});

// Only an empty or absent magazine lets a shot name the paid type; one remaining shot is enough to
// leave it out. Type 11, which 7001 lacks, is left out without an error.
test.each([
  { selected: 12, magazine: undefined, part: { bulletType: 12 } },
  { selected: 12, magazine: { remaining: 0 }, part: { bulletType: 12 } },
  { selected: 12, magazine: { remaining: 1 }, part: {} },
  { selected: 11, magazine: undefined, part: {} },
  { selected: 0, magazine: undefined, part: {} },
])('with $selected selected and $magazine a shot says $part', ({ selected, magazine, part }) => {
  expect(pymPaidCannonRequest(7001, selected, magazine)).toEqual(part);
});

const safe = { x: 0, y: 0, width: 1280, height: 720 };
// The buttons stand towards the middle of the screen. On the left, 240 + 112 gives 352; on the
// right, the button's own size counts too: 1040 - 112 - 88 gives 840. `lock` lies 96 further in.
test.each([
  { mode: 'auto', cannon: { x: 240, y: 660 }, x: 352, y: 534.5, size: 88 },
  { mode: 'lock', cannon: { x: 240, y: 660 }, x: 448, y: 534.5, size: 88 },
  { mode: 'auto', cannon: { x: 1040, y: 660 }, x: 840, y: 534.5, size: 88 },
  { mode: 'lock', cannon: { x: 1040, y: 660 }, x: 744, y: 534.5, size: 88 },
  { mode: 'normal', cannon: { x: 240, y: 660 }, x: 0, y: 0, size: 72 },
] as const)('the $mode button stands at ($x, $y) beside $cannon', ({ mode, cannon, ...pose }) => {
  expect(pymModeControlPose(7004, mode, safe, cannon)).toMatchObject(pose);
});

test('a button of the dock stands on the stage at four thirds', () => {
  const pose = pymPaidCannonPose(7001, 12);
  // Rounded because thirds don't come out even: a width of 80 becomes 106.67.
  expect([pose.x, pose.y, pose.width, pose.height].map(Math.round)).toEqual([1227, 267, 107, 133]);
  expect(() => pymPaidCannonPose(7001, 11)).toThrow('PYM_PAID_CANNON_UNAVAILABLE');
});

// Type 0 is the ordinary bullet, which gets both modes in 7003 and neither in 7002.
test.each([
  [7001, 12, false, true],
  [7001, 4, false, false],
  [7004, 8, false, true],
  [7003, 0, true, true],
  [7002, 0, false, false],
])('weapon %2$i of %1$i may fire on its own and at a locked fish', (pack, type, auto, lock) => {
  expect(pymAttackButtonModeAllowed(pack, type, 'auto')).toBe(auto);
  expect(pymAttackButtonModeAllowed(pack, type, 'lock')).toBe(lock);
  expect(pymAttackButtonModeAllowed(pack, type, 'normal')).toBe(true);
});
