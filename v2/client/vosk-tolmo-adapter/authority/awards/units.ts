import { fail, requireValue } from '../../../../src/primitives';
import { AMOUNT_SCALE } from '../../../../src/numeric/money';
import { displayBalance, integer } from '../../../../src/vosk/bridge';

const COINS = /^([0-9]+)(?:\.([0-9]{1,4}))?$/;
const WHOLE = /^[0-9]+$/;

/** An amount that the page shows in coins, in exact units. A room with whole amounts knows no others. */
export function awardUnits(amountScale: number, coins: number, minimum: 0 | 1 = 0): number {
  if (amountScale !== AMOUNT_SCALE) integer(coins, minimum);
  const [, whole, decimals = ''] = COINS.exec(String(coins)) ?? fail('VOSK_WELFARE_PRECISION');
  const units = BigInt(whole!) * BigInt(AMOUNT_SCALE) + BigInt(decimals.padEnd(4, '0'));
  requireValue(units >= minimum && units <= Number.MAX_SAFE_INTEGER, 'VOSK_WELFARE_AMOUNT');
  return Number(units);
}

/** What a boss pays besides its capture. */
export function welfareCoins(amountScale: number, value: unknown): number {
  const form = amountScale === AMOUNT_SCALE ? COINS : WHOLE;
  requireValue(typeof value === 'string' && form.test(value), 'VOSK_WELFARE_INTEGER');
  const coins = displayBalance(value);
  awardUnits(amountScale, coins);
  return coins;
}
