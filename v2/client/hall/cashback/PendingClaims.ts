import type { KeyValueStore } from '../../../../client/src/platform/RuntimeHost';
import { fail, hexOf, isInteger, isRecord, requireValue } from '../../../src/primitives';

/** A claim that was sent, or is about to be, and whose outcome isn't known yet. */
export interface PendingClaim {
  readonly operationId: string;
  /** Version of the pot that the claim was made against. */
  readonly expectedVersion: number;
  readonly createdAt: number;
}

const OPERATION = /^cashback_[a-f0-9]{32}$/;

export const cashbackStorageKey = (userId: string): string => `tidewyn-v2:cashback-claim:${encodeURIComponent(userId)}`;

export function cashbackOperationId(): string {
  const bytes = crypto.getRandomValues(new Uint8Array(16));
  return `cashback_${hexOf(bytes)}`;
}

/** A player's unconfirmed claim, kept across reloads: a claim is only ever repeated, never made twice. */
export class PendingClaims {
  private readonly key: string;

  constructor(
    private readonly storage: KeyValueStore,
    userId: string,
  ) {
    this.key = cashbackStorageKey(userId);
  }

  read(): PendingClaim | undefined {
    const text = this.reach(() => this.storage.getItem(this.key));
    return text ? parseClaim(text) : undefined;
  }

  /** Reads the claim back: a store that silently keeps nothing must not be trusted with money. */
  save(claim: PendingClaim): void {
    this.reach(() => {
      this.storage.setItem(this.key, JSON.stringify(claim));
      requireValue(this.read()?.operationId === claim.operationId, 'CASHBACK_STORAGE_UNAVAILABLE');
    });
  }

  /** Removes that claim alone; another tab may have stored its own meanwhile. */
  forget(operationId: string): void {
    this.reach(() => {
      if (this.read()?.operationId === operationId) this.storage.removeItem(this.key);
    });
  }

  private reach<Result>(use: () => Result): Result {
    try {
      return use();
    } catch {
      return fail('CASHBACK_STORAGE_UNAVAILABLE');
    }
  }
}

function parseClaim(text: string): PendingClaim {
  let claim: unknown;
  try {
    claim = JSON.parse(text);
  } catch {
    fail('CASHBACK_PENDING_INVALID');
  }
  requireValue(isRecord(claim), 'CASHBACK_PENDING_INVALID');
  const { operationId, expectedVersion, createdAt } = claim;
  const isClaim = typeof operationId === 'string' && OPERATION.test(operationId) && isInteger(expectedVersion);
  requireValue(isClaim && Number.isFinite(createdAt), 'CASHBACK_PENDING_INVALID');
  return { operationId, expectedVersion, createdAt: createdAt as number };
}
