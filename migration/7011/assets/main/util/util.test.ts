/*
 * Checks how amounts are written, how templates are filled and that a cleanup goes on after a
 * failure.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { SafeExecutor } from './execution';
import { getCreditString, getCreditStringByAIMenu, ScoreFormat } from './numbers';
import { StringUtil } from './text';

/**
 * ScoreFormat is one shared object that the cases change, so a copy taken beforehand restores it
 * after each test.
 */
const usual = { ...ScoreFormat };
afterEach(() => {
  Object.assign(ScoreFormat, usual);
  vi.restoreAllMocks();
});

// Decimals are cut, not rounded: 1,234,567 cents are 1234.567 credits and end in .56. Whole
// amounts show no decimals, even with three allowed.
test.each([
  { cents: 1_234_567, format: {}, text: '1,234.56' },
  { cents: 20_000_000, format: { decimalPoint: 3 }, text: '20,000' },
  {
    cents: 1_234_567,
    format: { thousandsSeparator: '.', decimalSeparator: ',', dollarSign: 'R$' },
    text: 'R$1.234,56',
  },
  { cents: 1_999_999, format: { showType: 2 }, text: '1,999' },
])('$cents cents are written as $text', ({ cents, format, text }) => {
  Object.assign(ScoreFormat, format);
  expect([getCreditString(cents), getCreditStringByAIMenu(cents / 1000)]).toEqual([text, text]);
});

test('a template takes each value in all of its places', () => {
  // "$&" would insert the match if replaceAll got it as a plain string. "{2}" has no value and
  // stays.
  expect(StringUtil.replace('{0} of {1}, {0} {2}', '$&', 7)).toBe('$& of 7, $& {2}');
});

test('what fails among several things to clean up leaves the others none the worse', () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const cleaned: number[] = [];
  SafeExecutor.cleanupResources([1, 2, 3], (item) => {
    if (item === 2) throw new Error('stuck');
    cleaned.push(item);
  });
  expect([cleaned, warn.mock.calls.length]).toEqual([[1, 3], 1]);
});
