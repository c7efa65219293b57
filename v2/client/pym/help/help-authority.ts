/*
 * Checks a value of unknown shape and turns it into the frozen figures that the help shows. The
 * block's own fields are read first hand, lists go through readList() and their rows through
 * record(). One known field that doesn't fit makes the whole block fail with the same error code,
 * so half-read odds can't come out.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../../../src/primitives';

/** What the help tells of a room's odds: the authority's own numbers. */
export interface PymHelpAuthority {
  readonly sourceId: number;
  /**
   * In hundredths of a percent: 9650 is 96.5%. The reader takes 100 to 10,000, which is 1% to
   * 100%.
   */
  readonly targetRtpBps: number;
  readonly volatility?: 'low' | 'standard' | 'high';
  readonly notes?: readonly string[];
  readonly fish?: readonly PymHelpFish[];
}

export interface PymHelpFish {
  readonly symbolId: number;
  readonly multiple: number;
  readonly name?: string;
  readonly kind?: string;
  readonly prizes?: readonly { readonly multiple: number; readonly weight: number }[];
}

/**
 * Typed as unknown so that includes() accepts a value that isn't checked yet.
 */
const VOLATILITIES: readonly unknown[] = ['low', 'standard', 'high'];
const MAX_MULTIPLE = 100_000;

const check: (condition: unknown) => asserts condition = (condition) =>
  requireValue(condition, 'PYM_HELP_AUTHORITY_INVALID');

/** Reads a game record, or a block made of one. One that doesn't fit the pack must not be shown as its odds. */
export function readPymHelpAuthority(block: unknown, pack: number): PymHelpAuthority {
  check(isRecord(block));
  const { sourceId, targetRtpBps, volatility, notes, fish } = block;
  check(sourceId === pack && isInteger(targetRtpBps, 100, 10_000));
  check(volatility === undefined || VOLATILITIES.includes(volatility));
  // Builds a new object from the known fields. Others are dropped, and optional ones that weren't
  // given stay absent.
  return Object.freeze({
    sourceId: pack,
    targetRtpBps,
    ...(volatility !== undefined && { volatility: volatility as PymHelpAuthority['volatility'] }),
    ...(notes !== undefined && { notes: readList(notes, 64, (note) => readText(note, 1200)) }),
    ...(fish !== undefined && { fish: readList(fish, 512, record(readFish)) }),
  });
}

function readList<Row>(list: unknown, longest: number, read: (row: unknown) => Row): readonly Row[] {
  // The length is checked before any row is read, which bounds the work.
  check(Array.isArray(list) && list.length <= longest);
  return Object.freeze(list.map(read));
}

const record =
  <Row extends object>(read: (row: Fields) => Row) =>
  (row: unknown): Row => {
    check(isRecord(row));
    return Object.freeze(read(row));
  };

function readFish({ symbolId, multiple, name, kind, prizes }: Fields): PymHelpFish {
  check(isInteger(symbolId));
  return {
    symbolId,
    multiple: readMultiple(multiple),
    ...(name !== undefined && { name: readText(name, 256) }),
    ...(kind !== undefined && { kind: readText(kind, 64) }),
    ...(prizes !== undefined && { prizes: readList(prizes, 1024, record(readPrize)) }),
  };
}

function readPrize({ multiple, weight }: Fields) {
  check(isInteger(weight, 1));
  return { multiple: readMultiple(multiple), weight };
}

function readMultiple(value: unknown): number {
  // NaN fails the first comparison and Infinity the second.
  check(typeof value === 'number' && value > 0 && value <= MAX_MULTIPLE);
  return value;
}

function readText(value: unknown, longest: number): string {
  check(typeof value === 'string' && value.length <= longest);
  return value;
}
