/*
 * Compiles published rules for special shots, finds the row that governs a split, and words the
 * rules as messages for the game. Compiling rebuilds the rules field by field, so unknown keys are
 * dropped and the result can be compiled again. The lookups rely on what it has proved: a list has
 * at most one row for a room type, and the enchant multiples rise strictly. Use compiled rules
 * with the other functions, as they don't repeat these checks.
 */
import { MARL_CONTRACT } from '../../../../src/mirror-marl/contracts';
import type { MirrorMarlMessage } from '../../../../src/mirror-marl/records';
import { CHARGED_SPLIT, FREE_SPLIT, type SplitType } from '../../../../src/mirror-marl/specials';
import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import { message } from '../../../../src/mirror-marl/messages';
import { readUint, readVersion, requireAllDiffer } from './checks';

/** How shots may be split in one room type. */
export interface SplitRow {
  /** 1 to 3, from the smallest bets up. */
  readonly roomType: number;
  /**
   * A disabled row is still checked in full and still told to the game, with status 0.
   */
  readonly enabled: boolean;
  readonly multiple: number;
  /** The most fish that may be struck beside the main one. */
  readonly fishCount: number;
  /**
   * The target check applies this to the related fish, not to the main one.
   */
  readonly excludedSymbols: readonly number[];
}

/** The rules of special shots, as the catalogue publishes them and as the game is told. */
export interface Marl5009SpecialRules {
  readonly contract: string;
  readonly ruleVersion: string;
  readonly provenance: 'derived' | 'source-snapshot';
  readonly enchant: {
    readonly enabled: boolean;
    readonly normal: number;
    readonly advanced: number;
    readonly superlative: number;
  };
  readonly split: { readonly charge: readonly SplitRow[]; readonly free: readonly SplitRow[] };
}

const ROOM_TYPES = 3;
const MAX_SYMBOLS = 512;

/** Reads the published rules and keeps only the fields that they have. */
export function compileMarl5009SpecialRules(value: unknown): Marl5009SpecialRules {
  const code = 'MARL5009_RULES';
  requireValue(isRecord(value) && value.contract === MARL_CONTRACT, code);
  const { provenance, enchant, split } = value;
  requireValue(provenance === 'derived' || provenance === 'source-snapshot', code);
  requireValue(isRecord(enchant) && typeof enchant.enabled === 'boolean', code);
  const normal = readUint(enchant.normal, 1);
  const advanced = readUint(enchant.advanced, 1);
  const superlative = readUint(enchant.superlative, 1);
  // The strict order also keeps the three distinct, so a multiple stands for one level: 1, 3, 5
  // passes and 1, 1, 5 fails.
  requireValue(normal < advanced && advanced < superlative, 'MARL5009_ENCHANT_ORDER');
  requireValue(isRecord(split), code);
  return {
    contract: MARL_CONTRACT,
    ruleVersion: readVersion(value.ruleVersion),
    provenance,
    enchant: { enabled: enchant.enabled, normal, advanced, superlative },
    split: { charge: readRows(split.charge), free: readRows(split.free) },
  };
}

function readRows(rows: unknown): SplitRow[] {
  const code = 'MARL5009_CONFIG_ROWS';
  requireValue(Array.isArray(rows) && rows.length <= ROOM_TYPES, code);
  // A row that isn't an object is read as {} and fails on its missing roomType, so it reports
  // MARL5009_UINT and not the code named here.
  const read = rows.map((row: unknown) => readRow(isRecord(row) ? row : {}));
  // Rows may leave a room type out, and an empty list means that the split is offered nowhere. A
  // second row for a room type is refused because splitRow would find just the first.
  requireValue(new Set(read.map(({ roomType }) => roomType)).size === read.length, code);
  return read;
}

function readRow({ roomType, enabled, multiple, fishCount, excludedSymbols: symbols }: Fields): SplitRow {
  const type = readUint(roomType, 1, ROOM_TYPES);
  requireValue(typeof enabled === 'boolean', 'MARL5009_CONFIG_ROWS');
  requireValue(Array.isArray(symbols) && symbols.length <= MAX_SYMBOLS, 'MARL5009_CONFIG_LIMIT');
  const excludedSymbols = symbols.map((symbol: unknown) => readUint(symbol, 1));
  requireAllDiffer(excludedSymbols);
  // A fishCount of 0 is valid and doesn't forbid related fish: the target check uses the larger of
  // it and 2.
  return {
    roomType: type,
    enabled,
    multiple: readUint(multiple, 1),
    fishCount: readUint(fishCount, 0, MAX_SYMBOLS),
    excludedSymbols,
  };
}

/**
 * 0 means no split and is a valid answer, so callers have to deal with it before they ask
 * splitRow, whose type excludes it.
 */
export function readSplitType(value: unknown): SplitType {
  requireValue(value === 0 || value === CHARGED_SPLIT || value === FREE_SPLIT, 'MARL5009_SPLIT_TYPE');
  return value;
}

/** The rule of a split in a room type; a split that isn't offered there is refused. */
export function splitRow({ split }: Marl5009SpecialRules, type: Exclude<SplitType, 0>, roomType: unknown): SplitRow {
  const rows = type === CHARGED_SPLIT ? split.charge : split.free;
  // A roomType that isn't an integer matches no row and ends in the same refusal as a missing one.
  const row = rows.find((candidate) => isInteger(roomType) && candidate.roomType === roomType);
  // A missing row and a disabled one fail alike; after this line the row is known to exist.
  requireValue(row?.enabled, 'MARL5009_MODE_DISABLED');
  return row;
}

/** 1/9 and 1/11 tell the game what it may offer. */
export function marl5009SpecialConfigMessages({ enchant, split }: Marl5009SpecialRules): MirrorMarlMessage[] {
  const { normal, advanced, superlative } = enchant;
  // The symbols are copied, so a message doesn't share its array with the rules.
  const rows = (list: readonly SplitRow[]) =>
    list.map(({ roomType, enabled, multiple, excludedSymbols, fishCount }) => ({
      room_type: roomType,
      status: enabled ? 1 : 0,
      multi: multiple,
      not_fish: [...excludedSymbols],
      fish_count: fishCount,
    }));
  return [
    message('enchantRules', { normal, advanced, superlative }),
    message('splitRules', { free: rows(split.free), charge: rows(split.charge) }),
  ];
}
