/*
 * Runs the watch on fake timers over a stubbed window whose `tidewynWaiting` reads the global one,
 * so that what `awaitServer` and `hear` write is what the watch sums up. The tests let seconds
 * pass and compare what was told.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { awaitServer, hear, watchSilence } from './silence';

/** A page of ours inside the client's, beside one from elsewhere. */
const inner = { tidewynWaiting: { awaited: 0, heard: 0 }, length: 0 };
const client = {
  get tidewynWaiting() {
    return (globalThis as unknown as Window).tidewynWaiting;
  },
  length: 2,
  0: inner,
  // Acts as a page from elsewhere: reading it throws, and what was summed before it, frame 0
  // included, must still count.
  get 1(): never {
    throw new Error('SecurityError');
  },
};

let told: boolean[];
let endWatch: () => void;

beforeEach(() => {
  vi.useFakeTimers();
  vi.stubGlobal('window', client);
  // Tests that share the process may still wait for something.
  vi.stubGlobal('tidewynWaiting', { awaited: 0, heard: 0 });
  told = [];
  endWatch = watchSilence((isSilent) => told.push(isSilent));
});
afterEach(() => {
  endWatch();
  vi.useRealTimers();
  vi.unstubAllGlobals();
});

const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1000);

test('a silent line is told of while something is awaited, and no longer', async () => {
  await pass(60);
  let answer = () => {};
  void awaitServer(new Promise<void>((resolve) => (answer = resolve)));
  for (let piece = 0; piece < 5; piece++) {
    hear();
    await pass(2);
  }
  // The check after each `hear` sets the count to 0, and the three left in its two seconds stay
  // below six; two seconds more bring it to seven.
  expect(told).toEqual([]);
  await pass(2);
  expect(told).toEqual([true]);
  hear();
  await pass(1);
  expect(told).toEqual([true, false]);
  answer();
  await pass(60);
  expect(told).toEqual([true, false]);
});

test('what the pages inside wait for counts, too', async () => {
  inner.tidewynWaiting.awaited = 1;
  await pass(4);
  inner.tidewynWaiting.heard += 1;
  await pass(1);
  inner.tidewynWaiting.awaited = 0;
  expect(told).toEqual([true, false]);
});
