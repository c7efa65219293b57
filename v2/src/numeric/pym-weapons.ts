import type { SourcePackId } from '../records/source-pack';
import { idRange as ids } from './id-range';

/** 1 and 3: the bullet hits. 2: the symbol is frozen for it: it can't be hit, and a weapon fish turns to stone. */
type ControlState = 1 | 2 | 3;

/** The bullet types of each game: 0 is the ordinary cannon, the others are free and paid weapons. */
export const PYM_BULLET_TYPES: Readonly<Record<SourcePackId, readonly number[]>> = {
  7001: [0, 1, 2, 3, 4, 12, 13],
  7003: [0, 4, 5, 10, 11, 12, 13],
  7004: [0, 8, 9, 11, 12],
};

const WINKING = [8, 9, 12];

/** Bullets of 7004 that are at a locked target at once. */
export const originalPymWinks = (pack: number, bulletType: number): boolean =>
  pack === 7004 && WINKING.includes(bulletType);

/** Symbols that every bullet treats alike, with a state for each bullet type of their game. */
type ControlRow = readonly [symbols: readonly number[], states: readonly ControlState[]];

// prettier-ignore
const ROWS: Readonly<Record<SourcePackId, readonly ControlRow[]>> = {
  7001: [
    [ids(0, 6),                          [1, 1, 1, 1, 1, 2, 2]],
    [ids(7, 10),                         [1, 1, 1, 1, 1, 1, 2]],
    [[...ids(11, 16), ...ids(100, 104)], [1, 1, 1, 1, 1, 1, 1]],
    [[200],                              [1, 2, 2, 2, 2, 1, 1]],
    [[201],                              [1, 3, 3, 2, 2, 1, 1]],
    [[202],                              [1, 2, 2, 2, 2, 2, 2]],
  ],
  7003: [
    [ids(0, 2),                          [1, 1, 1, 1, 2, 2, 2]],
    [ids(3, 5),                          [1, 1, 1, 1, 2, 2, 1]],
    [ids(6, 11),                         [1, 1, 1, 1, 1, 2, 1]],
    [[...ids(12, 19), ...ids(100, 103)], [1, 1, 1, 1, 1, 1, 1]],
    [ids(105, 108),                      [1, 1, 1, 1, 1, 1, 1]],
    [[200],                              [1, 2, 1, 1, 1, 1, 1]],
    [[201],                              [1, 2, 2, 1, 1, 1, 1]],
    [[300, ...ids(900, 902)],            [1, 1, 1, 1, 1, 1, 1]],
  ],
  7004: [
    [ids(0, 5),                          [1, 1, 1, 2, 2]],
    [ids(6, 11),                         [1, 1, 1, 1, 2]],
    [[...ids(12, 16), ...ids(100, 104)], [1, 1, 1, 1, 1]],
    [[200, 201, ...ids(301, 305)],       [1, 1, 1, 1, 1]],
    [ids(900, 903),                      [1, 1, 1, 1, 1]],
  ],
};

const controlsOf = (pack: SourcePackId) =>
  new Map(
    ROWS[pack].flatMap(([symbols, states]) => {
      const byBullet = new Map(PYM_BULLET_TYPES[pack].map((type, column) => [type, states[column]!]));
      return symbols.map((symbol) => [symbol, byBullet] as const);
    }),
  );

/** Game id, then symbol id, then bullet type, to a state. */
export const controls: ReadonlyMap<number, ReadonlyMap<number, ReadonlyMap<number, ControlState>>> = new Map(
  ([7001, 7003, 7004] as const).map((pack) => [pack, controlsOf(pack)]),
);

const state = (pack: number, symbol: number, bulletType: number) => controls.get(pack)?.get(symbol)?.get(bulletType);

/** Whether a bullet type can touch a symbol. The authority decides the hit; this tells the player what to aim at. */
export function originalPymCanHit(pack: number, symbol: number, bulletType: number): boolean {
  // 7003's symbol 104 has no row of its own: it follows 103, except that bullet type 10 passes through it.
  const rowless = pack === 7003 && symbol === 104;
  if (rowless && bulletType === 10) return false;
  const found = state(pack, rowless ? 103 : symbol, bulletType);
  return found === 1 || found === 3;
}

export function originalPymFrozen(pack: number, symbol: number, bulletType: number): boolean {
  return state(pack, symbol, bulletType) === 2;
}
