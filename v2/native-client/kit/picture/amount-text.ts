import { groupDigits } from '../../../src/numeric/money';

/** "1234567.50" as "1,234,567.50". */
export function groupAmount(amount: string): string {
  const [whole = '', ...fraction] = amount.split('.');
  return [groupDigits(whole), ...fraction].join('.');
}

const LETTERS = [
  [9, 'G'],
  [6, 'M'],
  [3, 'K'],
] as const;

/** "1500" as "1.5K". No digit gets lost; amounts below a thousand stay as they are. */
export function shortAmount(amount: string): string {
  const [whole = '', fraction = ''] = amount.split('.');
  for (const [digits, letter] of LETTERS) {
    if (whole.length <= digits) continue;
    const decimals = (whole.slice(-digits) + fraction).replace(/0+$/, '');
    return groupDigits(whole.slice(0, -digits)) + (decimals && `.${decimals}`) + letter;
  }
  return amount;
}
