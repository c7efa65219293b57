/*
 * Builds the player's cashback summary from two replies of the authority. The totals come from the
 * first, which is checked as a whole before anything is built. The history comes from the ledger,
 * whose rows are narrowed to records, filtered by kind and then converted one at a time.
 */
import { coins, isUnitText, unitText } from '../../src/numeric/money';
import { isRecord, requireValue, type Fields } from '../../src/primitives';
import type { UnitText } from '../../src/records/authority';

/** The player's cashback. Its amounts are units, not coins: readers divide by `unitScale`. */
export interface CashbackSummary {
  policy: 'keel-units-claim-v3';
  unitScale: 10000;
  /** Basis points: one percent. */
  rateBps: 100;
  pendingCoins: UnitText;
  totalAccruedCoins: UnitText;
  totalClaimedCoins: UnitText;
  remainderUnits: 0;
  version: number;
  history: CashbackClaim[];
}

/**
 * Two scales meet here: `coins` is in units, the balances in coins. With 10000 units to a coin, a
 * claim of "25000" moves the balance by 2.5.
 */
export interface CashbackClaim {
  operationId: string;
  coins: UnitText;
  /** Coin text. */
  beforeBalance: string;
  afterBalance: string;
  at: number;
}

export interface CashbackClaimRequest {
  operationId: string;
  expectedVersion: number;
}

export interface CashbackClaimReceipt {
  operationId: string;
  claimedCoins: UnitText;
  /** Coin text. */
  balance: string;
  version: number;
  cashback: CashbackSummary;
  /** The operation had been claimed before. */
  replayed: boolean;
}

/** What the summary takes of a ledger row. Its amounts are read by their own checks. */
interface LedgerRow {
  kind: string;
  operationId: string;
  deltaUnits: unknown;
  beforeUnits: unknown;
  afterUnits: unknown;
  createdAtMs: number;
}

export function cashbackSummary(reply: Fields, ledger: Fields): CashbackSummary {
  const { unitScale, rateBps, pendingUnits, totalUnits, claimedUnits, version } = reply as Fields & { version: number };
  // The summary states scale and rate as fixed values, so a reply with others is refused rather
  // than relabelled.
  const isReady = unitScale === 10000 && rateBps === 100;
  requireValue(
    isReady && isUnitText(pendingUnits) && isUnitText(totalUnits) && isUnitText(claimedUnits),
    'CASHBACK_NOT_READY',
  );
  return {
    policy: 'keel-units-claim-v3',
    unitScale: 10000,
    rateBps: 100,
    pendingCoins: pendingUnits,
    totalAccruedCoins: totalUnits,
    totalClaimedCoins: claimedUnits,
    remainderUnits: 0,
    version,
    history: ledgerRows(ledger)
      .filter(({ kind }) => kind === 'cashback-claim')
      .map((row) => ({
        operationId: row.operationId,
        coins: unitText(row.deltaUnits),
        beforeBalance: coins(row.beforeUnits),
        afterBalance: coins(row.afterUnits),
        at: row.createdAtMs,
      })),
  };
}

/**
 * Takes the list from `entries`, or from `rows` when that is null or missing. Without an array the
 * history is empty, but the totals still stand; items that aren't records are dropped.
 */
function ledgerRows({ entries, rows }: Fields): LedgerRow[] {
  const list = entries ?? rows;
  return Array.isArray(list) ? (list.filter(isRecord) as unknown as LedgerRow[]) : [];
}
