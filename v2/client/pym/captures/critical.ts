import type { PymCapture } from '../../../src/records/pym';

/** The multiples of criticals, in the order in which the packs' tables list their art and sounds. */
export const CRITICAL_MULTIPLES: readonly number[] = [3, 7, 10];

export interface CriticalRank {
  readonly multiple: number;
  readonly index: number;
}

/** Nothing for a capture without a critical that the packs know. */
export function criticalRank({ payout }: Pick<PymCapture, 'payout'>): CriticalRank | undefined {
  const multiple = payout.critical?.multiple ?? 0;
  const index = CRITICAL_MULTIPLES.indexOf(multiple);
  return index < 0 ? undefined : { multiple, index };
}
