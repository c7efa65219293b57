/*
 * Answers the web client's routes by calling the authority's HTTP API and converting the replies.
 * A route passes from call through its entry in the table to action, which adds the login token,
 * and on to json, where every reply is either accepted as a record or turned into an error with a
 * code. One abort signal runs down the same path, so a time limit ends all the requests of a route
 * together. Reading the hall also leaves wallet, rooms and games on the instance, where the room
 * gateway reads them and replaces the wallet when a balance changes.
 */
import { awaitServer } from '../../../files/silence';
import { cleanData } from '../../keel-client/clean-data';
import type { After } from '../../keel-client/wire-v4';
import { coins, isUnitText } from '../../src/numeric/money';
import { DomainError, fail, isRecord, requireValue, type Fields } from '../../src/primitives';
import type { Catalog, CatalogGame, HallRoom, HallWallet } from '../../src/records/hall';
import {
  cashbackSummary,
  type CashbackClaimReceipt,
  type CashbackClaimRequest,
  type CashbackSummary,
} from './cashback';
import { hallRooms, hallWallet, playerWallet, type PlayerWallet } from './KeelCatalog';
import { pagePlatform, type HttpOptions, type HttpPort } from './platform';

/** What the web client's routes answer. */
export interface PlayerRoutes {
  '/api/hall': HallWallet;
  '/api/login': Fields;
  '/api/register': Fields;
  '/api/version': Fields;
  '/api/cashback': CashbackSummary;
  '/api/cashback/claim': CashbackClaimReceipt;
  '/api/cannon/equip': { equipped: '1' };
  '/api/ws-ticket': Fields;
}

/**
 * Mapped over PlayerRoutes, so a route declared there without a handler, or with one of another
 * answer type, does not compile.
 */
type RouteTable = {
  [Route in keyof PlayerRoutes]: (body: Fields, signal: AbortSignal) => Promise<PlayerRoutes[Route]>;
};

const ROUTE_TIMEOUT_MS = 15_000;

/** The HTTP player API: login, wallet, catalogue, cashback. Keeps what it last read for the room gateway. */
export class KeelPlayerApi {
  /**
   * Games and rooms come from the same catalogue and are empty until the first one loads.
   */
  games: CatalogGame[] = [];
  rooms: HallRoom[] = [];
  /**
   * Undefined until a hall read succeeds. Until then the gateway has no wallet to update and falls
   * back to '0' where the room state has no balance either.
   */
  wallet: PlayerWallet | undefined;

  /**
   * The handlers are arrow functions because call takes them out of the table and runs them
   * without a receiver.
   */
  private readonly routes: RouteTable = {
    '/api/hall': (_, signal) => this.readHall(signal),
    '/api/login': (body, signal) => this.action('login', body, signal),
    '/api/register': (body, signal) => this.action('register', body, signal),
    '/api/version': (_, signal) => this.json('/api/version', { signal }),
    '/api/cashback': (_, signal) => this.readCashback(signal),
    '/api/cashback/claim': (body, signal) => this.claimCashback(body as Fields & CashbackClaimRequest, signal),
    '/api/cannon/equip': async ({ cannonId }) => {
      // Answered locally without a request. The comparison is strict, so the number 1 is refused
      // as well.
      requireValue(cannonId === '1', 'CANNON_NOT_AVAILABLE');
      return { equipped: '1' };
    },
    '/api/ws-ticket': (body, signal) => this.action('wsTicket', body, signal),
  };

  constructor(
    private readonly token: () => string,
    private readonly fetch: HttpPort = pagePlatform.fetch,
    private readonly after: After = pagePlatform.after,
  ) {}

  action(name: string, body: object = {}, signal?: AbortSignal): Promise<Fields> {
    const token = this.token();
    const headers: Record<string, string> = { 'Content-Type': 'application/json' };
    // Without a token the header must be absent, not empty, for json tells a lapsed login from a
    // refused password by it.
    if (token) headers.Authorization = `Bearer ${token}`;
    const options = { method: 'POST', headers, body: JSON.stringify(body), signal };
    // Encoding keeps the name a single path segment, even if it contains a slash.
    return this.json(`/api/v3/${encodeURIComponent(name)}`, options);
  }

