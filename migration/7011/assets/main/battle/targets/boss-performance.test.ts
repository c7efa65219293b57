/*
 * Checks decideBossPerformance case by case, each a small change to one common state and the parts
 * of the decision that matter for it.
 */
import { expect, test } from 'vitest';
import { decideBossPerformance, type BossState } from './boss-performance';

/**
 * Two hits are counted and timeMax is 3, so the next one is due without a win. Both series have
 * room for two performances.
 */
const state: BossState = {
  canHurt: true,
  isPerforming: false,
  canWinMove: true,
  canWinStayOn: true,
  time: 2,
  timeMax: 3,
  step1: 0,
  step1Max: 2,
  step2: 0,
  step2Max: 2,
};

test.each([
  {
    why: 'every third hit is answered',
    given: {},
    isWin: false,
    wanted: { play: true, isWin: false, time: 3, step1: 1 },
  },
  {
    why: 'a win is answered and begins the count anew',
    given: {},
    isWin: true,
    wanted: { play: true, isWin: true, speak: true, time: 0, step1: 1, step2: 0 },
  },
  { why: 'his series ends', given: { step1: 2 }, isWin: true, wanted: { play: false, speak: true, time: 3 } },
  { why: 'he is busy', given: { isPerforming: true }, isWin: true, wanted: { play: false, speak: true, time: 2 } },
  { why: 'his second series', given: { canWinMove: false }, isWin: true, wanted: { play: true, step1: 0, step2: 1 } },
  { why: 'he feels nothing', given: { canHurt: false }, isWin: true, wanted: { play: false, speak: false, time: 2 } },
  {
    why: 'without a count only wins are answered',
    given: { timeMax: 0 },
    isWin: false,
    wanted: { play: false, time: 3 },
  },
])('the boss: $why', ({ given, isWin, wanted }) => {
  // toMatchObject compares just the fields named in wanted, so a case says nothing about the
  // others.
  expect(decideBossPerformance({ ...state, ...given }, isWin)).toMatchObject(wanted);
});
