/*
 * Builds the tables of payouts, presentation types and speeds for one game from its catalog entry
 * and settings, and refuses incomplete or malformed ones. SYMBOLS drives the work: it says at
 * which symbol a game's payouts start, how many there are and how many speeds are needed. Payouts
 * are indexed from that first symbol, whereas types are indexed by symbol number minus 1.
 */
import { fail, requireValue, type Fields } from '../primitives';
import type { CatalogGame } from '../records/hall';
import { carriersOf, VOSK_CARRIERS } from './carriers';
import { isFiniteNumber } from './numbers';
import { isVoskSource, type VoskSourceId } from './products';

/** The fish tables that the hosted games start with. */
export interface VoskFishSettings {
  /** What each kind of fish pays, from the first symbol on. */
  selection: number[];
  /** How a kind is presented, by the slot before its symbol number: 0 plainly, 5 as money fish, 6 as growing fish. */
  types: number[];
  speeds: number[];
}

interface SymbolRange {
  readonly first: number;
  readonly count: number;
  /** Speeds that the game reads. */
  readonly speeds: number;
}

/**
 * Slot 0 stands for symbol 1 in three games and for symbol 0 in 38003. For 38002 the 17 payouts
 * are fewer than the 22 speeds.
 */
const SYMBOLS: Readonly<Record<VoskSourceId, SymbolRange>> = {
  14003: { first: 1, count: 31, speeds: 31 },
  38001: { first: 1, count: 31, speeds: 31 },
  38002: { first: 1, count: 17, speeds: 22 },
  38003: { first: 0, count: 24, speeds: 24 },
};

const SLOTS = 32;
const GROWING = 6;
const MONEY = 5;

/** The growing fish of the two games that have one. */
export const [GROWTH_SYMBOL] = VOSK_CARRIERS[38001].GrowUp;
export const hasGrowth = (sourceId: VoskSourceId) => sourceId === 14003 || sourceId === 38001;

/** What the 38002 game takes for its fish: a multiple, or the least and the most of one. */
export function validateWdSelection(selection: unknown): void {
  const { count } = SYMBOLS[38002];
  // A longer list is accepted, but just its first 17 entries are checked.
  requireValue(Array.isArray(selection) && selection.length >= count, 'VOSK_WD_SELECTION_REQUIRED');
  requireValue(selection.slice(0, count).every(isMultiple), 'VOSK_WD_SELECTION_VALUE');
}

function isMultiple(value: unknown): boolean {
  if (!Array.isArray(value)) return isPositive(value);
  const [least, most] = value as unknown[];
  // [2, 5] and [3, 3] pass; [5, 2] and [0, 5] don't.
  return value.length === 2 && isPositive(least) && isPositive(most) && least <= most;
}

/**
 * Number.MIN_VALUE is the smallest double above 0, so 0 and negative numbers fail, as do NaN and
 * the infinities.
 */
const isPositive = (value: unknown): value is number => isFiniteNumber(value, Number.MIN_VALUE);

export function keelVoskFishSettings(sourceId: number, game: CatalogGame, settings: Fields): VoskFishSettings {
  requireValue(isVoskSource(sourceId) && Array.isArray(game.fish), 'KEEL_VOSK_FISH_CATALOG');
  const { speeds: readSpeeds } = SYMBOLS[sourceId];
  const selection = selectionOf(sourceId, game);
  if (sourceId === 38002) validateWdSelection(selection);
  const types = typesOf(sourceId, game);
  // The settings' own speeds count for 38003 alone and are copied. A missing list becomes an empty
  // one, which the length check below refuses.
  const speeds = sourceId === 38003 ? [...listOf(settings.sourceSpeeds)] : Array<number>(SLOTS).fill(1);
  const areSpeeds = speeds.length >= readSpeeds && speeds.every((speed) => isPositive(speed) && speed <= 10);
  requireValue(areSpeeds, 'KEEL_VOSK_SOURCE_SPEEDS');
  return { selection, types, speeds: speeds as number[] };
}

const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

function selectionOf(sourceId: VoskSourceId, game: CatalogGame): number[] {
  const { first, count } = SYMBOLS[sourceId];
  const multiples = new Map(game.fish.map(({ symbolId, multiple }) => [symbolId, multiple]));
  // A map keeps one entry per key, so a symbol listed twice makes it smaller than the list of
  // fish.
  const areDistinct = multiples.size === game.fish.length && [...multiples.keys()].every(Number.isSafeInteger);
  requireValue(areDistinct, 'KEEL_VOSK_FISH_CATALOG');
  return Array.from({ length: count }, (_, slot) => {
    // Catalog symbols outside the range are passed over, while a gap within it is refused. For
    // 38002, slot 16 reads symbol 17.
    const multiple = multiples.get(first + slot);
    return isPositive(multiple) ? multiple : fail('KEEL_VOSK_SELECTION_UNBOUND');
  });
}

function typesOf(sourceId: VoskSourceId, { voskRules }: CatalogGame): number[] {
  const types = Array<number>(SLOTS).fill(0);
  if (!hasGrowth(sourceId)) return types;
  // Subtracting 1 is right because both games that get this far start at symbol 1.
  types[GROWTH_SYMBOL - 1] = GROWING;
  const money = ((voskRules ?? {}) as Fields).moneyFishEnabledSymbols ?? [];
  const areSymbols =
    Array.isArray(money) &&
    new Set(money).size === money.length &&
    money.every((id) => carriersOf(sourceId, 'Money').includes(id as number));
  requireValue(areSymbols, 'KEEL_VOSK_MONEY_SYMBOLS');
  for (const symbolId of money as number[]) types[symbolId - 1] = MONEY;
  return types;
}
