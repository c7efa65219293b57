import type { UnitText } from '../records/authority';

const DIGITS = /^(?:0|[1-9][0-9]{0,15})$/;

/** Money units that the game can count with: decimal text without leading zeros, exact as a number. */
export const isUnits = (value: unknown): value is UnitText =>
  typeof value === 'string' && DIGITS.test(value) && Number.isSafeInteger(Number(value));
