import { fail, requireValue } from '../../primitives';
import { allocate } from '../../projection/allocate';
import { coins, coinUnits, costUnits, rateUnits } from './envelope-units';

export interface WdEnvelopeInput {
  /** What the three opened and the two closed envelopes hold, as multiples of the shot's cost. */
  readonly openRates: readonly number[];
  readonly unopenedRates: readonly number[];
  readonly costCoins: number;
  readonly totalCoins: number;
}

/** What the envelopes show. Units are ten-thousandths of a coin, as text. */
export interface WdEnvelopeDisplay {
  /** Decimals shown. */
  readonly precision: 2 | 3 | 4;
  readonly totalUnits: string;
  /** The opened amounts before rounding. */
  readonly nativeOpenUnits: readonly string[];
  /** They add up to the total. */
  readonly openUnits: readonly string[];
  readonly unopenedUnits: readonly string[];
  /** In coins. */
  readonly open: readonly number[];
  readonly unopened: readonly number[];
}

/** Few decimals are easy to read: the first that do are taken. `quantum` is the last decimal's worth in units. */
const PRECISIONS = [
  { precision: 2, quantum: 100n },
  { precision: 3, quantum: 10n },
  { precision: 4, quantum: 1n },
] as const;

/**
 * Plans the amounts on the five envelopes. The opened ones add up to the award to the last unit, and none that holds
 * something shows 0. With `keepsApart`, three different amounts stay different.
 */
export function planWdEnvelopeDisplay(input: WdEnvelopeInput, { keepsApart = false } = {}): WdEnvelopeDisplay {
  const { openRates, unopenedRates, costCoins, totalCoins } = input;
  requireValue(hasLength(openRates, 3) && hasLength(unopenedRates, 2), 'VOSK_WD_ENVELOPE_PARTS');
  const cost = costUnits(costCoins);
  const total = coinUnits(totalCoins);
  requireValue(cost > 0n, 'VOSK_WD_ENVELOPE_COST');
  const native = openRates.map((rate) => rateUnits(rate, cost));
  const closed = unopenedRates.map((rate) => rateUnits(rate, cost));
  requireValue(sum(native) === total, 'VOSK_WD_ENVELOPE_TOTAL');

  for (const { precision, quantum } of PRECISIONS) {
    if (total % quantum !== 0n) continue;
    const open = share(native, quantum);
    const unopened = closed.map((units) => ((units + quantum / 2n) / quantum) * quantum);
    if (hidesAny(native, open) || hidesAny(closed, unopened)) continue;
    if (keepsApart && areDifferent(native) && !areDifferent(open)) continue;
    return {
      precision,
      totalUnits: String(total),
      nativeOpenUnits: native.map(String),
      openUnits: open.map(String),
      unopenedUnits: unopened.map(String),
      open: open.map(coins),
      unopened: unopened.map(coins),
    };
  }
  return fail('VOSK_WD_ENVELOPE_PRECISION');
}

/** The award of a capture that is told as a multiple of its cost. */
export const wdEnvelopeRateCoins = (rate: number, costCoins: number): number =>
  coins(rateUnits(rate, costUnits(costCoins)));

/** Rounds amounts to whole quanta, of which their sum is a multiple, without changing that sum. */
function share(amounts: readonly bigint[], quantum: bigint): readonly bigint[] {
  const total = sum(amounts);
  if (total === 0n) return amounts;
  return allocate(Number(total / quantum), amounts.map(Number)).map((quanta) => BigInt(quanta) * quantum);
}

const hasLength = (list: unknown, length: number) => Array.isArray(list) && list.length === length;
const sum = (values: readonly bigint[]) => values.reduce((total, value) => total + value, 0n);
const areDifferent = (values: readonly bigint[]) => new Set(values).size === values.length;
const hidesAny = (values: readonly bigint[], shown: readonly bigint[]) =>
  values.some((value, index) => value > 0n && shown[index] === 0n);
