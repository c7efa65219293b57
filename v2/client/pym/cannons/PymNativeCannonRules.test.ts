/*
 * Checks how a bet and a mode lead to a fort, and that bad bets, packs and weapons are refused.
 */
import { expect, test } from 'vitest';
import { pymNativeBetLevel, pymNativeCannonSpec, pymNativeShotInterval } from './PymNativeCannonRules';
import { PYM_NATIVE_CANNON_SOURCE } from './PymNativeCannonSource';

/**
 * Once sorted, the thresholds are the third and the fifth value: 5 and 20.
 */
const steps = [50, 5, 1, 20, 2, 10];

// Repeated bets count once: 1, 2, 3 split at 2 and 3. A single bet is both thresholds, so nothing
// falls in the middle. The last row needs a numeric sort: as text, 9 would come last and 100 would
// fall to level 0.
test.each([
  { powers: steps, levels: { 0.5: 0, 5: 0, 7: 1, 20: 1, 50: 2, 60: 2 } },
  { powers: [1, 1, 2, 2, 3, 3], levels: { 2: 0, 3: 1, 4: 2 } },
  { powers: [10], levels: { 10: 0, 20: 2 } },
  { powers: [9, 100, 10], levels: { 9: 0, 10: 0, 100: 1 } },
])('bets $powers fall into levels $levels', ({ powers, levels }) => {
  for (const [power, level] of Object.entries(levels)) expect(pymNativeBetLevel(Number(power), powers)).toBe(level);
});

// The outer brackets are the row that vitest spreads into arguments, so each test gets one array.
test.each([[[]], [[1, 0]], [[-1]], [[Number.NaN]]])('bets %j are refused', (powers) => {
  expect(() => pymNativeBetLevel(1, powers)).toThrow('PYM_BET_VALUE_INVALID');
});

test.each([
  { pack: 7001, power: 10, mode: 'lock', fort: 22 },
  { pack: 7001, power: 10, mode: undefined, fort: 12 },
  { pack: 7001, power: 1, mode: 'auto', fort: 11 },
  { pack: 7003, power: 50, mode: 'auto', fort: 33 },
  { pack: 7003, power: 50, mode: 'lock', fort: 23 },
  { pack: 7004, power: 10, mode: 'auto', fort: 32 },
] as const)('a bet of $power in mode $mode of $pack shows fort $fort', ({ pack, power, mode, fort }) => {
  const spec = pymNativeCannonSpec(pack, { power, powers: steps, mode });
  expect(spec).toMatchObject({ fortId: fort, fort: { id: fort }, bullet: { fortID: fort } });
});

// pymNativeCannonSpec takes it for granted that the fort is there: a wrong id would give a spec
// without a body instead of an error.
test('every fort that a mode names exists', () => {
  for (const { modes, forts } of PYM_NATIVE_CANNON_SOURCE.values()) {
    expect(modes.flatMap((mode) => mode.betLevelFortIDs).filter((id) => !forts.has(id))).toEqual([]);
  }
  expect(() => pymNativeCannonSpec(7002, { power: 1, powers: [1] })).toThrow('PYM_NATIVE_PACK_INVALID');
});

test('a shot waits as long as its weapon asks, and no unknown weapon fires', () => {
  expect([pymNativeShotInterval(7001), pymNativeShotInterval(7003, 13)]).toEqual([166, 250]);
  expect(pymNativeShotInterval(7001, 12, true)).toBe(100);
  expect(() => pymNativeShotInterval(7004, 4, true)).toThrow('PYM_BULLET_TYPE_UNAVAILABLE');
});
