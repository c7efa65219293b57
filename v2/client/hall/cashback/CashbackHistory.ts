/*
 * Cuts one page out of a player's claims, newest first, and corrects a page number that is out of
 * range. It sorts a copy, so the caller's list keeps its order.
 */
import type { CashbackClaim } from '../../keel/cashback';

export const HISTORY_PAGE_SIZE = 3;

export interface CashbackHistoryPage {
  /** Counted from 0. */
  readonly page: number;
  readonly pages: number;
  readonly total: number;
  readonly entries: readonly CashbackClaim[];
}

/** The latest claims first; a page that isn't there gives the nearest one. */
export function cashbackHistoryPage(history: readonly CashbackClaim[], requestedPage: number): CashbackHistoryPage {
  const pages = Math.max(1, Math.ceil(history.length / HISTORY_PAGE_SIZE));
  const wanted = Number.isFinite(requestedPage) ? Math.trunc(requestedPage) : 0;
  // Even an empty history has one page, so the upper limit is at least 0. With 7 claims, page 5
  // becomes 2.
  const page = Math.min(Math.max(wanted, 0), pages - 1);
  const first = page * HISTORY_PAGE_SIZE;
  const entries = history
    .slice()
    .sort((one, other) => other.at - one.at)
    .slice(first, first + HISTORY_PAGE_SIZE);
  return { page, pages, total: history.length, entries };
}
