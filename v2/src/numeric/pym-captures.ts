import { isPymFree, PYM_DRILL, pymWeaponTypes } from '../pym/weapons';
import type { SourcePackId, SymbolDispatch } from '../records/source-pack';
import { idRange as ids } from './id-range';

/** Which message a capture brings by each bullet type, and which bullet types may bring a critical. */
export interface CaptureRow {
  readonly symbols: readonly number[];
  /** Bullet type to the number of the message: 3 stands for "MN_003". */
  readonly messages: Readonly<Record<number, number>>;
  readonly critical: readonly number[];
}

// prettier-ignore
export const SOURCE_CAPTURE: Readonly<Record<SourcePackId, readonly CaptureRow[]>> = {
  7001: [
    { symbols: ids(0, 6),     messages: { 0: 3, 1: 6, 2: 6, 3: 6, 4: 6, 12: 27, 13: 27 },      critical: [] },
    { symbols: ids(7, 10),    messages: { 0: 3, 1: 6, 2: 6, 3: 6, 4: 6, 12: 27, 13: 27 },      critical: [12] },
    { symbols: ids(11, 16),   messages: { 0: 3, 1: 6, 2: 6, 3: 6, 4: 6, 12: 27, 13: 27 },      critical: [12, 13] },
    { symbols: ids(100, 102), messages: { 0: 3, 1: 8, 2: 8, 3: 8, 4: 8, 12: 3, 13: 3 },        critical: [] },
    { symbols: [103],         messages: { 0: 12, 1: 12, 2: 12, 3: 12, 4: 28, 12: 12, 13: 12 }, critical: [] },
    { symbols: [104],         messages: { 0: 3, 1: 8, 2: 8, 3: 8, 4: 8, 12: 27, 13: 27 },      critical: [12, 13] },
    { symbols: [200],         messages: { 0: 4, 1: 5, 12: 4, 13: 4 },                          critical: [] },
    { symbols: [201],         messages: { 0: 4, 1: 5, 2: 5, 12: 4, 13: 4 },                    critical: [] },
    { symbols: [202],         messages: { 0: 4 },                                              critical: [] },
  ],
  7003: [
    { symbols: ids(0, 2),            messages: { 0: 43, 4: 43, 5: 43 }, critical: [] },
    { symbols: ids(3, 5),            messages: { 0: 43, 4: 43, 5: 43, 13: 47 }, critical: [13] },
    { symbols: ids(6, 11),           messages: { 0: 43, 4: 43, 5: 43, 11: 47, 13: 47 }, critical: [11, 13] },
    { symbols: [...ids(12, 19), 100, 101, 300],
      messages: { 0: 43, 4: 43, 5: 43, 11: 47, 12: 47, 13: 47 }, critical: [11, 12, 13] },
    { symbols: [102, 105, 106, 107], messages: { 0: 43, 4: 43, 5: 43, 11: 43, 12: 43, 13: 43 }, critical: [] },
    { symbols: [103],                messages: { 0: 43, 4: 43, 5: 43, 11: 46, 12: 46, 13: 46 }, critical: [] },
    { symbols: [108],                messages: { 0: 43, 4: 43, 5: 43, 11: 48, 12: 48, 13: 48 }, critical: [] },
    { symbols: [200],                messages: { 0: 45, 5: 45, 11: 47, 12: 47, 13: 47 }, critical: [11, 12, 13] },
    { symbols: [201],                messages: { 0: 45, 11: 47, 12: 47, 13: 47 }, critical: [11, 12, 13] },
    { symbols: ids(900, 902),        messages: { 0: 60, 4: 60, 5: 60, 11: 60, 12: 60, 13: 60 }, critical: [] },
  ],
  7004: [
    { symbols: ids(0, 5),     messages: { 0: 3, 8: 6, 9: 6 },                     critical: [] },
    { symbols: ids(6, 11),    messages: { 0: 3, 8: 6, 9: 6, 11: 27 },             critical: [11] },
    { symbols: [...ids(12, 16), ...ids(100, 102), ...ids(301, 305)],
                              messages: { 0: 3, 8: 6, 9: 6, 11: 27, 12: 27 },     critical: [11, 12] },
    { symbols: [103],         messages: { 0: 12, 8: 11, 9: 11, 11: 12, 12: 12 },  critical: [] },
    { symbols: [104],         messages: { 0: 12, 8: 12, 9: 12, 11: 12, 12: 12 },  critical: [] },
    { symbols: [200, 201],    messages: { 0: 4, 8: 6, 9: 6, 11: 27, 12: 27 },     critical: [11, 12] },
    { symbols: [900, 901],    messages: { 0: 60, 11: 60, 12: 60 },                critical: [0, 11, 12] },
    { symbols: [902, 903],    messages: { 0: 60, 8: 60, 9: 60, 11: 60, 12: 60 },  critical: [0, 8, 9, 11, 12] },
  ],
};

/** Features beside the message: what every hit of the game may bring, and what its free weapons may. */
const ALWAYS: Record<SourcePackId, string[]> = { 7001: [], 7003: ['SF_38'], 7004: [] };
const freeFeatures = (pack: SourcePackId, type: number): string[] =>
  isPymFree(pack, type) ? ['SF_01', ...(pack === 7001 && type === PYM_DRILL ? ['SF_04'] : [])] : [];

const BONUS: Record<SourcePackId, SymbolDispatch['bonusByMechanism']> = { 7001: {}, 7003: { SF_38: [2] }, 7004: {} };

export const messageCode = (message: number) => `MN_${String(message).padStart(3, '0')}`;

/** The dispatch records of a game's symbols; symbols with the same messages share one. */
export function symbolDispatches(pack: SourcePackId): Map<number, SymbolDispatch> {
  const dispatchOf = ({ messages, critical }: CaptureRow): SymbolDispatch => {
    const brannByBullet: Record<string, string> = {};
    const allowedByBullet: Record<string, string[]> = {};
    for (const type of pymWeaponTypes(pack)) {
      const message = messages[type];
      const code = message === undefined ? undefined : messageCode(message);
      brannByBullet[type] = code ?? 'NULL';
      allowedByBullet[type] = code
        ? [code, ...ALWAYS[pack], ...freeFeatures(pack, type), ...(critical.includes(type) ? ['SF_15'] : [])]
        : [];
    }
    return { brannByBullet, allowedByBullet, bonusByMechanism: BONUS[pack] };
  };
  return new Map(
    SOURCE_CAPTURE[pack].flatMap((row) => {
      const dispatch = dispatchOf(row);
      return row.symbols.map((symbol) => [symbol, dispatch] as const);
    }),
  );
}
