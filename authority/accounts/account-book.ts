import { randomBytes } from 'node:crypto';
import { fail, requireValue } from '../../v2/src/primitives';
import type { Clock } from '../clock';
import { forgetfulStore, Journal, type Store } from './journal';
import type { PasswordHash } from './passwords';
import { openPurse, owned, type Purse } from './purse';
import type { Registration } from './registration';

/** Amounts are whole money units. */
export interface Account {
  userId: string;
  /** Six digits; friends use it as a referral code. */
  displayId: string;
  account: string;
  nickname: string;
  password: PasswordHash;
  registration: string;
  referralCode?: string;
  balance: number;
  /** Rises with every change of the balance. */
  version: number;
  /** Stakes spent on hits; one percent comes back when the player claims it. */
  spent: number;
  claimed: number;
  claims: number;
}

export interface LedgerEntry {
  /** The room session or the claim's operation: an entry with a known id replaces the older one. */
  id: string;
  kind: 'welcome' | 'play' | 'cashback-claim';
  before: number;
  after: number;
  at: number;
  spent?: number;
  won?: number;
}

interface BookRow {
  account: Account;
  entry: LedgerEntry;
}

interface Holder {
  account: Account;
  ledger: Map<string, LedgerEntry>;
  play?: { sessionId: string; purse: Purse; spentBefore: number; saved: string };
}

export interface AccountBookOptions {
  /** Without a file the accounts live in memory only. */
  file?: string;
  clock: Clock;
  welcomeUnits: number;
}

/**
 * Accounts, balances and ledger. While a player sits in a room his purse is the money and this book follows it:
 * `checkpoint` writes down what he owns, so that a kill costs him at most the last moments and never leaves sums that
 * don't add up.
 */
export class AccountBook {
  private readonly users = new Map<string, Holder>();
  private readonly names = new Map<string, string>();
  private readonly registrations = new Map<string, string>();
  private readonly displayIds = new Set<string>();
  private store: Store<BookRow> = forgetfulStore;

  private constructor(private readonly options: AccountBookOptions) {}

  static async open(options: AccountBookOptions): Promise<AccountBook> {
    const book = new AccountBook(options);
    if (options.file) {
      book.store = await Journal.open<BookRow>(
        options.file,
        (row) => book.enter(row),
        () => book.rows(),
      );
    }
    return book;
  }

  byName(name: string): Account | undefined {
    const userId = this.names.get(name);
    return userId === undefined ? undefined : this.users.get(userId)?.account;
  }

  byUser(userId: string): Account {
    return this.holder(userId).account;
  }

  byRegistration(operationId: string): Account | undefined {
    const userId = this.registrations.get(operationId);
    return userId === undefined ? undefined : this.byUser(userId);
  }

  register({ operationId, account, nickname, referralCode }: Registration, password: PasswordHash): Account {
    requireValue(!this.names.has(account), 'REGISTER_ACCOUNT_TAKEN');
    requireValue(referralCode === undefined || this.displayIds.has(referralCode), 'REFERRAL_CODE_INVALID');
    requireValue(this.users.size < 899_999, 'REGISTER_CLOSED');
    const balance = this.options.welcomeUnits;
    const fresh: Account = {
      userId: `user_${randomBytes(8).toString('hex')}`,
      displayId: String(100_001 + this.users.size),
      account,
      nickname,
      password,
      registration: operationId,
      ...(referralCode !== undefined && { referralCode }),
      balance,
      version: 1,
      spent: 0,
      claimed: 0,
      claims: 0,
    };
    this.write(fresh, { id: 'welcome', kind: 'welcome', before: 0, after: balance, at: this.options.clock() });
    return fresh;
  }

  /** Opens the purse of a seat. A player has one at a time. */
  startPlay(userId: string, sessionId: string): Purse {
    const holder = this.holder(userId);
    requireValue(!holder.play, 'SESSION_UNSETTLED');
    const purse = openPurse(holder.account.balance);
    holder.play = { sessionId, purse, spentBefore: holder.account.spent, saved: '' };
    return purse;
  }

