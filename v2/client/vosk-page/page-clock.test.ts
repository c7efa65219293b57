import { afterEach, expect, test, vi } from 'vitest';
import { steadyPageClock } from './page-clock';

afterEach(() => void vi.restoreAllMocks());

test.each([
  { why: 'is set back by an hour', calendarMs: -3_600_000, livedMs: 100, seenMs: 100 },
  { why: 'is set ahead by an hour', calendarMs: 3_600_000, livedMs: 100, seenMs: 100 },
  { why: 'goes on while the machine sleeps', calendarMs: 20_000, livedMs: 0, seenMs: 20_000 },
])('a hosted game whose device’s clock $why sees the time pass that has passed', ({ calendarMs, livedMs, seenMs }) => {
  let [now, lived] = [1_700_000_000_000, 5000];
  vi.spyOn(Date, 'now').mockImplementation(() => now);
  vi.spyOn(performance, 'now').mockImplementation(() => lived);
  const restore = steadyPageClock();
  const before = Date.now();
  now += calendarMs;
  lived += livedMs;
  expect(Date.now() - before).toBe(seenMs);
  now += 50;
  lived += 50;
  expect(Date.now() - before).toBe(seenMs + 50);
  restore();
  expect(Date.now()).toBe(now);
});
