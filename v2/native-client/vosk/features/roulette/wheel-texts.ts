import { AMOUNT_SCALE, coins } from '../../../../src/numeric/money';
import { formatVoskAbbreviatedAmount, groupVoskAmount } from '../../art';

/** How the wheel of a game writes amounts: game 14003 has little room. */
export const amountWriter = (sourceId: number): ((amount: string) => string) =>
  sourceId === 14003 ? formatVoskAbbreviatedAmount : groupVoskAmount;

/** What a place of the outer ring is worth, in coins. */
export const placeAmount = (multiplier: number, cost: number): string =>
  coins(String(Math.round(multiplier * cost * AMOUNT_SCALE)));

/** The part of the total that has been counted, in round numbers; the whole of it to the last digit. */
export function countedScore(total: string, share: number, sourceId: number): string {
  if (share >= 1) return total;
  const counted = Number(total) * share;
  return String(sourceId === 14003 ? Math.round(counted * 10) / 10 : Math.round(counted));
}
