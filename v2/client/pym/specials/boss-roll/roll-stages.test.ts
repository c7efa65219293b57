/*
 * Checks how a reward is split into stages and what the score shows at given ages, using a small
 * table in place of the pack's.
 */
import { expect, test } from 'vitest';
import type { PymDragonBonus } from '../../../../src/records/pym';
import { rolledValue, rollStages, scoreSwell } from './roll-stages';

/**
 * There is no row 2, which is the one that bonus 3 looks up. The key 'even' hashes to an even
 * number and so picks 10 from `level1`.
 */
const tables = { RollScore: [{ id: 1, level1: [10, 20], level2: [50] }] };
const bonus = (more: Partial<PymDragonBonus>) => ({ id: 1, reward: 10_000, multiple: 100, ...more }) as PymDragonBonus;

test.each([
  { why: 'straight to a small reward', more: { multiple: 20, reward: 2000 }, to: [2000] },
  { why: 'with one rest', more: { multiple: 40, reward: 4000 }, to: [1000, 4000] },
  { why: 'with two rests', more: {}, to: [1000, 5000, 10_000] },
  { why: 'not at all without a row for its boss', more: { id: 3 }, to: [] },
  { why: 'not at all without a multiple', more: { multiple: 0 }, to: [] },
])('a score rolls $why', ({ more, to }) => {
  expect(rollStages(tables, bonus(more), 'even').map((stage) => stage.to)).toEqual(to);
});

test('the score runs evenly, rests, and eases into the reward', () => {
  const stages = rollStages(tables, bonus({}), 'even');
  const at = (age: number) => rolledValue(stages, 10_000, age);
  // The stages run 0 to 1500, 2500 to 5500 and 6500 to 11,000.
  expect([0, 750, 1500, 2400, 4000, 5500, 6499].map(at)).toEqual([0, 500, 1000, 1000, 3000, 5000, 5000]);
  expect(at(8750)).toBeGreaterThan(9000);
  expect([at(11_000), rolledValue([], 700, 0)]).toEqual([10_000, 700]);
  expect(scoreSwell(stages, 12_000)).toBeCloseTo(1.728);
});
