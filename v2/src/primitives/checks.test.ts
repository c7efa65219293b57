/*
 * Checks the bounds of the value checks and the code that each refusal carries.
 */
import { expect, test } from 'vitest';
import { identity, integer, MAX_COINS, parseCoins } from './checks';

// One above the largest amount still has 19 digits, so it passes the pattern and fails on the
// range; twenty digits already fail on the pattern, hence the other code.
test('amounts are read exactly up to the largest one', () => {
  expect(parseCoins('0')).toBe(0n);
  expect(parseCoins(String(MAX_COINS))).toBe(MAX_COINS);
  expect(() => parseCoins(String(MAX_COINS + 1n))).toThrow('COIN_RANGE');
});

test.each([
  ['a leading zero', () => parseCoins('007'), 'INVALID_COINS'],
  ['twenty digits', () => parseCoins('1'.repeat(20)), 'INVALID_COINS'],
  ['a text for a number', () => integer('3'), 'INVALID_INTEGER'],
  ['a number out of its bounds', () => integer(3, 1, 2), 'INVALID_INTEGER'],
  ['an overlong id', () => identity('x'.repeat(81)), 'INVALID_ID'],
  ['an id with a dot', () => identity('a.b'), 'INVALID_ID'],
])('refuses %s', (_, check, code) => expect(check).toThrow(code));
