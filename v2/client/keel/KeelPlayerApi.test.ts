/*
 * Runs the player API against canned replies, keyed by URL in a table that setUp builds and each
 * test may override. The calls go through the real route table, request code and converters, so an
 * expectation covers the whole path from a web route to its converted answer or error code. Tests
 * that need a page instead of JSON, or a reply that never comes, put their own function in place
 * of the table.
 */
import { expect, test, vi } from 'vitest';
import type { Fields } from '../../src/primitives';
import { KeelPlayerApi } from './KeelPlayerApi';
import type { HttpPort } from './platform';
import { catalogue } from './testing/catalogue';

/**
 * Amounts travel as whole units in text, with 10000 units to a coin, so '12345' shows as '1.2345'
 * in the hall.
 */
const me = { userId: 'u', displayId: '1', nickname: 'Ann', balanceUnits: '12345', version: 7 };
const cashback = {
  unitScale: 10000,
  rateBps: 100,
  pendingUnits: '5',
  totalUnits: '9',
  claimedUnits: '4',
  version: 2,
};
/**
 * Only the balances before and after are divided by 10000 for the history: '10000' becomes '1' and
 * '10004' becomes '1.0004', while the delta '4' stays '4'.
 */
const claim = { kind: 'cashback-claim', operationId: 'c1', deltaUnits: '4', beforeUnits: '10000', afterUnits: '10004' };

/**
 * A reply given here replaces the whole entry for its URL. The status holds for every reply, and
 * an empty token leaves out the Authorization header.
 */
function setUp(replies: Record<string, Fields> = {}, status = 200, token = 'secret') {
  // The ledger carries a bet beside the claim, so the history test also shows that other kinds are
  // left out.
  const table: Record<string, Fields> = {
    '/api/catalog': { ...catalogue('fishing_01') },
    '/api/v3/me': me,
    '/api/v3/cashback': cashback,
    '/api/v3/ledger': { entries: [{ kind: 'bet' }, { ...claim, createdAtMs: 1 }] },
    '/api/v3/cashbackClaim': {
      operationId: 'c1',
      claimedUnits: '4',
      balanceUnits: '10004',
      version: 3,
      replayed: true,
    },
    ...replies,
  };
  const fetch = vi.fn<HttpPort>(async (url) => ({ ok: status < 400, status, json: async () => table[url] }));
  return { fetch, api: new KeelPlayerApi(() => token, fetch) };
}

test('the hall gets wallet and rooms, and the gateway finds them on the API', async () => {
  const { api, fetch } = setUp();
  expect(await api.call('/api/hall')).toMatchObject({ balance: '1.2345', rooms: { length: 3 } });
  expect(api).toMatchObject({ wallet: me, games: { length: 1 }, rooms: { length: 3 } });
  expect(fetch).toHaveBeenCalledWith(
    '/api/v3/me',
    expect.objectContaining({
      method: 'POST',
      cache: 'no-store',
      headers: expect.objectContaining({ Authorization: 'Bearer secret' }),
    }),
  );
});

test('a refused catalogue leaves the last one in place', async () => {
  const { api, fetch } = setUp();
  await api.loadCatalog();
  // Only the next request gets this reply. The catalogue is refused before the rooms are assigned,
  // so the three from the first load remain.
  fetch.mockResolvedValueOnce({ ok: true, status: 200, json: async () => ({ schema: 2 }) });
  await expect(api.loadCatalog()).rejects.toThrow('KEEL_CATALOG_INVALID');
  expect(api.rooms).toHaveLength(3);
});

test.each([
  ['a code in the error record', 200, { ok: false, error: { code: 'ACCOUNT_LOCKED' } }, 'ACCOUNT_LOCKED'],
  ['an error text', 401, { error: 'BAD_PASSWORD' }, 'BAD_PASSWORD'],
  ['nothing', 500, {}, 'REQUEST_FAILED'],
])('a refusal that carries %s', async (_, status, body, code) => {
  // The token must be empty: with one, the 401 row would end as AUTH_REQUIRED before its error
  // text was read.
  const { api } = setUp({ '/api/v3/login': body }, status, '');
  await expect(api.call('/api/login', { account: 'a' })).rejects.toThrow(code);
});

/**
 * A function, so that the rejection arises only when the body is read, as with a proxy page that
 * is no JSON.
 */
const page = () => Promise.reject(new SyntaxError('Unexpected token <'));

