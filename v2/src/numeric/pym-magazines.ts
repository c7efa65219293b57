import type { PymCountUnit } from '../records/pym';

/** The free weapons of each game, and the most that a magazine of them can hold. */
export const PYM_MAGAZINE_LIMITS: ReadonlyMap<number, ReadonlyMap<number, number>> = new Map([
  [
    7001,
    new Map([
      [1, 60],
      [2, 60],
      [3, 60],
      [4, 50],
    ]),
  ],
  [
    7003,
    new Map([
      [4, 50],
      [5, 999],
    ]),
  ],
  [
    7004,
    new Map([
      [8, 50],
      [9, 50],
    ]),
  ],
]);

/** The one refill there is: so many shots for the machine cannon of 7003. */
export const PYM_REFILL = { pack: 7003, type: 5, count: 20 } as const;

export const PYM_COUNT_UNITS: readonly PymCountUnit[] = ['launches', 'contacts', 'projectiles'];

/** The drill, which flies on through fish and isn't counted in shots. */
export const PYM_DRILL = 4;
