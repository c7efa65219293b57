import { randomBytes } from 'node:crypto';
import { wholeHundredths } from '../../v2/src/numeric/money';
import { fail, requireValue } from '../../v2/src/primitives';
import type { Clock } from '../clock';
import { forgetfulStore, Journal, type Store } from './journal';
import type { PasswordHash } from './passwords';
import { openPurse, owned, type Item, type Purse } from './purse';
import type { Registration } from './registration';

interface Identity {
  userId: string;
  /** Six digits; friends use it as a referral code. */
  displayId: string;
  account: string;
  nickname: string;
  password: PasswordHash;
  registration: string;
  referralCode?: string;
}

/** Amounts are whole money units. */
interface Holdings {
  balance: number;
  /** Won and not in the balance yet: what his room would pay if he left, and less than a hundredth of a coin. */
  owed: number;
  items: readonly Item[];
  /** Rises with every change of the balance. */
  version: number;
  /** Stakes spent on hits; one percent comes back when the player claims it. */
  spent: number;
  claimed: number;
  claims: number;
}

export interface Account extends Identity, Holdings {}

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

/** What has changed of an account, and the entry that tells why. A whole account says itself whose it is. */
interface BookRow {
  readonly userId?: string;
  readonly account?: Partial<Account>;
  readonly entry?: LedgerEntry;
}

interface Play {
  readonly sessionId: string;
  readonly purse: Purse;
  /** What the room would pay if he left now. */
  readonly owed: () => number;
  readonly spentBefore: number;
  saved: string;
}

interface Holder {
  account: Account;
  readonly ledger: Map<string, LedgerEntry>;
  play?: Play;
}

const NOTHING: Holdings = { balance: 0, owed: 0, items: [], version: 0, spent: 0, claimed: 0, claims: 0 };

export interface AccountBookOptions {
  /** Without a file the accounts live in memory only. */
  file?: string;
  clock: Clock;
  welcomeUnits: number;
}

/**
 * Accounts, balances and ledger. While a player sits in a room his purse is the money and this book follows it:
 * `checkpoint` writes down what he owns and what the room owes him, so that a kill costs him at most the last moments and
 * never leaves sums that don't add up.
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
      for (const holder of book.users.values()) book.payOwed(holder);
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
    const userId = `user_${randomBytes(8).toString('hex')}`;
    const fresh: Account = {
      ...NOTHING,
      userId,
      displayId: String(100_001 + this.users.size),
      account,
      nickname,
      password,
      registration: operationId,
      ...(referralCode !== undefined && { referralCode }),
      balance,
      version: 1,
    };
    this.write(userId, fresh, { id: 'welcome', kind: 'welcome', before: 0, after: balance, at: this.options.clock() });
    return fresh;
  }

  /** Opens the purse of a seat. A player has one at a time. */
  startPlay(userId: string, sessionId: string, owed = () => 0): Purse {
    const holder = this.holder(userId);
    requireValue(!holder.play, 'SESSION_UNSETTLED');
    const { balance, owed: change, items, spent } = holder.account;
    const purse = openPurse(balance, change, items);
    holder.play = { sessionId, purse, owed, spentBefore: spent, saved: '' };
    return purse;
  }

  /** Closes the purse of a seat. */
  settle(userId: string, sessionId: string): LedgerEntry {
    const holder = this.holder(userId);
    requireValue(holder.play?.sessionId === sessionId, 'NOT_IN_ROOM');
    this.save(holder);
    delete holder.play;
    this.payOwed(holder);
    return this.settled(userId, sessionId);
  }

  /** The entry of a session that is over. */
  settled(userId: string, sessionId: string): LedgerEntry {
    const { ledger, play } = this.holder(userId);
    // A lost line may still hold the seat.
    requireValue(play?.sessionId !== sessionId, 'SESSION_UNSETTLED');
    const entry = ledger.get(sessionId);
    return entry?.kind === 'play' ? entry : fail('NOT_IN_ROOM');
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
    return wholeHundredths(Math.floor(spent / 100) - claimed);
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
    const { claimed, claims } = account;
    this.change(account, { balance: entry.after, claimed: claimed + units, claims: claims + 1 }, entry);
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

  private save({ account, play }: Holder): void {
    const { sessionId, purse, spentBefore } = play!;
    const { start, spent, won, change, items } = purse;
    const balance = owned(purse);
    const owed = play!.owed() + change;
    const state = JSON.stringify([balance, owed, spent, items]);
    if (state === play!.saved) return;
    play!.saved = state;
    const entry = {
      id: sessionId,
      kind: 'play',
      before: start,
      after: balance,
      at: this.options.clock(),
      spent,
      won,
    } as const;
    this.change(account, { balance, owed, items, spent: spentBefore + spent }, entry);
  }

  /**
   * Pays what a room has left open, because its process was killed or a part of it failed. Older books also held balances
   * with parts of a hundredth of a coin.
   */
  private payOwed({ account, ledger }: Holder): void {
    const all = account.balance + account.owed;
    const balance = wholeHundredths(all);
    const paid = balance - account.balance;
    if (paid === 0) return;
    const last = [...ledger.values()].at(-1)!;
    const { after, won } = last;
    const entry = { ...last, after: after + paid, ...(won !== undefined && { won: won + paid }) };
    this.change(account, { balance, owed: all - balance }, entry);
  }

  private change({ userId, version }: Account, changed: Partial<Holdings>, entry: LedgerEntry): void {
    this.write(userId, { ...changed, version: version + 1 }, entry);
  }

  private write(userId: string, account: Partial<Account>, entry: LedgerEntry): void {
    const row = { userId, account, entry };
    this.enter(row);
    this.store.append(`${userId} ${entry.id}`, row);
  }

  private enter({ account, entry, userId = account!.userId! }: BookRow): void {
    const known = this.users.get(userId);
    const holder = known ?? { account: { ...NOTHING, ...account } as Account, ledger: new Map() };
    if (known) known.account = { ...known.account, ...account };
    else this.users.set(userId, holder);
    if (entry) holder.ledger.set(entry.id, entry);
    const { account: name, registration, displayId } = holder.account;
    this.names.set(name, userId);
    this.registrations.set(registration, userId);
    this.displayIds.add(displayId);
  }

  private *rows(): Iterable<BookRow> {
    for (const [userId, { account, ledger }] of this.users) {
      yield { account };
      for (const entry of ledger.values()) yield { userId, entry };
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
