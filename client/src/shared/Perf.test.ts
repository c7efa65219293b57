/*
 * Drives the frame log with a hand-moved clock and reads back the lines it writes to the console.
 * The log's state lives in its module and carries over between tests, so each begins by emptying
 * it.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { flush, perfBegin, perfCount, perfEnd, perfFrame, perfNote } from './Perf';

let now = 10_000;
const log = vi.spyOn(console, 'log').mockImplementation(() => {});
vi.spyOn(performance, 'now').mockImplementation(() => now);

function frameAfter(ms: number): void {
  now += ms;
  perfFrame();
}

/** The parts of the lines written since the last call. */
const lines = () => log.mock.calls.splice(0).map(([line]) => String(line).replace('[perf] ', '').split(' | '));

beforeEach(() => {
  perfFrame();
  flush();
  lines();
});
// Puts the clock past the two-second report time, so the next test's first frame starts a fresh
// interval.
afterEach(() => void (now += 10_000));

test('a line tells how frame times are spread, sections cost and counters stand', () => {
  // 2 and 1 are too short to count. Sorted, 16, 16.5, 17 and 33 remain: p50 takes index 2, p95
  // index 3.
  for (const delta of [33, 16, 17, 16.5, 2, 1]) frameAfter(delta);
  for (const cost of [1, 2.5]) {
    const start = perfBegin();
    now += cost;
    perfEnd('draw', start);
  }
  perfCount('fish', 3);
  perfNote('depth', true);
  flush();
  // Counters and frames are gone after one flush; notes stay, even into the next test.
  flush();
  expect(lines()).toEqual([
    [
      expect.stringMatching(/^frame n=4 p50=17\.0 p95=33\.0 max=33\.0 vexa=\d+\.\d$/),
      'draw avg=1.75ms max=2.50ms n=2',
      'fish n=3',
      'depth=true',
    ],
    ['depth=true'],
  ]);
});

test('a line comes every two seconds, and a pause counts as one long frame', () => {
  // 800 frames of 2.5 ms fill 2000 ms; the other 300 wait for the flush below.
  for (let frame = 0; frame < 1100; frame++) frameAfter(2.5);
  expect(lines().map(([frames]) => /n=\d+/.exec(frames!)![0])).toEqual(['n=800']);
  flush();
  lines();
  now += 3000;
  perfFrame();
  expect(lines()).toEqual([[expect.stringContaining('n=1 p50=3000.0'), 'depth=true']]);
});