// With a token a 401 is decided by its status alone, so its body does not matter. A 403 depends on
// the body, and one that cannot be parsed gives SERVER_UNREACHABLE.
test.each([
  ['a lapsed login', 401, async () => ({ error: 'TOKEN_EXPIRED' }), 'AUTH_REQUIRED'],
  ['a lapsed login, by a page', 401, page, 'AUTH_REQUIRED'],
  ['a right that is lacking', 403, async () => ({ error: 'ACCOUNT_LOCKED' }), 'ACCOUNT_LOCKED'],
  ['nobody knows what, by a page', 403, page, 'SERVER_UNREACHABLE'],
])('a player who is refused for %s', async (_, status, json, code) => {
  const { api, fetch } = setUp();
  fetch.mockResolvedValue({ ok: false, status, json });
  await expect(api.action('me')).rejects.toThrow(code);
});

test('an answer without content says that it is done', async () => {
  // No port is handed to the constructor, so the request goes through the page platform's default.
  const fetch = vi.spyOn(globalThis, 'fetch').mockImplementation(async () => new Response(''));
  expect(await new KeelPlayerApi(() => 'secret').action('logout')).toEqual({});
  fetch.mockRestore();
});

test('what the server writes as null it leaves out', async () => {
  // With the null entries dropped, the history has to come from rows.
  const { api } = setUp({
    '/api/v3/me': { ...me, captureQa: null },
    '/api/v3/ledger': { entries: null, rows: [claim] },
  });
  expect(await api.call('/api/hall')).not.toHaveProperty('captureQa');
  expect(await api.readCashback()).toMatchObject({ history: [{ operationId: 'c1' }] });
});

test('a claim is answered with the books as they stand after it', async () => {
  const { api } = setUp();
  const receipt = await api.call('/api/cashback/claim', { operationId: 'c1', expectedVersion: 2 });
  expect(receipt).toMatchObject({ claimedCoins: '4', balance: '1.0004', replayed: true });
  expect(receipt.cashback.history).toEqual([
    { operationId: 'c1', coins: '4', beforeBalance: '1', afterBalance: '1.0004', at: 1 },
  ]);
});

// The first three rows fail while the summary is built, after the claim was answered. The last has
// no claimedUnits and fails before the summary is requested.
test.each([
  ['another rate', { '/api/v3/cashback': { ...cashback, rateBps: 50 } }, 'CASHBACK_NOT_READY'],
  ['an amount below nothing', { '/api/v3/cashback': { ...cashback, pendingUnits: '-5' } }, 'CASHBACK_NOT_READY'],
  ['a number in the history', { '/api/v3/ledger': { rows: [{ ...claim, deltaUnits: 4 }] } }, 'KEEL_AMOUNT_INVALID'],
  ['a claim of nobody knows what', { '/api/v3/cashbackClaim': { balanceUnits: '1' } }, 'CASHBACK_REPLY_MISMATCH'],
])('cashback is not shown with %s', async (_why, replies, code) => {
  const { api } = setUp(replies);
  await expect(api.claimCashback({ operationId: 'c1', expectedVersion: 2 })).rejects.toThrow(code);
});

test('a route that takes too long is given up with its requests', async () => {
  // This promise settles only through its signal, so the test would hang if the route did not pass
  // the signal on to its requests.
  const fetch: HttpPort = (_, { signal }) =>
    new Promise((_resolve, reject) => signal?.addEventListener('abort', () => reject(new Error('aborted'))));
  const after = vi.fn((_ms: number, work: () => void) => {
    // The delay of one microtask lets both hall requests attach their listeners first. Aborting at
    // once would fire the event before anyone listened.
    queueMicrotask(work);
    return () => {};
  });
  const api = new KeelPlayerApi(() => '', fetch, after);
  // A limit of 0 counts as none given, hence the 15 seconds expected below.
  await expect(api.call('/api/hall', undefined, 0)).rejects.toThrow('REQUEST_TIMEOUT');
  expect(after).toHaveBeenCalledWith(15_000, expect.any(Function));
});

test('the only cannon is equipped without a request, and unknown routes are refused', async () => {
  const { api, fetch } = setUp();
  expect(await api.call('/api/cannon/equip', { cannonId: '1' })).toEqual({ equipped: '1' });
  await expect(api.call('/api/cannon/equip', { cannonId: '2' })).rejects.toThrow('CANNON_NOT_AVAILABLE');
  await expect(api.call('/api/toString')).rejects.toThrow('KEEL_WEBSITE_ROUTE_UNSUPPORTED');
  expect(fetch).not.toHaveBeenCalled();
});
