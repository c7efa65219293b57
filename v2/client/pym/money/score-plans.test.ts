/*
 * Checks which numbers a shot's captures lead to, with small tables in place of a pack's own, and
 * how far a number is scattered off its fish. Each case plans one shot for pack 7003 and compares
 * kind, amount, font label and starting alpha, so the order of these four in a row matters.
 */
import { expect, test } from 'vitest';
import type { ShotEvent } from '../../battle-base/shot-event';
import { planScores } from './score-plans';
import { scoreScatter } from './score-scatter';

/**
 * A cell of ScoreSet holds its rows as JSON text, which the planner parses.
 */
const plans = (...rows: object[]) => JSON.stringify(rows);
/**
 * The second row of the first cell has id 7, which Score lacks, so it must add no number to the
 * expected one.
 */
const plain = { id: 1, strategy: 'General', elapsedTime: 100 };
/**
 * The bounds belong to the range: the usual multiple of 5 falls outside 10-20, while 20 still
 * counts.
 */
const guest = { id: 108, strategy: 'General', elapsedTime: 0, odds: '10-20' };
/**
 * A fish shows nothing in two ways here: symbol 1 has the cell NULL, and symbol 2 has no row at
 * all.
 */
const tables = {
  ScoreSet: [
    { id: 0, MN_043: plans(plain, { ...plain, id: 7 }), MN_045: plans({ id: 2, strategy: 'Bullet', elapsedTime: 0 }) },
    { id: 1, MN_043: 'NULL' },
    { id: 900, MN_060: plans(guest) },
  ],
  Score: [
    { id: 1, bitmapDataIDBySelf: 1, bitmapDataIDByOther: 2, pointRandomOffsetRange: 1, isAlphaByOther: true },
    { id: 2, bitmapDataIDBySelf: 1, bitmapDataIDByOther: 2 },
    { id: 108, bitmapDataIDBySelf: 1, bitmapDataIDByOther: 2 },
  ],
  BitmapLabelData: [
    { id: 1, name: 'own' },
    { id: 2, name: 'other' },
  ],
};

/**
 * The symbol sets both the fish id and the species, so two captures with one symbol are the same
 * fish told twice.
 */
const capture = (symbol: number, more: object = {}) => ({
  fishId: `f${symbol}`,
  species: `dragon7003_${symbol}`,
  reward: 500,
  x: 1,
  y: 2,
  payout: { multiple: 5 },
  ...more,
});
const shot = (captures: readonly object[], nativeBulletType = 0) =>
  ({ userId: 'me', seat: 0, shot: { operationId: 'op', captures, nativeBulletType } }) as unknown as ShotEvent;
/**
 * The reward is 0 here, so the 20 that is expected can only come from the granted shots.
 */
const grant = { payout: { multiple: 0, magazineGrant: { type: 5, count: 20 } }, reward: 0 };

test.each([
  { why: 'the own win', event: shot([capture(0)]), shown: [['plain', 500, 'own', 1]] },
  { why: "another's win, paler", event: shot([capture(0)]), viewer: 'you', shown: [['plain', 500, 'other', 0.6]] },
  {
    why: 'one win for a fish that is told twice',
    event: shot([capture(0), capture(0)]),
    shown: [['plain', 500, 'own', 1]],
  },
  { why: 'a number of free shots', event: shot([capture(0, grant)], 5), shown: [['bullet', 20, 'own', 1]] },
  { why: 'nothing where the table says so', event: shot([capture(1), capture(2)]), shown: [] },
  { why: 'nothing for odds that a guest is not for', event: shot([capture(900)]), shown: [] },
  {
    why: "a season's guest within its odds",
    event: shot([capture(900, { payout: { multiple: 20 } })]),
    shown: [['season', 500, 'own', 1]],
  },
  { why: 'nothing without a place', event: shot([capture(0, { x: Number.NaN })]), shown: [] },
])('a capture shows $why', ({ event, viewer = 'me', shown }) => {
  const found = planScores(7003, event, viewer, 1000, tables);
  expect(found.map(({ kind, notice, label, startAlpha }) => [kind, notice.amount, label.name, startAlpha])).toEqual(
    shown,
  );
});

test('a number moves off its fish the same way for everybody, and not at all without a range', () => {
  const scatter = scoreScatter('op:f1:1', 12);
  expect(scoreScatter('op:f1:1', 12)).toEqual(scatter);
  // For a range of 12 the whole steps run from -11 to 11; the factor 0.75 takes the source scale
  // out again.
  for (const value of [scatter.x, scatter.y]) expect(Math.abs(Math.round(value * 0.75))).toBeLessThan(12);
  // A range of 1 leaves only the step 0, while 0 and NaN are turned away before hashing.
  expect([scoreScatter('a', 1), scoreScatter('a', 0), scoreScatter('a', Number.NaN)]).toEqual(
    Array(3).fill({ x: 0, y: 0 }),
  );
});