  async json(url: string, options: HttpOptions = {}): Promise<Fields> {
    // The cache setting comes after the spread, so no caller can override it.
    const reply = await awaitServer(this.fetch(url, { ...options, cache: 'no-store' }));
    // Authorities have names of their own for a login that has lapsed. To who has none, it is his password that they refuse.
    if (reply.status === 401 && options.headers?.Authorization) fail('AUTH_REQUIRED');
    // What is no JSON is a page of some proxy.
    const body = cleanData(await reply.json().catch(() => fail('SERVER_UNREACHABLE')));
    // Some say no more than that it is done.
    if (reply.ok && body === undefined) return {};
    // A success status is not enough: { ok: false, error: { code: 'ACCOUNT_LOCKED' } } sent with
    // 200 is still thrown as ACCOUNT_LOCKED.
    if (reply.ok && isRecord(body) && body.ok !== false) return body;
    throw new DomainError(refusalOf(body));
  }

  async loadCatalog(signal?: AbortSignal): Promise<Catalog> {
    const catalog = await this.json('/api/catalog', { signal });
    // This throws on an invalid catalogue before either field is assigned, so the last good rooms
    // and games stay together.
    this.rooms = hallRooms(catalog);
    this.games = (catalog as Fields & Catalog).games;
    return catalog as Fields & Catalog;
  }

  async readCashback(signal?: AbortSignal): Promise<CashbackSummary> {
    // Both requests run at once, and if either fails there is no summary. The history can reach
    // back no further than the ledger entries returned here.
    const [cashback, ledger] = await Promise.all([
      this.action('cashback', {}, signal),
      this.action('ledger', { limit: 50 }, signal),
    ]);
    return cashbackSummary(cashback, ledger);
  }

  /**
   * Claims first and reads the books afterwards, so that the summary already contains the claim.
   * If that second read rejects, the claim itself has still been answered, so a rejection does not
   * prove that nothing was claimed.
   */
  async claimCashback(request: CashbackClaimRequest, signal?: AbortSignal): Promise<CashbackClaimReceipt> {
    const claim = await this.action('cashbackClaim', request, signal);
    const { operationId, claimedUnits, balanceUnits, version, replayed } = claim as Fields & {
      operationId: string;
      version: number;
      replayed: boolean;
    };
    requireValue(isUnitText(claimedUnits), 'CASHBACK_REPLY_MISMATCH');
    const cashback = await this.readCashback(signal);
    // The claimed amount goes out as it came, while the balance is converted: '4' stays '4',
    // '10004' becomes '1.0004'.
    return { operationId, claimedCoins: claimedUnits, balance: coins(balanceUnits), version, cashback, replayed };
  }

  /** Answers a route of the web client, within the time limit. */
  call<Route extends keyof PlayerRoutes>(
    route: Route,
    body?: unknown,
    timeoutMs?: number,
  ): Promise<PlayerRoutes[Route]>;
  call(route: string, body?: unknown, timeoutMs?: number): Promise<unknown>;
  async call(route: string, body?: unknown, timeoutMs?: number): Promise<unknown> {
    // Only own keys count, otherwise an inherited name such as 'toString' would be taken for a
    // handler.
    requireValue(Object.hasOwn(this.routes, route), 'KEEL_WEBSITE_ROUTE_UNSUPPORTED');
    const answer = this.routes[route as keyof PlayerRoutes];
    const limit = new AbortController();
    // A limit of 0 falls back to the default too.
    const disarm = this.after(timeoutMs || ROUTE_TIMEOUT_MS, () => limit.abort());
    try {
      // The await has to stay: without it the timer would be disarmed at once and a rejection
      // would bypass the catch. A body that is no record becomes an empty one.
      return await answer(isRecord(body) ? body : {}, limit.signal);
    } catch (error) {
      // Aborted requests can fail with differing errors, so after the limit any failure is
      // reported as the timeout.
      throw limit.signal.aborted ? new DomainError('REQUEST_TIMEOUT') : error;
    } finally {
      disarm();
    }
  }

  private async readHall(signal: AbortSignal): Promise<HallWallet> {
    // The rooms used below are set by loadCatalog, so both reads must finish first. If the
    // player's read fails, the wallet keeps its former value.
    const [player] = await Promise.all([this.action('me', {}, signal), this.loadCatalog(signal)]);
    this.wallet = playerWallet(player);
    return hallWallet(player, this.rooms);
  }
}

/** The code of a refused reply: `error.code`, or `error` itself. */
function refusalOf(body: unknown): string {
  const { error } = (body ?? {}) as Fields;
  // Both { error: { code: 'X' } } and { error: 'X' } yield 'X'. A code that is missing, empty or
  // not text becomes REQUEST_FAILED.
  const code = isRecord(error) ? error.code : error;
  return typeof code === 'string' && code ? code : 'REQUEST_FAILED';
}
