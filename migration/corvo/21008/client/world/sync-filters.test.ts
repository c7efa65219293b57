/*
 * Feeds rows through `SyncFilters` with a pond that holds one fish, f1, and looks at what passes,
 * what is forgotten and what is refused. The builders give rows that are valid as they stand, and
 * each test changes just the fields it is about.
 */
import { expect, test } from 'vitest';
import type { HostedGame } from '../page';
import { Pond, type WorldFish } from './Pond';
import { emptyReport } from './report';
import { SyncFilters } from './sync-filters';

/**
 * Amounts are digits in text, as the validator demands; numbers would be refused.
 */
const gauss = {
  contract: 'corvo-gauss-owned-budget-v3',
  effectId: 'e1',
  grantId: 'g1',
  phase: 'grant',
  freeCount: 30,
  totalBudget: '900',
  budgetRemaining: '900',
  unusedRefundPerShot: '30',
  removeFish: true,
};
/**
 * A grant must agree with itself: the first entry of `fishListInfos` repeats the row's fish and
 * win, and `addExtraBullet` repeats the 30 free shots.
 */
const grantRow = (changes: object = {}, extension: object = {}) => ({
  location: 0,
  fishID: 'f1',
  bulletType: '1',
  winPoint: 500,
  extension: {
    addExtraBullet: [30, 0],
    fishListInfos: [{ fishID: 'f1', fishType: 203, winPoint: 500 }],
    v2Gauss: { ...gauss, ...changes },
    ...extension,
  },
});

const boss = {
  contract: 'corvo-boss-original-v2',
  symbolId: 104,
  baseMultiple: 50,
  totalMultiple: 400,
  extraOdds: 0,
  evoOdds: 8,
  removeFish: true,
  captured: true,
  phase: 'evolution',
  rewardUnits: '4000',
};
const bossRow = (changes: object = {}) => ({
  fishID: 'f1',
  winPoint: 1,
  extension: { v2Boss: { ...boss, ...changes } },
});

const part = (fishID: string, fishType: number, winPoint: number) => ({ fishID, fishType, winPoint });
const scopeRow = (parts: readonly object[], winPoint = 30) => ({
  fishID: 'f1',
  winPoint,
  extension: {
    fishListInfos: parts,
    v2ScopeSpecial: { contract: 'corvo-scope-original-v2', effectId: 's1', symbolId: 200 },
  },
});

function filters() {
  const report = emptyReport();
  const pond = new Pond({} as HostedGame, report);
  pond.fish.set('f1', { id: 'f1' } as WorldFish);
  return { pond, report, filters: new SyncFilters(pond, report) };
}

test('a win is shown once, and its fish never comes again', () => {
  const { pond, report, filters: own } = filters();
  expect(own.pass([grantRow()])).toHaveLength(1);
  expect([pond.fish.has('f1'), pond.seen.has('f1')]).toEqual([false, true]);
  // The repeated grant has the same contract and effect, so it is dropped and counted. The row for
  // location 1 carries no special news and passes.
  expect(own.pass([grantRow(), { location: 1 }])).toHaveLength(1);
  expect(report.duplicates).toBe(1);
});

test('a boss that pays stays until it evolves', () => {
  const { pond, filters: own } = filters();
  // The first row is a plain hit that leaves the fish. The second uses the defaults, with an
  // evolution of 8 that removes it.
  const isThere = [{ evoOdds: 0, removeFish: false, captured: false, phase: 'hit' }, {}].map((changes) => {
    own.pass([bossRow(changes)]);
    return pond.fish.has('f1');
  });
  expect(isThere).toEqual([true, false]);
});

test('the end of a weapon that hit nothing takes no fish', () => {
  const { pond, filters: own } = filters();
  // `removeFish` is still true here, so it is the fish's id alone that keeps it from being
  // forgotten. The seat is marked as ended all the same.
  own.pass([{ ...grantRow({ phase: 'finish', effectId: 'e2' }), fishID: 'gauss-unused', location: 2 }]);
  expect([pond.seen.size, [...own.ended.gauss]]).toEqual([0, [2]]);
});

// In the first of the parts rows, 20 and 9 make 29 instead of 30. The last two add up to 30, so
// they fail on the repeated id and on the kind of fish.
test.each([
  ['more left than there was', grantRow({ budgetRemaining: '901' }), 'GAUSS_PRESENTATION'],
  ['other shots than were told', grantRow({ addedFreeCount: 29 }), 'GAUSS_GRANT'],
  ['an evolution of a boss that has none', bossRow({ symbolId: 102 }), 'BOSS_PRESENTATION'],
  ['a boss that goes without evolving', bossRow({ evoOdds: 0 }), 'BOSS_PRESENTATION'],
  ['parts that make another sum', scopeRow([part('f1', 200, 20), part('f2', 3, 9)]), 'SPECIAL_PARTS'],
  ['a fish that is caught twice', scopeRow([part('f1', 200, 20), part('f1', 3, 10)]), 'SPECIAL_PARTS'],
  ['a large fish among the victims', scopeRow([part('f1', 200, 20), part('f2', 10, 10)]), 'SPECIAL_PARTS'],
])('%s: refused', (_, row, code) => {
  const { pond, filters: own } = filters();
  expect(() => own.pass([row])).toThrow(`MIRROR_CORVO_${code}`);
  // A refused row must not have taken its fish from the pond.
  expect(pond.fish.has('f1')).toBe(true);
});
