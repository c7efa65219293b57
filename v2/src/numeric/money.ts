import { fail, requireValue } from '../primitives';
import type { UnitText } from '../records/authority';

/** Money units in one coin. */
export const AMOUNT_SCALE = 10000;
/** In a hundredth of a coin: the authority pays no less. */
export const HUNDREDTH = AMOUNT_SCALE / 100;

/** What of an amount the authority can pay now. */
export const wholeHundredths = (units: number): number => Math.floor(units / HUNDREDTH) * HUNDREDTH;

const DIGITS = /^[0-9]+$/;

export function isUnitText(value: unknown): value is UnitText {
  return typeof value === 'string' && DIGITS.test(value);
}

export function unitText(value: unknown): UnitText {
  return isUnitText(value) ? value : fail('KEEL_AMOUNT_INVALID');
}

/** "1234.5": without zeros at the end, and without rounding. The scale says how many units make one. */
export function decimalText(units: string | number | bigint, scale: number): string {
  const [amount, unit] = [BigInt(units), BigInt(scale)];
  const rest = String(unit + (amount % unit))
    .slice(1)
    .replace(/0+$/, '');
  return `${amount / unit}${rest && `.${rest}`}`;
}

/** An amount in coins, as records tell it. */
export const coins = (units: unknown): string => decimalText(unitText(units), AMOUNT_SCALE);

/** An amount as players read it: "1,234.5". */
export function moneyText(units: string | number | bigint, scale = AMOUNT_SCALE): string {
  const [whole = '', ...rest] = decimalText(units, scale).split('.');
  return [groupDigits(whole), ...rest].join('.');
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
