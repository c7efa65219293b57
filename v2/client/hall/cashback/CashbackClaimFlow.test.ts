/*
 * Runs the claim flow against fake calls and a Map that stands in for the browser's store, then
 * checks the history pages and the amounts on their own. The flow tests follow one claim through
 * its outcomes: paid, unanswered, refused, answered wrongly or impossible to store. What counts in
 * them is how often a claim is sent and what is left in the store afterwards.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { DomainError } from '../../../src/primitives';
import { cashbackCoins, cashbackRemainder, claimTime } from './cashback-amounts';
import { CashbackClaimFlow, type CashbackFlowOptions } from './CashbackClaimFlow';
import { cashbackHistoryPage } from './CashbackHistory';

const KEY = 'tidewyn-v2:cashback-claim:player%201';
/**
 * Sixteen times 'a1' makes the 32 hex digits that a stored claim must have; an id of another form
 * would fail when the claim is read back.
 */
const OPERATION = `cashback_${'a1'.repeat(16)}`;

const entry = (operationId: string, at: number) => ({
  operationId,
  coins: '15000',
  beforeBalance: '1',
  afterBalance: '2.5',
  at,
});
/**
 * 15000 units at 10000 to the coin are the 1.5 coins that the messages speak of.
 */
const pot = (fields: object = {}) => ({
  policy: 'keel-units-claim-v3',
  unitScale: 10000,
  rateBps: 100,
  pendingCoins: '15000',
  totalAccruedCoins: '15000',
  totalClaimedCoins: '0',
  remainderUnits: 0,
  version: 3,
  history: [],
  ...fields,
});

let stored: Map<string, string>;
// The store's functions look the variable up at each call, so two flows made in one test share a
// Map. That is how a reload is played.
beforeEach(() => void (stored = new Map()));

function makeFlow(options: Partial<CashbackFlowOptions> = {}) {
  const calls = {
    read: vi.fn(async (): Promise<unknown> => pot()),
    claim: vi.fn(async ({ operationId }: { operationId: string }) => ({
      operationId,
      claimedCoins: '15000',
      replayed: false,
    })),
    refreshWallet: vi.fn(async () => {}),
  };
  // The options come last and win over the fakes. An explicit `operationId: undefined` therefore
  // removes the fixed id, and the flow would draw a random one.
  const flow = new CashbackClaimFlow({
    userId: 'player 1',
    storage: {
      getItem: (key) => stored.get(key),
      setItem: (key, value) => void stored.set(key, value),
      removeItem: (key) => void stored.delete(key),
    },
    inHall: () => true,
    operationId: () => OPERATION,
    ...calls,
    ...options,
  });
  return { flow, ...calls };
}

test('a claim is stored before it is sent and forgotten once it is paid', async () => {
  const claim = vi.fn(async ({ operationId }) => {
    // Checked while the request is being made: a claim stored only afterwards would fail here.
    expect(JSON.parse(stored.get(KEY)!)).toMatchObject({ operationId: OPERATION, expectedVersion: 3 });
    return { operationId, claimedCoins: '15000', replayed: false };
  });
  const { flow, refreshWallet } = makeFlow({ claim });
  await flow.load();
  // The first call sets `busy` before it waits for anything, so the second returns without
  // sending.
  await Promise.all([flow.claim(), flow.claim()]);
  expect(claim).toHaveBeenCalledExactlyOnceWith({ operationId: OPERATION, expectedVersion: 3 });
  expect(refreshWallet).toHaveBeenCalledOnce();
  expect([stored.size, flow.pending, flow.message]).toEqual([0, undefined, '已提取 1.5 金币，已存入账户金币。']);
});

test('a claim without an answer is repeated unchanged, also after a reload', async () => {
  const lost = makeFlow({ claim: () => Promise.reject(new DomainError('REQUEST_TIMEOUT')) });
  await lost.flow.load();
  await lost.flow.claim();
  expect(lost.flow.busy).toBe(false);

  const { flow, claim } = makeFlow({
    // The pot has moved on to version 9 and is empty, yet the repeat must carry the stored id and
    // version 3. A newly made claim would show by its random id.
    read: async () => pot({ version: 9, pendingCoins: '0' }),
    operationId: undefined,
  });
  await flow.load();
  expect([flow.canClaim, flow.message]).toEqual([true, '上次提取结果待确认，请点击确认上次领取；不会新建领取。']);
  await flow.claim();
  expect(claim).toHaveBeenCalledExactlyOnceWith({ operationId: OPERATION, expectedVersion: 3 });
  expect([stored.size, flow.message]).toEqual([0, '已确认上次领取 1.5 金币，未重复发放。']);
});

