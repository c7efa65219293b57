import { fail, requireValue } from '../../primitives';
import { AMOUNT_SCALE, coins as coinText } from '../../numeric/money';
import { isFiniteNumber } from '../numbers';

/*
 * A red envelope's amounts are counted in whole units of a ten-thousandth coin. What the game page is told are numbers of
 * coins and multiples of a cost, which mustn't lose a unit on the way.
 */

const MOST = BigInt(Number.MAX_SAFE_INTEGER);
const COIN_NUMBER = /^([0-9]+)(?:\.([0-9]{1,4}))?$/;
/** What a product of two doubles may be off by, as a share of it. */
const ROUNDING = 8 * Number.EPSILON;

function inRange(units: bigint): bigint {
  requireValue(units >= 0n && units <= MOST, 'VOSK_WD_ENVELOPE_AMOUNT');
  return units;
}

export function coinUnits(value: unknown): bigint {
  requireValue(isFiniteNumber(value), 'VOSK_WD_ENVELOPE_AMOUNT');
  const [, whole, decimals = ''] = COIN_NUMBER.exec(String(value)) ?? fail('VOSK_WD_ENVELOPE_PRECISION');
  return inRange(BigInt(whole!) * BigInt(AMOUNT_SCALE) + BigInt(decimals.padEnd(4, '0')));
}

export function costUnits(value: unknown): bigint {
  requireValue(isFiniteNumber(value) && value > 0, 'VOSK_WD_ENVELOPE_COST');
  const scaled = value * AMOUNT_SCALE;
  return wholeUnits(scaled, ROUNDING * Math.max(1, scaled), 'VOSK_WD_ENVELOPE_PRECISION');
}

export function rateUnits(rate: unknown, cost: bigint): bigint {
  requireValue(isFiniteNumber(rate, 0), 'VOSK_WD_ENVELOPE_RATE');
  const raw = rate * Number(cost);
  return wholeUnits(raw, Math.max(0.0000001, ROUNDING * raw), 'VOSK_WD_ENVELOPE_RATE_PRECISION');
}

function wholeUnits(value: number, tolerance: number, code: string): bigint {
  const rounded = Math.round(value);
  requireValue(Number.isSafeInteger(rounded) && Math.abs(rounded - value) <= tolerance, code);
  return inRange(BigInt(rounded));
}

/** The number of coins. */
export const coins = (units: bigint): number => Number(coinText(String(units)));
