/*
 * Coin texts become numbers by way of whole units in BigInt, so nothing is rounded before the
 * range check; the two exports differ only in their error codes.
 */
import { AMOUNT_SCALE } from '../../numeric/money';
import { fail, requireValue } from '../../primitives';

const COIN_TEXT = /^([0-9]+)(?:\.([0-9]{1,4}))?$/;

/** The number that a coin text shows, when a page can count with it. */
function displayNumber(text: unknown, codes: { form: string; range: string }): number {
  const [, whole, decimals = ''] = (typeof text === 'string' && COIN_TEXT.exec(text)) || fail(codes.form);
  // '12.5' has the decimals '5', padded to '5000': 120000 + 5000 = 125000 units, shown as 12.5.
  const units = BigInt(whole!) * BigInt(AMOUNT_SCALE) + BigInt(decimals.padEnd(4, '0'));
  requireValue(units <= BigInt(Number.MAX_SAFE_INTEGER), codes.range);
  return Number(units) / AMOUNT_SCALE;
}

export const displayBalance = (text: unknown) =>
  displayNumber(text, { form: 'VOSK_INVALID_BALANCE', range: 'VOSK_UNSAFE_DISPLAY_BALANCE' });

export const pelkoDisplayBalance = (text: unknown) =>
  displayNumber(text, { form: 'PELKO_BALANCE', range: 'PELKO_BALANCE_RANGE' });
