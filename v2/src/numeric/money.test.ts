/*
 * Pins how unit text becomes coins, and which amounts are refused when converted to or from plain
 * numbers.
 */
import { expect, test } from 'vitest';
import { coins, creditUnits, sourceCredits } from './money';

// 10500 units leave a rest of 0500, read as .05; the last row exceeds a number's exact range.
test.each([
  ['0', '0'],
  ['5', '0.0005'],
  ['10500', '1.05'],
  ['0012345', '1.2345'],
  ['120000', '12'],
  ['92233720368547758070001', '9223372036854775807.0001'],
])('%s units read as %s coins', (units, text) => expect(coins(units)).toBe(text));

test.each(['', '-5', '1.5', 5])('%j is no amount', (units) =>
  expect(() => coins(units)).toThrow('KEEL_AMOUNT_INVALID'),
);

test('presentations count only amounts that a number holds exactly', () => {
  expect(sourceCredits('9007199254740991')).toBe(Number.MAX_SAFE_INTEGER);
  // As a number this rounds to 9007199254740992, just past the safe limit.
  expect(() => sourceCredits('9007199254740993')).toThrow('KEEL_PRESENTATION_AMOUNT_RANGE');
  expect(creditUnits(100)).toBe('100');
  expect(() => creditUnits(1.5)).toThrow('KEEL_WAGER_PRECISION');
  expect(() => creditUnits(-1)).toThrow('KEEL_WAGER_INVALID');
});
