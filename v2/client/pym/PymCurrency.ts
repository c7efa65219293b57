import { requireValue } from '../../src/primitives';

/**
 * The second family's amounts come in two units that the compiler keeps apart; a plain number may become either. This one
 * is the authority's, always whole.
 */
export type MoneyUnits = number & { readonly unit?: 'money' };
/** What players read: money units divided by the room's credit scale. */
export type Credits = number & { readonly unit?: 'credit' };

/** Money units in one shown credit: a room's gold units per coin. */
export type CreditScale = 1 | 1000 | 10000;

let creditScale: CreditScale = 1;

const isScale = (scale: number): scale is CreditScale => scale === 1 || scale === 1000 || scale === 10000;

/** The web client shows one room at a time, so all its money has one scale. */
export function setPymCreditScale(scale: number): void {
  requireValue(isScale(scale), 'PYM_CREDIT_SCALE_INVALID');
  creditScale = scale;
}

export const getPymCreditScale = (): CreditScale => creditScale;

/** Money units as players read them: "12.345". */
export function formatPymCredits(units: MoneyUnits, scale: number = creditScale): string {
  requireValue(Number.isFinite(units) && isScale(scale), 'PYM_CREDIT_DISPLAY_INVALID');
  const text = (units / scale).toFixed(scale === 10000 ? 4 : 3).replace(/\.?0+$/, '');
  return text === '-0' ? '0' : text;
}
