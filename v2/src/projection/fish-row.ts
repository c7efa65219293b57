import { fail, isInteger, requireValue } from '../primitives';
import type { AuthorityFish } from '../records/authority';

const FISH_ID = /^fish_([1-9][0-9]*)$/;
/** Symbols from here on are the authority's own. */
export const OWN_SYMBOLS = 10_000;

/** The number in a fish's id, which tells it from all earlier fish. */
export function fishGeneration(id: unknown, code = 'KEEL_VOSK_GENERATION'): number {
  const generation = Number(typeof id === 'string' ? FISH_ID.exec(id)?.[1] : Number.NaN);
  requireValue(isInteger(generation, 1), code);
  return generation;
}

type Look = Partial<Pick<AuthorityFish, 'symbolId' | 'visualSymbolId' | 'kind'>>;

type Looks = Readonly<Record<string, number>>;

/** The symbol that a game draws a fish as. One of the authority's own names it itself, or goes by its kind. */
export const visualSymbol = (fish: Look, byKind: Looks | undefined, code: string): number =>
  visualSymbolIfAny(fish, byKind) ?? fail(code);

/** Nothing for a fish that nobody has told the look of. */
export function visualSymbolIfAny(
  { symbolId = OWN_SYMBOLS, visualSymbolId, kind = '' }: Look,
  byKind: Looks = {},
): number | undefined {
  const ofKind = Object.hasOwn(byKind, kind) ? byKind[kind] : undefined;
  const symbol = visualSymbolId ?? (symbolId < OWN_SYMBOLS ? symbolId : ofKind);
  return isInteger(symbol) ? symbol : undefined;
}
