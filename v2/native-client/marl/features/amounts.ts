import { coins } from '../../../src/numeric/money';

/** Coins with two digits after the point, or as many more as the amount has. */
export function plainAmount(units: unknown): string {
  const [whole, fraction = ''] = coins(units).split('.');
  return `${whole}.${fraction.padEnd(2, '0')}`;
}

const AMOUNT = /^[1-9]\d*$/;

export const isPaid = (units: unknown): units is string => typeof units === 'string' && AMOUNT.test(units);
