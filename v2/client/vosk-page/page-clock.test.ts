import { afterEach, expect, test, vi } from 'vitest';
import { PageClock } from './page-clock';

afterEach(() => void vi.restoreAllMocks());

const HOUR_MS = 3_600_000;

/** Between two messages: what the device's clock, the steady one and the server's count, and what the game has to see. */
test.each([
  { why: 'whose device’s clock is set back', calendarMs: -HOUR_MS, livedMs: 100, serverMs: 100, seenMs: 100 },
  { why: 'whose device’s clock is put right by 20 s', calendarMs: 20_000, livedMs: 100, serverMs: 100, seenMs: 100 },
  { why: 'that slept, and its steady clock with it', calendarMs: 20_000, livedMs: 0, serverMs: 20_000, seenMs: 20_000 },
  { why: 'whose line was held up', calendarMs: 5000, livedMs: 5000, serverMs: 100, seenMs: 5000 },
])('a hosted game $why sees the time pass that has passed', ({ calendarMs, livedMs, serverMs, seenMs }) => {
  let [now, lived, at] = [1_700_000_000_000, 0.3, 50];
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  vi.spyOn(performance, 'now').mockImplementation(() => lived);
  const clock = new PageClock();
  const hear = () => clock.hear({ type: 'vosk.authority.state', at });
  hear();
  const before = Date.now();
  now += calendarMs;
  lived += livedMs;
  at += serverMs;
  hear();
  expect(Date.now() - before).toBe(seenMs);
  // What was held up comes with the next news.
  at += seenMs - serverMs;
  hear();
  expect(Date.now() - before).toBe(seenMs);
  clock.stop();
  expect(Date.now()).toBe(now);
});
