/*
 * Checks what the purses say after a choice and how the total counts up.
 */
import { expect, test } from 'vitest';
import { countedTotal, purseValues, unitsOf } from './purse-values';

// With 10 won at 5, a purse of 4 held 10 * 4 / 5 = 8.
test.each([
  { why: 'each other one in its order', m: [5, 4, 3, 2, 1], texts: ['8', '6', '10', '4', '2'] },
  { why: 'none where two would have won', m: [5, 5, 3, 2, 1], texts: [undefined, undefined, '10'] },
  { why: 'none where one is missing', m: [5, 4, 3, 2], texts: [undefined, undefined, '10'] },
])('purses tell what they held: $why', ({ m, texts }) => {
  const values = purseValues(unitsOf('10'), { m, multiple: 5 }, 2);
  expect(values).toEqual([...texts, ...Array<undefined>(5 - texts.length)]);
});

test('a total is counted up to its last digit', () => {
  const total = unitsOf('1234.5678');
  // Step 1 of 20 cuts 617283.9 units down to 61.7283.
  expect([1, 2, 19, 20].map((step) => countedTotal(total, step))).toEqual([
    '61.7283',
    '123.4567',
    '1,172.8394',
    '1,234.5678',
  ]);
});
