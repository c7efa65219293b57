import { expect, test } from 'vitest';
import { ShownBalance } from './ShownBalance';

test('who comes while a bonus game goes on has a balance, which rises when that is over', () => {
  const purse = new ShownBalance(() => {});
  const end = purse.keep();
  expect([purse.of(100), purse.of(150)]).toEqual([100, 100]);
  end();
  expect(purse.of(150)).toBe(150);
});
