/*
 * Narrows loose message fields to typed values. The checks for ids and numbers come from
 * `PELKO_CHECKS`, and the readers of seats, levels and points build on them, so a bad value throws
 * where it is read.
 */
import { isRecord, type Fields } from '../../../src/primitives';
import type { Point } from '../../../src/records/geometry';
import { PELKO_CHECKS } from '../../../src/vosk/bridge/checks';
import type { FishId } from '../hosted/fish';

/*
 * Readers of single values. They hand on what they have checked.
 */

/** No point of the game lies further out. */
const FAR = 20_000;

export function identity(value: unknown): FishId {
  PELKO_CHECKS.id(value);
  return value as FishId;
}

export function integer(value: unknown, minimum?: number, maximum?: number): number {
  PELKO_CHECKS.integer(value, minimum, maximum);
  return value as number;
}

export function number(value: unknown, minimum?: number, maximum?: number): number {
  PELKO_CHECKS.number(value, minimum, maximum);
  return value as number;
}

export const seatOf = ({ seat }: Fields): number => integer(seat, 0, 3);
export const levelOf = ({ weaponLevel }: Fields): number => integer(weaponLevel, 0, 4);

/**
 * The limit holds for each coordinate in both directions, not for the distance.
 */
export function point(value: unknown, most = FAR): Point {
  const { x, y } = fieldsOf(value);
  return { x: number(x, -most, most), y: number(y, -most, most) };
}

/**
 * Null, or whatever else isn't a record, reads as one without fields, so callers can destructure
 * the result at once.
 */
export const fieldsOf = (value: unknown): Fields => (isRecord(value) ? value : {});
