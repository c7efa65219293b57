import { oneOf, type Random } from '../../authority/random';
import type { Fields } from '../../v2/src/primitives';

/** In every text of the rubbish, so that it can be found where it must not be. */
export const MARK = '☠';

const nest = (depth: number): unknown => (depth === 0 ? MARK : [nest(depth - 1)]);

/** Whatever a broken or hostile sender may put in a value's place. */
const RUBBISH: readonly unknown[] = [
  null,
  true,
  -1,
  0,
  1,
  0.5,
  1e308,
  2 ** 53,
  Number.NaN,
  Infinity,
  '',
  '-5',
  '1e9',
  '__proto__',
  MARK,
  MARK.repeat(5000),
  [],
  [null],
  {},
  { x: MARK, y: Number.NaN },
  { toString: MARK, valueOf: 1 },
  nest(12),
];

export const rubbish = (random: Random): unknown => oneOf(random, RUBBISH);

/** The same record with rubbish in one place, at any depth. */
export function spoil<Record extends object>(record: Record, random: Random): Record {
  const spoilt = structuredClone(record);
  let at = spoilt as Fields;
  for (;;) {
    const key = oneOf(random, Object.keys(at));
    const inner = at[key];
    const isLeaf = inner === null || typeof inner !== 'object' || Object.keys(inner).length === 0;
    if (isLeaf || random() < 0.1) {
      at[key] = rubbish(random);
      return spoilt;
    }
    at = inner as Fields;
  }
}
