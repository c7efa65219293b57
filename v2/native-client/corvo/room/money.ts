import { AMOUNT_SCALE } from '../../../src/numeric/money';
import { groupAmount } from '../../kit/picture/amount-text';

/** An amount as the game's controls write it: always with four decimals. Nothing for what is no amount. */
export function corvoMoney(units: number): string {
  if (!Number.isSafeInteger(units) || units < 0) return '';
  const rest = String(units % AMOUNT_SCALE).padStart(4, '0');
  return groupAmount(`${Math.floor(units / AMOUNT_SCALE)}.${rest}`);
}
