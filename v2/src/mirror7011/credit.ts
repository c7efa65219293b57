import { moneyText } from '../numeric/money';
import { isInteger } from '../primitives';

const UNITS = /^(?:0|[1-9][0-9]*)$/;

/** Credits as players read them. A coin is 1000 credits, or 10000 in the rooms of the authority. */
export function mirror7011FormatCredit(value: unknown, amountScale: number): string {
  const units = typeof value === 'string' && UNITS.test(value) ? Number(value) : value;
  return isInteger(units) ? moneyText(units, amountScale) : '—';
}
