/*
 * Pins which pictures a prize field shows, how wheel odds are read from loose data, and how a
 * pointer eases. The functions under test are pure, so each case only compares returned values.
 */
import { expect, test } from 'vitest';
import {
  MIRROR7011_FIELD_GROUPS,
  mirror7011FieldShows,
  mirror7011WheelEasing,
  mirror7011WheelOdds,
  type Mirror7011FieldPrize,
} from './panels';

const PICTURES = [
  'Board_G',
  'Board_G_JP',
  'Board_B',
  'Board_R',
  'FNT_G',
  'FNT_Y',
  'FNT_B',
  'Reward_Mini',
  'Reward_Grand',
];

// 80 and 81, and 599.5 and 600, lie on either side of the limits where the letters change.
test.each<{ prize: Mirror7011FieldPrize | undefined; shows: readonly string[] }>([
  { prize: undefined, shows: [] },
  { prize: 80, shows: ['Board_G', 'Board_G', 'FNT_B'] },
  { prize: 81, shows: ['Board_G', 'Board_G', 'FNT_Y'] },
  { prize: 599.5, shows: ['Board_G', 'Board_G', 'FNT_Y'] },
  { prize: 600, shows: ['Board_G', 'Board_G', 'FNT_G'] },
  { prize: 'Mini', shows: ['Board_G_JP', 'Board_G', 'Reward_Mini'] },
  { prize: 'Grand', shows: ['Board_R', 'Board_R', 'Reward_Grand'] },
])('a field with $prize shows $shows', ({ prize, shows }) => {
  // The filter drops false and undefined alike, so this can't tell a hidden picture from one that
  // the prize doesn't affect.
  const seen = MIRROR7011_FIELD_GROUPS.flatMap((group) =>
    PICTURES.filter((name) => mirror7011FieldShows(prize, group, name)),
  );
  expect(seen).toEqual(shows);
});

test('fields without sound odds hold nothing, and the last wheel stays', () => {
  // There are two wheels, so stage 2 falls back to the last one. Its unsound odds become undefined
  // but keep their places.
  const special = { sourceResult: { wheelList: [[5], [0, -1, '7', Infinity, 600]] } };
  expect([0, 2].map((stage) => mirror7011WheelOdds(special, stage))).toEqual([
    [5],
    [0, undefined, undefined, undefined, 600],
  ]);
});

test('a pointer speeds up for two of seven seconds, and then slows down', () => {
  // At 2/7 the slowing branch already applies: 1 - 1 / 2 = 0.5, which is where the speeding branch
  // would arrive too.
  expect([0, 2 / 7, 1].map(mirror7011WheelEasing)).toEqual([0, 0.5, 1]);
});
