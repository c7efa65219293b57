import { requireValue } from '../../primitives';
import { wdPoints } from '../bridge';

export interface WdExchangeRequest {
  readonly operationId: string;
  readonly points: string;
}

/** The id of an exchange, from 128 random bits. */
export const wdOperationId = (words: Uint32Array): string =>
  `wd_${[...words].map((word) => word.toString(16).padStart(8, '0')).join('')}`;

/**
 * A player's exchanges, one at a time. One whose outcome isn't known is asked for again under its own id, so that it can't
 * be charged twice.
 */
export class WdExchangeRequests {
  private next: WdExchangeRequest | undefined;
  private isOut = false;

  constructor(private readonly newId: () => string) {}

  /** The request that waits for its answer, or for being asked again. */
  get pending(): WdExchangeRequest | undefined {
    return this.next;
  }

  /** The request to send; nothing while another is on its way. */
  begin(value: unknown): WdExchangeRequest | undefined {
    const points = wdPoints(value, true);
    if (this.isOut) return undefined;
    requireValue(!this.next || this.next.points === points, 'WD_EXCHANGE_RETRY_SAME_POINTS');
    this.next ??= { operationId: this.newId(), points };
    this.isOut = true;
    return this.next;
  }

  /** Takes the answer to the pending request. `isSettled` when nothing more can come of it. */
  finish(operationId: unknown, isSettled: boolean): boolean {
    if (!this.next || this.next.operationId !== operationId) return false;
    this.isOut = false;
    if (isSettled) this.next = undefined;
    return true;
  }
}
