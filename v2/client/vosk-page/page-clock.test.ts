/*
 * Drives a `PageClock` with three hand-moved counters in place of `Date.now()`,
 * `performance.now()` and the server's time. Each test moves them apart, delivers messages, and
 * compares how far the replaced `Date.now()` has gone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { PageClock } from './page-clock';

const HOUR_MS = 3_600_000;

/** What the device's clock, the steady one and the server's count. */
let [now, lived, at] = [0, 0, 0];
let clock: PageClock;

const pass = (calendarMs: number, livedMs = calendarMs, serverMs = calendarMs) => {
  now += calendarMs;
  lived += livedMs;
  at += serverMs;
};
/**
 * A negative `ahead` makes a message that was told earlier than it is heard.
 */
const hear = (type = 'vosk.authority.state', ahead = 0) => clock.hear({ type, at: at + ahead });

beforeEach(() => {
  [now, lived, at] = [1_700_000_000_000, 0.3, 50];
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  vi.spyOn(performance, 'now').mockImplementation(() => lived);
  // Must come after the spies: the constructor reads both clocks and puts its own `Date.now` over
  // the mocked one.
  clock = new PageClock();
});

afterEach(() => void vi.restoreAllMocks());

/** The server's news come anew until they have told all that has passed, and the game has to see that. */
test.each([
  { why: 'whose device’s clock is set back', calendarMs: -HOUR_MS, livedMs: 100, news: [100], seenMs: 100 },
  { why: 'whose device’s clock is put right by 20 s', calendarMs: 20_000, livedMs: 100, news: [100], seenMs: 100 },
  { why: 'that slept, and its steady clock with it', calendarMs: 20_000, livedMs: 0, news: [20_000], seenMs: 20_000 },
  {
    why: 'that slept, and hears one by one what was told meanwhile',
    calendarMs: 20_000,
    livedMs: 0,
    news: Array<number>(100).fill(200),
    seenMs: 20_000,
  },
  { why: 'whose line was held up', calendarMs: 5000, livedMs: 5000, news: [100, 4900], seenMs: 5000 },
])('a hosted game $why sees the time pass that has passed', ({ calendarMs, livedMs, news, seenMs }) => {
  // Two seconds of even news outlast `BUNCH_MS`, so from here a leap needs more than `SLEPT_MS`.
  for (let states = 0; states < 20; states++) {
    pass(100);
    hear();
  }
  const before = Date.now();
  // The server's share is held back here; the news below bring it piece by piece.
  pass(calendarMs, livedMs, 0);
  for (const serverMs of news) {
    pass(0, 0, serverMs);
    hear();
  }
  expect(Date.now() - before).toBe(seenMs);
  clock.stop();
  expect(Date.now()).toBe(now);
});

test('what a hosted game’s page had to wait for while it loaded has passed, and what is told ahead hasn’t', () => {
  const before = Date.now();
  hear('vosk.bridge.init', -1500);
  hear('vosk.authority.state', -400);
  hear('vosk.authority.source', 5000);
  // The state is 1100 ms fresher than the init (-400 against -1500); the source's time isn't
  // counted.
  expect(Date.now() - before).toBe(1100);
  pass(3000);
  hear();
  expect(Date.now() - before).toBe(4500);
  // From here on, earlier news are the line's luck.
  pass(1100);
  hear();
  // 300 ms earlier than the quickest is below `SLEPT_MS`, so nothing leaps.
  hear('vosk.authority.state', 300);
  expect(Date.now() - before).toBe(5600);
});

test('a game that starts slowly finds the time by its first news, also where an old state comes before the newest', () => {
  const before = Date.now();
  hear('vosk.bridge.init', -1500);
  pass(4000);
  hear('vosk.authority.state', -3000);
  hear();
  // 4000 ms lived plus the init's 1500 ms delay; the old state mustn't end the starting phase.
  expect(Date.now() - before).toBe(5500);
});
