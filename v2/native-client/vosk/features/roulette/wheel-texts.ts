import { AMOUNT_SCALE, coins } from '../../../../src/numeric/money';
import { formatVoskAbbreviatedAmount, groupVoskAmount } from '../../art';

/** How the wheel of a game writes amounts. */
export interface WheelAmounts {
  write(amount: string): string;
  /** Decimals while the score is counted up. */
  readonly decimals: 0 | 1;
}

export const WHOLE_AMOUNTS: WheelAmounts = { write: groupVoskAmount, decimals: 0 };
/** For a wheel with little room. */
export const SHORT_AMOUNTS: WheelAmounts = { write: formatVoskAbbreviatedAmount, decimals: 1 };

/** What a place of the outer ring is worth, in coins. */
export const placeAmount = (multiplier: number, cost: number): string =>
  coins(String(Math.round(multiplier * cost * AMOUNT_SCALE)));

/** The part of the total that has been counted, in round numbers; the whole of it to the last digit. */
export function countedScore(total: string, share: number, decimals: number): string {
  if (share >= 1) return total;
  return String(Number((Number(total) * share).toFixed(decimals)));
}
