import { AMOUNT_SCALE, moneyText } from '../../../v2/src/numeric/money';

/** Coins as the seats show them: 12,345.6 */
export const coinText = (coins: number): string => moneyText(Math.round(coins * AMOUNT_SCALE));

const LETTERS = [
  [1e9, 'G'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const;

/** For narrow places: 12.3456K */
export function shortText(coins: number): string {
  const [unit, letter] = LETTERS.find(([size]) => coins >= size) ?? [1, ''];
  return coinText(coins / unit) + letter;
}
