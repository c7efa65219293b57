import { idRange as ids } from './id-range';
import type { SourcePackId } from '../records/source-pack';

/** 1 and 3: the bullet hits. 2: the symbol is frozen for it, so that it can't be hit and a weapon fish turns to stone. */
type ControlState = 1 | 2 | 3;

interface ControlTable {
  bulletTypes: readonly number[];
  /** Symbols with equal states, a state for each bullet type. */
  rows: readonly { symbols: readonly number[]; states: readonly ControlState[] }[];
}

// prettier-ignore
const TABLES: Record<SourcePackId, ControlTable> = {
  7001: {
    bulletTypes:                                             [0, 1, 2, 3, 4, 12, 13],
    rows: [
      { symbols: ids(0, 6),                          states: [1, 1, 1, 1, 1, 2, 2] },
      { symbols: ids(7, 10),                         states: [1, 1, 1, 1, 1, 1, 2] },
      { symbols: [...ids(11, 16), ...ids(100, 104)], states: [1, 1, 1, 1, 1, 1, 1] },
      { symbols: [200],                              states: [1, 2, 2, 2, 2, 1, 1] },
      { symbols: [201],                              states: [1, 3, 3, 2, 2, 1, 1] },
      { symbols: [202],                              states: [1, 2, 2, 2, 2, 2, 2] },
    ],
  },
  7003: {
    bulletTypes:                                             [0, 4, 5, 10, 11, 12, 13],
    rows: [
      { symbols: ids(0, 2),                          states: [1, 1, 1, 1, 2, 2, 2] },
      { symbols: ids(3, 5),                          states: [1, 1, 1, 1, 2, 2, 1] },
      { symbols: ids(6, 11),                         states: [1, 1, 1, 1, 1, 2, 1] },
      { symbols: [...ids(12, 19), ...ids(100, 103)], states: [1, 1, 1, 1, 1, 1, 1] },
      { symbols: ids(105, 108),                      states: [1, 1, 1, 1, 1, 1, 1] },
      { symbols: [200],                              states: [1, 2, 1, 1, 1, 1, 1] },
      { symbols: [201],                              states: [1, 2, 2, 1, 1, 1, 1] },
      { symbols: [300, ...ids(900, 902)],            states: [1, 1, 1, 1, 1, 1, 1] },
    ],
  },
  7004: {
    bulletTypes:                                             [0, 8, 9, 11, 12],
    rows: [
      { symbols: ids(0, 5),                          states: [1, 1, 1, 2, 2] },
      { symbols: ids(6, 11),                         states: [1, 1, 1, 1, 2] },
      { symbols: [...ids(12, 16), ...ids(100, 104)], states: [1, 1, 1, 1, 1] },
      { symbols: [200, 201, ...ids(301, 305)],       states: [1, 1, 1, 1, 1] },
      { symbols: ids(900, 903),                      states: [1, 1, 1, 1, 1] },
    ],
  },
};

/** Game id, then symbol id, then bullet type, to a state. */
export const controls: ReadonlyMap<number, ReadonlyMap<number, ReadonlyMap<number, ControlState>>> = new Map(
  Object.entries(TABLES).map(([pack, { bulletTypes, rows }]) => [
    Number(pack),
    new Map(
      rows.flatMap(({ symbols, states }) => {
        const byBullet = new Map(bulletTypes.map((type, column) => [type, states[column]!]));
        return symbols.map((symbol) => [symbol, byBullet] as const);
      }),
    ),
  ]),
);

const state = (pack: number, symbol: number, bulletType: number) => controls.get(pack)?.get(symbol)?.get(bulletType);

/** Whether a bullet type can touch a symbol. The authority decides the hit; this tells the player what to aim at. */
export function originalPymCanHit(pack: number, symbol: number, bulletType: number): boolean {
  // 7003's symbol 104 has no row of its own: it follows 103, and the refilled bullet passes through it.
  const hidden = pack === 7003 && symbol === 104;
  if (hidden && bulletType === 10) return false;
  const found = state(pack, hidden ? 103 : symbol, bulletType);
  return found === 1 || found === 3;
}

export function originalPymFrozen(pack: number, symbol: number, bulletType: number): boolean {
  return state(pack, symbol, bulletType) === 2;
}
