import { isUnitText } from '../src/numeric/money';
import { isRecord, requireValue } from '../src/primitives';
import type { RoomScope } from '../src/records/authority';

const AMOUNTS = ['balanceUnits', 'costUnits', 'refundCost'];

/**
 * Watches that money-bearing messages are well formed and belong to the player's own room session.
 * A refusal ends the connection, so it checks no sums: the authority keeps the books.
 */
export class FinanceTracker {
  private session: { sessionId: string; userId: string; since: number } | undefined;

  /** A room was entered at `now`. */
  reset(scope: RoomScope, userId: string, now: number): void {
    this.session = { sessionId: scope.sessionId, userId, since: now };
  }

  /** The reply of a shot or feature that was sent at `sentAt`. */
  accepted(reply: unknown, sentAt: number): void {
    checkAmounts(reply);
    // A shot of the session before may be answered late; it names that one.
    if (this.session && sentAt >= this.session.since) this.checkOwner(reply);
  }

  /** A settlement. It may come twice: with the leave reply and with an administrative removal. */
  settled(settlement: unknown): void {
    checkAmounts(settlement);
    this.checkOwner(settlement);
  }

  /** A "ledger.applied" event. */
  applied(entry: unknown): void {
    checkAmounts(entry);
    const { userId } = entry as { userId?: unknown };
    requireValue(!this.session || userId === undefined || userId === this.session.userId, 'FINANCE_USER_MISMATCH');
  }

  private checkOwner(record: unknown): void {
    const { sessionId } = record as { sessionId?: unknown };
    const own = this.session?.sessionId;
    requireValue(own === undefined || sessionId === undefined || sessionId === own, 'FINANCE_SESSION_MISMATCH');
  }
}

function checkAmounts(record: unknown): asserts record is Record<string, unknown> {
  requireValue(isRecord(record), 'FINANCE_RECORD_INVALID');
  for (const key of AMOUNTS) {
    const amount = record[key];
    requireValue(amount == null || isUnitText(amount), 'FINANCE_AMOUNT_INVALID');
  }
}
