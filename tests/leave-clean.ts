import { afterAll, vi } from 'vitest';
// Whoever replaces one of its globals before it is there would take it away from all that follow.
import '../engine/page-globals';

/** Unit tests share a process: the next file begins with the true clock and the true globals. */
afterAll(() => {
  vi.useRealTimers();
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
});
