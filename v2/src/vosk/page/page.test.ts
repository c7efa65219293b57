/*
 * Takes small page helpers through their edge cases: which fish may be locked, how much free time
 * is left, which exchange is pending and how a lock is taken off. Clocks, ids and the game object
 * are plain local values handed in by the tests. In the tests that keep state, later expectations
 * build on what earlier calls left behind, so their order matters.
 */
import { expect, test } from 'vitest';
import { WdExchangeRequests, wdOperationId } from './exchange-requests';
import { fishKey } from './fish-key';
import { freeRemainingMs } from './free-time';
import { VoskLockSelection } from './lock-selection';
import { clearPelkoLockSelection } from './pelko-lock';

test('a fish can be locked once it is there, and again after a refusal that a new wait outlives', () => {
  let now = 1000;
  const selection = new VoskLockSelection(() => now);
  const fish = { id: 'fish_1', generation: 1 };
  selection.observe(fish, { startsInMs: 0, visibleInMs: 1500 });
  // The longer delay counts, so the fish is ready at 1000 + 1500 = 2500: still refused at 2499,
  // allowed at exactly 2500.
  now += 1499;
  expect(selection.allows(fish)).toBe(false);
  now += 1;
  expect(selection.allows(fish)).toBe(true);
  selection.reject(fish);
  // The call that allowed the fish also deleted its wait, so news without a delay has no wait to
  // end and the refusal stays.
  selection.observe(fish, {});
  expect([selection.allows(fish), selection.allows({ ...fish, generation: 2 })]).toEqual([false, true]);
  // This stores a new wait under the same key. The next news ends it, and the refusal goes with
  // it, though the clock hasn't moved.
  selection.observe(fish, { startsInMs: 200 });
  selection.observe(fish, {});
  expect(selection.allows(fish)).toBe(true);
  selection.reject(fish);
  selection.prune((key) => key !== fishKey(fish));
  expect(selection.allows(fish)).toBe(true);
});

test.each([
  { expiresAt: 100_000, serverAt: 40_000, passed: 1500, left: 58_500 },
  { expiresAt: 240_000, serverAt: 40_000, passed: 0, left: 120_000 },
  { expiresAt: 41_000, serverAt: 40_000, passed: 1500, left: 0 },
  // The page's clock was set back.
  { expiresAt: 41_000, serverAt: 40_000, passed: -500, left: 1000 },
  { expiresAt: undefined, serverAt: 40_000, passed: 0, left: undefined },
])('of $expiresAt, told at $serverAt, $left ms are left after $passed', ({ expiresAt, serverAt, passed, left }) => {
  // The page's 5000 has nothing to do with the server's 40000; only differences within one clock
  // count. In the second row 200000 is cut to 120000.
  expect(freeRemainingMs(expiresAt, serverAt, 5000, 5000 + passed)).toBe(left);
  expect(() => freeRemainingMs('soon', serverAt, 5000, 5000)).toThrow('VOSK_FREE_CLOCK');
});

test('an unsettled exchange keeps its id and its amount', () => {
  let ids = 0;
  const requests = new WdExchangeRequests(() => wdOperationId(new Uint32Array([0, 0, 0, ++ids])));
  expect(() => requests.begin('0')).toThrow('WD_EXCHANGE_POINTS');
  const first = requests.begin('5')!;
  // The refused '0' used up no id, because points are checked before one is drawn.
  expect(first.operationId).toBe(`wd_${'1'.padStart(32, '0')}`);
  expect([requests.begin('5'), requests.finish('wd_2', true)]).toEqual([undefined, false]);
  // Unsettled, the request may be sent again but stays pending, which is why 6 points are refused
  // below.
  requests.finish(first.operationId, false);
  expect(() => requests.begin('6')).toThrow('WD_EXCHANGE_RETRY_SAME_POINTS');
  expect(requests.begin('5')).toEqual(first);
  requests.finish(first.operationId, true);
  expect(requests.begin('6')!.operationId).not.toBe(first.operationId);
});

test('a lock of 38003 is taken off wherever the game keeps it', () => {
  const cleared: unknown[] = [];
  const manual = { fishId: 17, flag: true };
  const automatic = {
    getLockFishData: () => '17',
    cleanLockdDataByTable: (seat: number) => cleared.push(seat),
  };
  const main = {
    _gameLogic: { _fishGameAutoAndLockData: automatic, _manualDoubleClickLock: manual },
    _fishSystem: { removeFishAimLockByLockId: (fishId: unknown) => cleared.push(fishId) },
  };
  clearPelkoLockSelection(main, 2, 16);
  // Fish 16 isn't the locked one, yet the fish system is told regardless. Emptying the list here
  // leaves just the next call's entries for the check below.
  expect([cleared.splice(0), manual.flag]).toEqual([[16], true]);
  clearPelkoLockSelection(main, 2, 17);
  expect([cleared, manual]).toEqual([[2, 17], { fishId: -1, flag: false }]);
  clearPelkoLockSelection({}, 2, 17);
});
