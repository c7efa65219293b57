import { isInteger, type Fields } from '../../../../src/primitives';
import type { ServerMs } from '../../../../src/records/authority';

/** A time in which a player's catches pay more. */
export interface Addition {
  readonly value: number;
  readonly start: ServerMs;
  readonly end: ServerMs;
}

const LONGEST_MS = 30_000;

/** Nothing where a row tells of none. */
export function readAddition(row: Fields): Addition | undefined {
  const value = Number(row.addition);
  const start = Number(row.addition_start_time) * 1000;
  const end = Number(row.addition_end_time) * 1000;
  const isSound = (value === 10 || value === 15) && isInteger(start) && isInteger(end, start + 1, start + LONGEST_MS);
  return isSound ? { value, start, end } : undefined;
}
