const GROUPED = new Intl.NumberFormat('en-US', { maximumFractionDigits: 4 });

/** Coins as the seats show them: 12,345.6 */
export const coinText = (coins: number): string => GROUPED.format(coins);

const LETTERS = [
  [1e9, 'G'],
  [1e6, 'M'],
  [1e3, 'K'],
] as const;

/** For narrow places: 12.3456K */
export function shortText(coins: number): string {
  const [unit, letter] = LETTERS.find(([size]) => coins >= size) ?? [1, ''];
  return GROUPED.format(coins / unit) + letter;
}
