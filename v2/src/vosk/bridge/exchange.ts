import { fail, isInteger, isRecord, requireValue } from '../../primitives';

/** Coins that a player has put aside, and fifths of a coin. */
export interface WdBank {
  wholeCoins: string;
  remainderUnits: number;
  version: number;
}

/** What a player changes at, has put aside, and plays with. */
export interface WdExchangeView {
  schema: 1;
  ratio: string;
  bank: WdBank;
  credit: string;
}

/** What one coin is worth in points. */
const RATIOS: ReadonlyMap<unknown, number> = new Map([
  ['1:5', 5],
  ['1:1', 1],
  ['2:1', 0.5],
  ['4:1', 0.25],
]);
const POINTS = /^(?:0|[1-9][0-9]{0,15})$/;

/** A whole number of points as text. */
export function wdPoints(value: unknown, positive = false): string {
  const isPoints = typeof value === 'string' && POINTS.test(value) && Number.isSafeInteger(Number(value));
  requireValue(isPoints && (!positive || value !== '0'), 'WD_EXCHANGE_POINTS');
  return value;
}

export function validateWdBank(value: unknown): WdBank {
  requireValue(isRecord(value), 'WD_BANK_VIEW');
  const { remainderUnits, version } = value;
  const wholeCoins = wdPoints(value.wholeCoins);
  requireValue(isInteger(remainderUnits, 0, 4), 'WD_BANK_REMAINDER');
  requireValue(isInteger(version), 'WD_BANK_VERSION');
  return { wholeCoins, remainderUnits, version };
}

export function wdBankText(bank: unknown): string {
  const { wholeCoins, remainderUnits } = validateWdBank(bank);
  return remainderUnits === 0 ? wholeCoins : `${wholeCoins}.${2 * remainderUnits}`;
}

export function validateWdExchangeView(view: unknown): WdExchangeView {
  requireValue(isRecord(view) && view.schema === 1 && RATIOS.has(view.ratio), 'WD_EXCHANGE_VIEW');
  const bank = validateWdBank(view.bank);
  return { schema: 1, ratio: view.ratio as string, bank, credit: wdPoints(view.credit) };
}

export const wdRatioNumber = (ratio: unknown): number => RATIOS.get(ratio) ?? fail('WD_EXCHANGE_RATIO');
