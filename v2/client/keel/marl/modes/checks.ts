/*
 * Narrows unknown input for the rest of the mode code: a reader gives the value back in a checked
 * form, or the call fails with the code named beside it.
 */
import { fishNumber, readLabel, readUnits } from '../../../../src/mirror-marl/values';
import { fail, isInteger, requireValue } from '../../../../src/primitives';
import type { UnitText } from '../../../../src/records/authority';

const MAX_UINT = 2 ** 32 - 1;
const DECIMAL = /^(?:0|[1-9][0-9]*)$/;

export const readUint = (value: unknown, minimum = 0, maximum = MAX_UINT): number =>
  isInteger(value, minimum, maximum) ? value : fail('MARL5009_UINT');

/**
 * Accepts one spelling per number: '7' passes, while '07', '+7' and the number 7 fail. Ids read
 * this way can be compared as plain strings.
 */
export function readDecimal(value: unknown): UnitText {
  requireValue(typeof value === 'string' && DECIMAL.test(value), 'MARL5009_DECIMAL');
  return readUnits(value);
}

/** A player or bullet: a number in digits, but not 0. */
export function readNumberId(value: unknown): string {
  const id = readDecimal(value);
  requireValue(id !== '0', 'MARL5009_ZERO_ID');
  return id;
}

export const readFishNumber = (fishId: unknown) => fishNumber(fishId, 'MARL5009_FISH_ID');
export const readVersion = (value: unknown) => readLabel(value, 'MARL5009_VERSION');

/**
 * Compares sizes: [9, 9] makes a set of 1 against a length of 2 and fails; an empty list passes.
 */
export function requireAllDiffer(values: readonly unknown[]): void {
  requireValue(new Set(values).size === values.length, 'MARL5009_DUPLICATE');
}
