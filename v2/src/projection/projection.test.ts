/*
 * Checks the helpers that split totals, remember a limited number of entries and decide whether a
 * newer record replaces a known one.
 */
import { expect, test } from 'vitest';
import type { AuthorityFish } from '../records/authority';
import { allocate } from './allocate';
import { FishMemory } from './fish-memory';
import { forgetOldestEnded, RecentMap } from './recent';
import { supersedes } from './revisions';
import { SeenEvents } from './seen-events';

// For 100 by 7, 8 and 6 the whole shares are 33, 38 and 28 with remainders 7, 2 and 12 of 21, so
// the missing unit goes to the last. In the final row the products exceed the safe integers, which
// is why the split multiplies in BigInt.
test.each([
  { total: 10, weights: [1, 1, 1], parts: [4, 3, 3] },
  { total: 100, weights: [7, 8, 6], parts: [33, 38, 29] },
  { total: 5, weights: [0, 2, 0], parts: [0, 5, 0] },
  { total: 0, weights: [3, 4], parts: [0, 0] },
  { total: Number.MAX_SAFE_INTEGER, weights: [1, 2], parts: [3002399751580330, 6004799503160661] },
])('$total by $weights', ({ total, weights, parts }) => {
  expect(allocate(total, weights)).toEqual(parts);
});

test('memories forget their oldest entries', () => {
  // Writing `a` again doesn't move it to the end, so `c` pushes it out.
  const recent = new RecentMap<string, number>(2).set('a', 1).set('b', 2).set('a', 3).set('c', 4);
  expect([...recent]).toEqual([
    ['b', 2],
    ['c', 4],
  ]);
  // The value of `b` is 2 and hasn't ended by this test, so the younger `c` goes instead.
  expect(forgetOldestEnded(recent, (value) => value > 2)).toBe(true);
  expect([...recent.keys()]).toEqual(['b']);
  const seen = new SeenEvents(2);
  expect([1, 1, 2, 3, 1].map((key) => seen.take(key))).toEqual([true, false, true, true, true]);
});

test('a fish is known while it lives, and for a while after', () => {
  const row = (id: number) => ({ id: `fish_${id}` }) as AuthorityFish;
  const memory = new FishMemory((fish) => fish.id, 2);
  memory.observe([row(1), row(2), row(3), row(4)]);
  // Fish 2, 3 and 4 leave, but only two places exist, so 2 is forgotten; remembering 5 then drops
  // 3.
  memory.observe([row(1)]);
  memory.remember(row(5));
  expect([1, 2, 3, 4, 5].map((id) => memory.get(`fish_${id}`) !== undefined)).toEqual([true, false, false, true, true]);
});

test('a record is replaced by a later revision only', () => {
  const rule = {
    identity: { code: 'OTHER_OWNER', holds: (a: Row, b: Row) => a.owner === b.owner },
    content: { code: 'REVISION_REUSED', holds: (a: Row, b: Row) => a.stage === b.stage },
    order: { code: 'REGRESSION', holds: (a: Row, b: Row) => a.stage <= b.stage },
  };
  type Row = { owner: string; revision: number; stage: number };
  const known = { owner: 'me', revision: 2, stage: 3 };
  const replaces = (next: Partial<Row>) => supersedes(known, { ...known, ...next }, rule);
  expect([replaces({ revision: 3, stage: 4 }), replaces({}), replaces({ revision: 1, stage: 1 })]).toEqual([
    true,
    false,
    false,
  ]);
  expect(() => replaces({ stage: 4 })).toThrow('REVISION_REUSED');
  expect(() => replaces({ revision: 3, stage: 2 })).toThrow('REGRESSION');
  // Identity is checked before the revisions are compared, so even an outdated record throws when
  // its owner differs.
  expect(() => replaces({ revision: 1, owner: 'you' })).toThrow('OTHER_OWNER');
});