  /** Closes the purse of a seat. */
  settle(userId: string, sessionId: string): LedgerEntry {
    const holder = this.holder(userId);
    requireValue(holder.play?.sessionId === sessionId, 'NOT_IN_ROOM');
    this.save(holder);
    delete holder.play;
    return this.settled(userId, sessionId);
  }

  /** The entry of a session that is over. */
  settled(userId: string, sessionId: string): LedgerEntry {
    const { ledger, play } = this.holder(userId);
    const entry = ledger.get(sessionId);
    return entry?.kind === 'play' && play?.sessionId !== sessionId ? entry : fail('NOT_IN_ROOM');
  }

  /** Writes down what every seated player owns by now. */
  checkpoint(): void {
    for (const holder of this.users.values()) if (holder.play) this.save(holder);
  }

  /** The account with the balance of this very moment. */
  current(userId: string): Account {
    const holder = this.holder(userId);
    if (holder.play) this.save(holder);
    return holder.account;
  }

  pendingCashback({ spent, claimed }: Account): number {
    return Math.floor(spent / 100) - claimed;
  }

  /** Moves the cashback into the balance. A repeated operation gives its first entry. */
  claimCashback(userId: string, operationId: string, version: number): { entry: LedgerEntry; replayed: boolean } {
    const { account, ledger, play } = this.holder(userId);
    const known = ledger.get(operationId);
    if (known) return { entry: known, replayed: true };
    requireValue(!play, 'CASHBACK_HALL_ONLY');
    requireValue(version === account.claims, 'CASHBACK_VERSION_CONFLICT');
    const units = this.pendingCashback(account);
    requireValue(units > 0, 'CASHBACK_NOTHING_TO_CLAIM');

    const before = account.balance;
    const entry: LedgerEntry = {
      id: operationId,
      kind: 'cashback-claim',
      before,
      after: before + units,
      at: this.options.clock(),
    };
    this.write(
      {
        ...account,
        balance: entry.after,
        version: account.version + 1,
        claimed: account.claimed + units,
        claims: account.claims + 1,
      },
      entry,
    );
    return { entry, replayed: false };
  }

  /** Newest first. */
  ledger(userId: string, limit: number): LedgerEntry[] {
    return [...this.holder(userId).ledger.values()].slice(-limit).reverse();
  }

  /** Settles once everything written so far would survive a power cut. */
  saved(): Promise<void> {
    return this.store.flush();
  }

  close(): Promise<void> {
    this.checkpoint();
    return this.store.close();
  }

  private holder(userId: string): Holder {
    return this.users.get(userId) ?? fail('AUTH_REQUIRED');
  }

  private save(holder: Holder): void {
    const { account, play } = holder;
    const { sessionId, purse, spentBefore } = play!;
    const state = `${owned(purse)}:${purse.spent}`;
    if (state === play!.saved) return;
    play!.saved = state;
    const { start, spent, won } = purse;
    const balance = owned(purse);
    this.write(
      { ...account, balance, version: account.version + 1, spent: spentBefore + spent },
      { id: sessionId, kind: 'play', before: start, after: balance, at: this.options.clock(), spent, won },
    );
  }

  private write(account: Account, entry: LedgerEntry): void {
    const row = { account, entry };
    this.enter(row);
    this.store.append(`${account.userId} ${entry.id}`, row);
  }

  private enter({ account, entry }: BookRow): void {
    const holder = this.users.get(account.userId);
    if (holder) holder.account = account;
    else this.users.set(account.userId, { account, ledger: new Map() });
    this.users.get(account.userId)!.ledger.set(entry.id, entry);
    this.names.set(account.account, account.userId);
    this.registrations.set(account.registration, account.userId);
    this.displayIds.add(account.displayId);
  }

  private *rows(): Iterable<BookRow> {
    for (const { account, ledger } of this.users.values()) {
      for (const entry of ledger.values()) yield { account, entry };
    }
  }
}

/** An entry as players read it. */
export const ledgerRow = ({ id, kind, before, after, at }: LedgerEntry) => ({
  kind,
  operationId: id,
  deltaUnits: String(after - before),
  beforeUnits: String(before),
  afterUnits: String(after),
  createdAtMs: at,
});
