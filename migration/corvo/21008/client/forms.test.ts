/*
 * Runs the same reads and the same removal on a Map and on a plain record, expecting equal
 * results.
 */
import { expect, test } from 'vitest';
import { dropAt, valueAt, valuesOf } from './forms';

test.each([
  ['a map', () => new Map([['n1', 1]])],
  ['a record', () => ({ n1: 1 })],
])('%s is read and emptied', (_, make) => {
  const table = make();
  const before = [valueAt(table, 'n1'), valueAt(table, 'n2'), valuesOf(table)];
  dropAt(table, 'n1');
  expect([...before, valuesOf(table)]).toEqual([1, undefined, [1], []]);
});
