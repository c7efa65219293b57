import { AMOUNT_SCALE, coins } from '../../../../src/numeric/money';
import { isFiniteNumber } from '../../../../src/vosk/numbers';
import type { VoskFeaturePresentation } from '../../../../src/vosk/records';
import { groupVoskAmount } from '../../art';
import { isWin } from '../awards/coin-plan';

export const PURSES = 5;

/** Coin text as money units; 0 for what is no amount. */
export function unitsOf(amount: string): bigint {
  if (!isWin(amount)) return 0n;
  const [whole, decimals = ''] = amount.split('.');
  return BigInt(whole!) * BigInt(AMOUNT_SCALE) + BigInt(decimals.padEnd(4, '0'));
}

/** An amount as players read it. */
const amountText = (units: bigint): string => groupVoskAmount(coins(String(units)));

/** What is written on each purse after one was chosen: what was won, and what the others would have held. */
export function purseValues(
  total: bigint,
  { m: held = [], multiple }: Partial<VoskFeaturePresentation>,
  chosen: number,
): readonly (string | undefined)[] {
  const isTold = held.length === PURSES && isFiniteNumber(multiple, Number.MIN_VALUE);
  const isPlain = isTold && held.filter((each) => each === multiple).length === 1;
  const losing = isPlain ? held.filter((each) => isFiniteNumber(each, 0) && each < multiple) : [];
  return Array.from({ length: PURSES }, (_, purse) => {
    if (purse === chosen) return amountText(total);
    const ratio = losing.shift();
    if (ratio === undefined || total > BigInt(Number.MAX_SAFE_INTEGER)) return undefined;
    return amountText(BigInt(Math.round((Number(total) * ratio) / multiple!)));
  });
}

const STEPS = 20;
const STEP_MS = 30;

/** Which step of its count the total shows, so many ms after the count began. */
export const countStep = (ms: number): number => Math.min(STEPS, Math.max(0, Math.floor(ms / STEP_MS)));

export const countedTotal = (total: bigint, step: number): string => amountText((total * BigInt(step)) / BigInt(STEPS));
