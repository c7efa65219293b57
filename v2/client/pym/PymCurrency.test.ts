/*
 * Checks that money units become the shortest text for their scale, and that a refused scale
 * leaves the shared one as it was.
 */
import { expect, test } from 'vitest';
import { formatPymCredits, getPymCreditScale, setPymCreditScale } from './PymCurrency';

// Only zeros behind the point go: "100.000" reads 100. The last amount rounds to "-0.000" and must
// lose its sign too.
test.each([
  [12345, 1000, '12.345'],
  [12340, 1000, '12.34'],
  [5000, 1000, '5'],
  [100_000, 1000, '100'],
  [12345, 10000, '1.2345'],
  [5, 10000, '0.0005'],
  [2.5, 1, '2.5'],
  [-0.0004, 1, '0'],
])('%d credits at %i read %s', (credits, scale, text) => {
  expect(formatPymCredits(credits, scale)).toBe(text);
});

test('a bad amount or scale is refused, and the scale stays', () => {
  const scale = getPymCreditScale();
  expect(() => formatPymCredits(Number.NaN)).toThrow('PYM_CREDIT_DISPLAY_INVALID');
  expect(() => formatPymCredits(1, 3)).toThrow('PYM_CREDIT_DISPLAY_INVALID');
  expect(() => setPymCreditScale(100)).toThrow('PYM_CREDIT_SCALE_INVALID');
  expect(getPymCreditScale()).toBe(scale);
});
