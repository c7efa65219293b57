/*
 * Runs checkLayout over a table of layouts, some that hold and some that break a rule. The
 * builders give a layout that adds up, and the fields passed to them replace single entries, so a
 * case can fail for the reason in its name.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../../../src/primitives';
import { checkLayout } from './layout';

/**
 * Holds for a basis of 100: 6 is on the ring and 100 * 6 = 600.
 */
const single = (fields: Fields = {}) => ({
  type: 1,
  single_info: { cfg: [2, 4, 6, 8, 10, 12], multi: 6, amount: '600', ...fields },
});
/**
 * 5 from the first ring times 3 from the second is 15, and 100 * 15 = 1500.
 */
const double = (fields: Fields = {}) => ({
  type: 2,
  double_info: {
    cfg: { cfg_1: [5, 1, 1, 1, 1, 1, 1, 1], cfg_2: [3, -2, 1, 1, 1, 1, 1, 1] },
    info_1: { times: 0, multi: 5 },
    info_2: [3],
    multi: 15,
    amount: '1500',
    ...fields,
  },
});
const box = (id: string, chips: string, fields: Fields = {}) => ({ id, type: 1, multi: [], chips, ...fields });
/**
 * Type 1 and an id suit the special mode only, so the case with one box writes its own layout.
 */
const pearls = (...boxes: object[]) => ({ type: 1, id: '9', box: boxes });

// "another product" lowers amount and total together: they agree at 500, and only 100 * 6 is left
// to fail.
test.each<[string, Parameters<typeof checkLayout>, string | undefined]>([
  ['a circle', ['circle', 'normal', single(), { basis: 100, total: 600 }], undefined],
  ['another total', ['circle', 'normal', single(), { basis: 100, total: 500 }], 'MARL_VARIANT_LAYOUT'],
  [
    'another product',
    ['circle', 'normal', single({ amount: '500' }), { basis: 100, total: 500 }],
    'MARL_VARIANT_BUDGET',
  ],
  [
    'a multiple beside the ring',
    ['circle', 'normal', single({ multi: 7 }), { basis: 100, total: 600 }],
    'MARL_VARIANT_LAYOUT',
  ],
  ['two rings', ['circle', 'special', double(), { basis: 100, total: 1500 }], undefined],
  [
    'a ring that takes',
    ['circle', 'special', double({ info_2: [-2] }), { basis: 100, total: 1500 }],
    'MARL_VARIANT_LAYOUT',
  ],
  [
    'three pearls',
    ['pearl', 'special', pearls(box('1', '100'), box('2', '200'), box('3', '300')), { basis: 1, total: 600 }],
    undefined,
  ],
  [
    'a pearl twice',
    ['pearl', 'special', pearls(box('1', '100'), box('1', '200'), box('3', '300')), { basis: 1, total: 600 }],
    'MARL_VARIANT_LAYOUT',
  ],
  [
    'pearls without a name',
    [
      'pearl',
      'special',
      { ...pearls(box('1', '1'), box('2', '1'), box('3', '1')), id: undefined },
      { basis: 1, total: 3 },
    ],
    'MARL_VARIANT_UID',
  ],
  [
    'too few chips',
    ['pearl', 'normal', { type: 0, box: [box('1', '5')] }, { basis: 1, total: 6 }],
    'MARL_VARIANT_BUDGET',
  ],
])('%s', (_, layout, code) => {
  const check = () => checkLayout(...layout);
  // Without a code the call itself is the test, since a throw fails it.
  if (code) expect(check).toThrow(code);
  else check();
});
