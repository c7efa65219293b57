import { isInteger, isRecord, requireValue } from '../../../src/primitives';
import type { CashbackClaim } from '../../keel/cashback';

/** What the player's cashback holds. Its three totals are digits in parts of a coin: `unitScale` of them, or whole coins. */
export interface CashbackPot {
  readonly policy: 'keel-units-claim-v3' | 'paid-turnover-claim-v2';
  readonly unitScale?: number;
  readonly pendingCoins: string;
  readonly totalAccruedCoins: string;
  readonly totalClaimedCoins: string;
  /** Ten-thousandths of a coin that go on adding up. */
  readonly remainderUnits: number;
  /** Rises with every claim. */
  readonly version: number;
  readonly history: readonly CashbackClaim[];
  /** Paid out before claims existed. */
  readonly legacyPaidCoins?: string;
}

const DIGITS = /^[0-9]+$/;

export const isDigits = (value: unknown): value is string => typeof value === 'string' && DIGITS.test(value);

export function validateCashbackPot(value: unknown): CashbackPot {
  requireValue(isRecord(value), 'CASHBACK_NOT_READY');
  const { policy, unitScale, rateBps, pendingCoins, totalAccruedCoins, totalClaimedCoins } = value;
  const isKnown = policy === 'paid-turnover-claim-v2' || (policy === 'keel-units-claim-v3' && unitScale === 10000);
  requireValue(
    isKnown &&
      rateBps === 100 &&
      [pendingCoins, totalAccruedCoins, totalClaimedCoins].every(isDigits) &&
      isInteger(value.version) &&
      isInteger(value.remainderUnits, 0, 9999) &&
      Array.isArray(value.history),
    'CASHBACK_NOT_READY',
  );
  return value as object as CashbackPot;
}
