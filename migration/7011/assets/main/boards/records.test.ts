/*
 * Checks which bonus boards a server result opens, and how prize strings and odds are read.
 */
import { expect, test } from 'vitest';
import type { SCSyncProtocolData } from '../protocol/sync';
import { BonusTableEnum } from '../tables/records';
import { amountOf, boardsOf, isLargeWin, multiplierOf, tierOf } from './records';

const hit = (...specialFeatureResults: readonly object[]) =>
  ({
    spinResult: { mechanismResult: { mechanismType: 'MN_058', specialFeatureResults } },
  }) as unknown as SCSyncProtocolData;
const { Draw, Roulette, GoldDraw, GoldRoulette } = BonusTableEnum;
const prizes = { redEnvelopeList: [['50']], redEnvelopesList: [['50']], reelOddsList: [['5']] };
/**
 * The extra fields come last, so a case can turn the flag off or empty a list that is otherwise
 * filled.
 */
const result = (code: number, more: object = {}) => ({
  specialFeatureType: `SF_${code}`,
  flag: true,
  ...prizes,
  ...more,
});

test.each([
  { brought: [result(48, { awardType: 0 })], opens: [Draw] },
  { brought: [result(48, { awardType: 1 })], opens: [Roulette] },
  // The target is killed for its bounty.
  { brought: [result(48, { awardType: 3 })], opens: [] },
  { brought: [result(48, { awardType: 0, flag: false })], opens: [] },
  { brought: [result(49), result(50)], opens: [GoldDraw, GoldRoulette] },
  // Nothing could be shown on it.
  { brought: [result(50, { reelOddsList: [] })], opens: [] },
])('$opens are opened', ({ brought, opens }) => {
  // The order counts too: results 49 and 50 must give GoldDraw before GoldRoulette.
  expect(boardsOf(hit(...brought)).map(({ bonus }) => bonus)).toEqual(opens);
});

test('prizes are amounts or jackpots', () => {
  expect(['50', '', 'major*2', undefined].map(amountOf)).toEqual([50, undefined, undefined, undefined]);
  // The case of the letters and a multiplier behind the name make no difference to the tier; a
  // plain amount has none.
  expect(['GRAND', 'Major*2', 'mini', '50'].map(tierOf)).toEqual(['Grand', 'Major', 'Mini', undefined]);
  expect(['Major*12', 'major'].map(multiplierOf)).toEqual([12, undefined]);
  // The limit itself is large: 100 counts, 99.9 doesn't.
  expect([0, 99.9, 100].map((odds) => isLargeWin({ odds }))).toEqual([false, false, true]);
});
