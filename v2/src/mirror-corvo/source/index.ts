/*
 * Gathers the fish, boxes and paths behind one entry point and indexes the fish and boxes by
 * symbol id. Both maps are filled once, when the module loads, and the two lookups at the end read
 * from them.
 */
import { CORVO_BODY_BOXES, readBox, type CorvoBox } from './boxes';
import { REFERENCE_PATHS, type CorvoPathRow } from './paths';
import { FISH, MIRROR_CORVO_GAUSS_SYMBOL, MIRROR_CORVO_SCOPE_SYMBOLS, type CorvoSymbol } from './symbols';

export { type CorvoBox } from './boxes';
export { RUNNING_TIME, type CorvoCurve, type CorvoPathRow, type Vector3 } from './paths';
export {
  corvoSymbols,
  MIRROR_CORVO_GAUSS_SYMBOL,
  MIRROR_CORVO_SCOPE_SYMBOLS,
  type CorvoBoss,
  type CorvoSymbol,
  type CorvoSymbolId,
} from './symbols';

/** The ordinary fish of game 21008 and the paths that its other paths follow. */
export const MIRROR_CORVO_SOURCE: {
  readonly provenance: string;
  readonly fish: readonly CorvoSymbol[];
  readonly paths: readonly CorvoPathRow[];
} = {
  provenance: 'Measured on the plane of game 21008, 960 by 540 with y upwards',
  fish: FISH,
  paths: REFERENCE_PATHS,
};

/**
 * Bosses 100 to 105 have no row here, so looking one up gives undefined.
 */
const all: readonly CorvoSymbol[] = [...FISH, ...MIRROR_CORVO_SCOPE_SYMBOLS, MIRROR_CORVO_GAUSS_SYMBOL];
const symbols = new Map(all.map((symbol) => [symbol.id, symbol]));
/**
 * Object.entries yields keys as text: without Number, get(15) would miss '15'.
 */
const boxes = new Map(Object.entries(CORVO_BODY_BOXES).map(([id, rows]) => [Number(id), rows.map(readBox)]));

export const corvoSymbol = (id: number): CorvoSymbol | undefined => symbols.get(id);
export const corvoBoxes = (symbolId: number): readonly CorvoBox[] | undefined => boxes.get(symbolId);
