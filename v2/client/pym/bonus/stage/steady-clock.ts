import type { ServerMs } from '../../../../src/records/authority';

/** Corrections below this are waited out; the time stands still meanwhile. */
const LEAP_MS = 1000;

/**
 * The same clock, except that it never goes back. The room's time is corrected now and then, and the server's own may be
 * set back by hours: a game that waits for a moment must not wait for it twice.
 */
export function steadyClock(clock: () => ServerMs): () => ServerMs {
  let latest = -Infinity;
  let ahead = 0;
  return () => {
    const now = clock() + ahead;
    if (latest - now > LEAP_MS) ahead += latest - now;
    else latest = Math.max(latest, now);
    return latest;
  };
}