test('a claim that the history shows as paid is settled without asking again', async () => {
  // Stored before the flow is made, as if left over from an earlier visit.
  stored.set(KEY, JSON.stringify({ operationId: OPERATION, expectedVersion: 3, createdAt: 1 }));
  const { flow, claim, refreshWallet } = makeFlow({ read: async () => pot({ history: [entry(OPERATION, 1)] }) });
  await flow.load();
  expect([claim.mock.calls.length, refreshWallet.mock.calls.length, stored.size]).toEqual([0, 1, 0]);
  expect(flow.message).toBe('已确认上次领取 1.5 金币，未重复发放。');
});

test.each([
  ['CASHBACK_VERSION_CONFLICT', 0],
  ['CASHBACK_NOTHING_TO_CLAIM', 0],
  ['INTERNAL_ERROR', 1],
])('after %s, %i claims stay open', async (code, open) => {
  const { flow, read } = makeFlow({ claim: () => Promise.reject(new DomainError(code)) });
  await flow.load();
  await flow.claim();
  // A refusal drops the claim and reads the pot again, which makes two reads. After another error
  // the claim stays stored and the read by `load` is the only one.
  expect([stored.size, read.mock.calls.length]).toEqual([open, open ? 1 : 2]);
});

test('an answer to another claim settles nothing', async () => {
  const claim = async () => ({ operationId: 'cashback_other', claimedCoins: '1', replayed: false });
  const { flow } = makeFlow({ claim });
  await flow.load();
  await flow.claim();
  // The wrong id raises an error that isn't among the refusals, so the claim stays open to be
  // repeated.
  expect(flow.pending?.operationId).toBe(OPERATION);
});

test.each([
  { why: 'keeps nothing', storage: { getItem: () => null, setItem: () => {}, removeItem: () => {} } },
  {
    why: 'holds a damaged claim',
    storage: {
      // Without its first letter the id no longer fits the pattern.
      getItem: () => JSON.stringify({ operationId: OPERATION.slice(1), expectedVersion: 3, createdAt: 1 }),
      setItem: () => {},
      removeItem: () => {},
    },
  },
])('nothing is claimed with a store that $why', async ({ storage }) => {
  const { flow, claim } = makeFlow({ storage });
  await flow.load();
  await flow.claim();
  // The store that keeps nothing is found out when the claim is read back, the damaged one as soon
  // as the flow is made. Either way it stops before the request.
  expect([claim.mock.calls.length, flow.storageBlocked, flow.canClaim]).toEqual([0, true, false]);
});

test.each([{ unitScale: 1000 }, { rateBps: 50 }, { remainderUnits: 10000 }, { pendingCoins: '1.5' }, { history: {} }])(
  'a pot with %o is refused, and the last good one stays',
  async (fault) => {
    const { flow, read } = makeFlow();
    await flow.load();
    // Only the second read is faulty. The summary is assigned after the check has passed, so
    // version 3 stays.
    read.mockResolvedValueOnce(pot(fault));
    await flow.load();
    expect([flow.summary?.version, flow.message]).toEqual([3, '返水暂时无法读取，请稍后重试。']);
  },
);

test('the history shows the latest claims first, three a page', () => {
  const history = [3, 1, 7, 2, 5, 4, 6].map((at) => entry(OPERATION, at));
  const page = (number: number) => cashbackHistoryPage(history, number).entries.map(({ at }) => at);
  // Seven claims fill pages 0 to 2, so page 5 becomes 2 and page -1 becomes 0.
  expect([page(0), page(2), page(5), page(-1)]).toEqual([[7, 6, 5], [1], [1], [7, 6, 5]]);
  expect(cashbackHistoryPage([], 0)).toMatchObject({ page: 0, pages: 1, total: 0 });
});

test('amounts and times read as the player expects', () => {
  const amounts = ['15000', '10000', '0', '1', '100000000000', '12345678901'];
  expect(amounts.map((units) => cashbackCoins(units, 10000))).toEqual([
    '1.5',
    '1',
    '0',
    '0.0001',
    '10,000,000',
    '1,234,567.8901',
  ]);
  // Without a scale the digits are whole coins and are merely grouped.
  expect([cashbackCoins('1234567'), cashbackRemainder(2500), cashbackRemainder(0)]).toEqual(['1,234,567', '0.25', '0']);
  // Months count from 0 in a Date, so 2 is March.
  expect([claimTime(new Date(2026, 2, 4, 5, 6).getTime()), claimTime(NaN)]).toEqual(['03-04 05:06', '时间待确认']);
});
