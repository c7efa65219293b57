import type { KeyValueStore } from '../../../../client/src/platform/RuntimeHost';
import { codeOf, DomainError, requireValue } from '../../../src/primitives';
import type { CashbackClaimReceipt, CashbackClaimRequest } from '../../keel/cashback';
import { pagePlatform } from '../../keel/platform';
import { isDigits, validateCashbackPot, type CashbackPot } from './cashback-pot';
import { cashbackCoins } from './cashback-amounts';
import { cashbackOperationId, PendingClaims, type PendingClaim } from './PendingClaims';
import { cashbackError, claimed, CLAIMING, confirmed, NOTHING_YET, UNCONFIRMED } from './texts';

export interface CashbackFlowOptions {
  userId: string;
  storage: KeyValueStore;
  read(): Promise<unknown>;
  claim(
    request: CashbackClaimRequest,
  ): Promise<Pick<CashbackClaimReceipt, 'operationId' | 'claimedCoins' | 'replayed'>>;
  /** Reads the wallet anew and updates whatever shows it. */
  refreshWallet(): Promise<unknown>;
  /** Claims are made in the hall only. */
  inHall(): boolean;
  operationId?(): string;
}

/** Answers that say for certain that nothing was paid. */
const REFUSALS: ReadonlySet<string | undefined> = new Set(['CASHBACK_VERSION_CONFLICT', 'CASHBACK_NOTHING_TO_CLAIM']);

/**
 * Moves the player's cashback into the wallet. A claim is stored before it is sent and repeated with the same operation id
 * until its outcome is known, so that neither a lost reply nor a reload pays twice or loses anything.
 */
export class CashbackClaimFlow {
  summary: CashbackPot | undefined;
  pending: PendingClaim | undefined;
  /** A read or a claim is running. */
  busy = false;
  /** For the player. */
  message = '';
  /** The store can't be trusted: no new claim is made. */
  storageBlocked = false;
  private readonly claims: PendingClaims;
  private readonly listeners = new Set<() => void>();

  constructor(private readonly options: CashbackFlowOptions) {
    this.claims = new PendingClaims(options.storage, options.userId);
    try {
      this.useStorage(() => {});
    } catch (error) {
      this.message = cashbackError(error);
    }
  }

  /** Calls the listener now and after every change. Returns what ends it. */
  subscribe(listener: () => void): () => void {
    this.listeners.add(listener);
    listener();
    return () => void this.listeners.delete(listener);
  }

  get canClaim(): boolean {
    if (this.busy || this.storageBlocked || !this.options.inHall() || !this.summary) return false;
    return this.pending !== undefined || this.hasCoins;
  }

  get hasCoins(): boolean {
    return this.summary !== undefined && BigInt(this.summary.pendingCoins) > 0n;
  }

  /** Reads the pot, and settles an open claim that its history shows as done. */
  async load(): Promise<void> {
    await this.work('', async () => {
      this.useStorage(() => {});
      this.storageBlocked = false;
      const summary = await this.read();
      const { pending } = this;
      const done = summary.history.find(({ operationId }) => operationId === pending?.operationId);
      if (done) {
        await this.options.refreshWallet();
        this.useStorage(() => this.claims.forget(done.operationId));
        return confirmedText(done.coins, summary);
      }
      if (pending) return UNCONFIRMED;
      return this.hasCoins ? '' : NOTHING_YET;
    });
  }

  async claim(): Promise<void> {
    if (this.busy) return;
    if (!this.options.inHall()) {
      this.message = cashbackError(new DomainError('CASHBACK_HALL_ONLY'));
      return this.emit();
    }
    await this.work(CLAIMING, async () => {
      this.useStorage(() => {});
      const isRepeat = this.pending !== undefined;
      const claim = this.pending ?? this.newClaim();
      const { claimedCoins, replayed } = await this.send(claim);
      const [summary] = await Promise.all([this.read(), this.options.refreshWallet()]);
      this.useStorage(() => this.claims.forget(claim.operationId));
      if (isRepeat || replayed) return confirmedText(claimedCoins, summary);
      return claimed(cashbackCoins(claimedCoins, summary.unitScale));
    });
  }

  private newClaim(): PendingClaim {
    requireValue(!this.storageBlocked, 'CASHBACK_STORAGE_UNAVAILABLE');
    requireValue(this.summary && this.hasCoins, 'CASHBACK_NOTHING_TO_CLAIM');
    const operationId = (this.options.operationId ?? cashbackOperationId)();
    const claim = { operationId, expectedVersion: this.summary.version, createdAt: pagePlatform.wallNow() };
    this.useStorage(() => this.claims.save(claim));
    return claim;
  }

  private async send({ operationId, expectedVersion }: PendingClaim) {
    try {
      const receipt = await this.options.claim({ operationId, expectedVersion });
      const isAnswer = receipt.operationId === operationId && isDigits(receipt.claimedCoins);
      requireValue(isAnswer, 'CASHBACK_REPLY_MISMATCH');
      return receipt;
    } catch (error) {
      if (REFUSALS.has(codeOf(error))) await this.giveUp(operationId);
      throw error;
    }
  }

  private async giveUp(operationId: string): Promise<void> {
    try {
      this.useStorage(() => this.claims.forget(operationId));
      await this.read();
    } catch {
      // The refusal is what the player has to know.
    }
  }

  private async read(): Promise<CashbackPot> {
    return (this.summary = validateCashbackPot(await this.options.read()));
  }

  /** Changes what is stored, then takes it over. */
  private useStorage(change: () => void): void {
    try {
      change();
      this.pending = this.claims.read();
    } catch (error) {
      this.storageBlocked = true;
      throw error;
    }
  }

  /** One piece of work at a time. It answers the message for the player. */
  private async work(message: string, run: () => Promise<string>): Promise<void> {
    if (this.busy) return;
    this.busy = true;
    if (message) this.message = message;
    try {
      this.emit();
      this.message = await run();
    } catch (error) {
      this.message = cashbackError(error);
    }
    this.busy = false;
    this.emit();
  }

  private emit(): void {
    for (const listener of this.listeners) listener();
  }
}

const confirmedText = (units: string, { unitScale }: CashbackPot): string => confirmed(cashbackCoins(units, unitScale));
