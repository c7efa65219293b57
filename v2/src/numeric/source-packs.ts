/*
 * Joins each row of the three symbol tables to its dispatch and builds the full records once, when
 * the module loads. The packs can then be reached by game id, and their symbols by species key,
 * through two maps that share the same records.
 */
import { requireValue } from '../primitives';
import { byGame } from '../pym/by-game';
import type { SourcePackId, SourcePackRecord, SourcePackSymbol } from '../records/source-pack';
import { SOURCE_PATHS } from './paths';
import { symbolDispatch } from './pym-captures';
import { sourceSymbol, type SymbolRow } from './symbol-row';
import { SYMBOLS_7001 } from './symbols-7001';
import { SYMBOLS_7003 } from './symbols-7003';
import { SYMBOLS_7004 } from './symbols-7004';

function pack(sourceId: SourcePackId, rows: readonly SymbolRow[]): SourcePackRecord {
  return {
    schema: 1,
    id: `dragon${sourceId}-v1`,
    sourceId,
    symbols: rows.map((row) => sourceSymbol(sourceId, row, symbolDispatch(sourceId, row.id))),
    paths: SOURCE_PATHS,
  };
}

export const DRAGON7001_SOURCE = pack(7001, SYMBOLS_7001);
export const IMPORTED_PACKS = { '7003': pack(7003, SYMBOLS_7003), '7004': pack(7004, SYMBOLS_7004) } as const;

/** The second family's games by id, in ascending order. */
export const SOURCE_PACKS = byGame<SourcePackRecord>({
  7001: DRAGON7001_SOURCE,
  7003: IMPORTED_PACKS['7003'],
  7004: IMPORTED_PACKS['7004'],
});

/**
 * Only an omitted id means 7001; an unknown one, such as 7002, throws.
 */
export function sourcePack(id = 7001): SourcePackRecord {
  const found = SOURCE_PACKS.get(id);
  requireValue(found, 'SOURCE_PACK_NOT_FOUND');
  return found;
}

/**
 * One map can hold all the games because a key carries its game: id 10 is `dragon7001_10` in one
 * and `dragon7003_10` in another.
 */
const dragonSymbols: ReadonlyMap<string, SourcePackSymbol> = new Map(
  [...SOURCE_PACKS.values()].flatMap(({ symbols }) => symbols.map((symbol) => [symbol.key, symbol])),
);

/** The symbol of a species key; nothing for a species of another family. */
export const dragonSymbol = (key: string): SourcePackSymbol | undefined => dragonSymbols.get(key);
