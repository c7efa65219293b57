/*
 * Holds the actions that players call over HTTP, each turning a body and a caller into the fields
 * of a reply. Registering and logging in need no session; the others, logout aside, get the user
 * from the caller's token. Accounts and money live in the account book, and the two actions that
 * change them here, registering and claiming cashback, wait for its `saved` before they answer.
 */
import { fail, isInteger, requireValue, type Fields } from '../../v2/src/primitives';
import { AMOUNT_SCALE } from '../../v2/src/numeric/money';
import { ledgerRow, type Account, type AccountBook } from '../accounts/account-book';
import type { LoginBrake } from '../accounts/login-brake';
import { hashPassword, isPassword } from '../accounts/passwords';
import { readRegistration, type Registration } from '../accounts/registration';
import type { Sessions } from '../accounts/sessions';
import { EVERY_FISH } from '../rooms/shoals';
import type { Tickets } from '../wire/tickets';

export interface Caller {
  token: string;
  address: string;
}

type Action = (body: Fields, caller: Caller) => Promise<Fields>;

const CLAIM = /^cashback_[a-f0-9]{32}$/;

interface PlayerServices {
  readonly book: AccountBook;
  readonly sessions: Sessions;
  readonly brake: LoginBrake;
  /** Where clients open a socket for each product. */
  readonly tickets: Tickets | undefined;
  /** What the rooms show at once, for development. */
  readonly show: string | undefined;
}

/** What a player can ask for over HTTP, by the name in "/api/v3/<name>". */
export function playerActions({ book, sessions, brake, tickets, show }: PlayerServices): Record<string, Action> {
  const userOf = (caller: Caller) => sessions.userOf(caller.token);

  async function enrol(wanted: Registration): Promise<Account> {
    // Other requests run while this is awaited, so the lookup has to be repeated afterwards.
    // Between that lookup and the call of `register` nothing is awaited, so no other request can
    // come in between.
    const hash = await hashPassword(wanted.password);
    // The same request may have come in twice meanwhile.
    return book.byRegistration(wanted.operationId) ?? book.register(wanted, hash);
  }

  return {
    async register(body) {
      const wanted = readRegistration(body);
      // A repeated request finds the account that its operation id made and is spared the hashing.
      const account = book.byRegistration(wanted.operationId) ?? (await enrol(wanted));
      const same =
        account.account === wanted.account &&
        account.nickname === wanted.nickname &&
        account.referralCode === wanted.referralCode;
      // A repeat must match the account in every detail, or it is another request under a used id.
      // The slow password check comes last and is skipped when the names already differ.
      requireValue(same && (await isPassword(wanted.password, account.password)), 'OPERATION_REUSED');
      await book.saved();
      const { userId, displayId, nickname } = account;
      return { account: account.account, nickname, displayId, userId };
    },

    async login({ account: name, password }, { address }) {
      requireValue(typeof name === 'string' && typeof password === 'string', 'LOGIN_FAILED');
      // Overlong input is refused before the brake and the costly password check, with the same
      // code as a wrong password.
      requireValue(name.length <= 100 && password.length <= 100, 'LOGIN_FAILED');
      const account = book.byName(name.trim().toLowerCase());
      const key = `${address} ${name.trim().toLowerCase()}`;
      // Has to come before the first `await`: guesses sent together are then each counted before
      // any of them has been checked.
      brake.start(key);
      // For an unknown name the stored password is undefined and the check must fail, because
      // `account!` below rests on it. The code is the same as for a wrong password, so it doesn't
      // tell whether the name exists.
      requireValue(await isPassword(password, account?.password), 'LOGIN_FAILED');
      brake.passed(key);
      const { userId } = account!;
      // Without tickets this stays undefined, and the reply has no `socketRouting` key at all.
      const socketRouting = tickets && { mode: 'product-workers-v1', ticketPath: '/api/ws-ticket' };
      return { token: sessions.open(userId), userId, ...(socketRouting && { socketRouting }) };
    },

    /** A client that was told of the routing asks for one before each game. */
    async wsTicket({ productId }, caller) {
      userOf(caller);
      return tickets?.issue(caller.token, productId) ?? fail('NOT_FOUND');
    },

    async me(_, caller) {
      const { userId, displayId, nickname, balance, version } = book.current(userOf(caller));
      return { userId, displayId, nickname, balanceUnits: String(balance), version, ...testGroup(show) };
    },

    async cashback(_, caller) {
      const account = book.byUser(userOf(caller));
      // The total is worked out, not stored: 30 pending and 70 claimed give 100. The version is
      // the account's `claims`, the same figure that a claim returns.
      const pending = book.pendingCashback(account);
      return {
        unitScale: AMOUNT_SCALE,
        rateBps: 100,
        pendingUnits: String(pending),
        totalUnits: String(pending + account.claimed),
        claimedUnits: String(account.claimed),
        version: account.claims,
      };
    },

    async ledger({ limit = 50 }, caller) {
      requireValue(isInteger(limit, 1, 200), 'LEDGER_LIMIT_INVALID');
      return { entries: book.ledger(userOf(caller), limit).map(ledgerRow) };
    },

    async cashbackClaim({ operationId, expectedVersion }, caller) {
      const userId = userOf(caller);
      requireValue(typeof operationId === 'string' && CLAIM.test(operationId), 'INVALID_OPERATION_ID');
      requireValue(isInteger(expectedVersion), 'CASHBACK_VERSION_CONFLICT');
      const { entry, replayed } = book.claimCashback(userId, operationId, expectedVersion);
      await book.saved();
      // Read again after the save, so balance and version are current, while the claimed amount
      // comes from the ledger entry: from 500 to 530 is 30.
      const { balance, claims } = book.byUser(userId);
      return {
        operationId,
        claimedUnits: String(entry.after - entry.before),
        balanceUnits: String(balance),
        version: claims,
        replayed,
      };
    },

    async logout(_, caller) {
      sessions.close(caller.token);
      return { ok: true };
    },
  };
}

/** Tells players of rooms in which the first hit catches: their luck isn't the game's. */
function testGroup(show: string | undefined): Fields {
  if (show === undefined || show === EVERY_FISH) return {};
  // A show called "a-b-c" gives the group "fxqa_show_a_b_c".
  return { captureQa: { mode: 'confirmed-hit-capture', group: `fxqa_show_${show.replaceAll('-', '_')}` } };
}
