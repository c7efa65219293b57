import { fail, requireValue } from '../primitives';
import type { UnitText } from '../records/authority';

/** Money units in one coin. */
export const AMOUNT_SCALE = 10000;

const SCALE = BigInt(AMOUNT_SCALE);
const DIGITS = /^[0-9]+$/;

export function isUnitText(value: unknown): value is UnitText {
  return typeof value === 'string' && DIGITS.test(value);
}

export function unitText(value: unknown): UnitText {
  return isUnitText(value) ? value : fail('KEEL_AMOUNT_INVALID');
}

/** The coin text that players read: every unit shown, no rounding. */
export function coins(units: unknown): string {
  const amount = BigInt(unitText(units));
  const rest = String(amount % SCALE)
    .padStart(4, '0')
    .replace(/0+$/, '');
  return rest ? `${amount / SCALE}.${rest}` : String(amount / SCALE);
}

/** The same amount as a number of units, for presentations that compute with it. */
export function sourceCredits(units: unknown): number {
  const credits = isUnitText(units) ? Number(units) : Number.NaN;
  return Number.isSafeInteger(credits) ? credits : fail('KEEL_PRESENTATION_AMOUNT_RANGE');
}

/** A presentation's number of units as the text that a request carries. */
export function creditUnits(credits: unknown): UnitText {
  requireValue(typeof credits === 'number' && Number.isFinite(credits) && credits >= 0, 'KEEL_WAGER_INVALID');
  requireValue(Number.isSafeInteger(credits), 'KEEL_WAGER_PRECISION');
  return String(credits);
}

/** "1234567" as "1,234,567". */
export const groupDigits = (digits: string): string => digits.replace(/\B(?=(?:\d{3})+$)/g, ',');
