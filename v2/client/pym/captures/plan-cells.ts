import { isRecord, type Fields } from '../../../src/primitives';

/** What a plan of a pack's table is for: multiples from the one number to the other. */
const RANGE = /^\s*([0-9.]+)\s*-\s*([0-9.]+)\s*$/;

/** Reads the JSON list in a table's cell. "NULL", and whatever can't be read, plans nothing. */
export function planList(cell: unknown): Fields[] {
  if (typeof cell !== 'string' || cell === 'NULL') return [];
  try {
    const list: unknown = JSON.parse(cell);
    return Array.isArray(list) ? list.filter(isRecord) : [];
  } catch {
    return [];
  }
}

/** Plans without odds, and captures without a multiple, always fit. */
export function fitsOdds(odds: unknown, multiple: number | undefined): boolean {
  const [, low, high] = RANGE.exec(String(odds)) ?? [];
  return low === undefined || multiple === undefined || (multiple >= Number(low) && multiple <= Number(high));
}

/** Milliseconds; what is missing starts at once. */
export const elapsedTime = ({ elapsedTime: ms }: Fields): number => Math.max(0, Number(ms) || 0);
