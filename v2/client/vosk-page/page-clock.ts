import { replaceMember } from './replace';

/** No fish that was there before a longer sleep is there after it. */
const LONGEST_SLEEP_MS = 60_000;

/**
 * Hosted games count by `Date.now()` how far a fish has come and when a cannon may fire. From here on it goes on evenly in
 * their page while the device's clock is set, and jumps ahead only as a machine does that has slept for a moment. Returns
 * what gives the page its own clock back.
 */
export function steadyPageClock(): () => void {
  const calendar = Date.now;
  let read = calendar();
  let readAt = performance.now();
  let ahead = 0;
  return replaceMember(Date, 'now', () => {
    const now = calendar();
    const at = performance.now();
    const passed = now - read;
    const lived = Math.round(at - readAt);
    if (passed < 0 || passed > lived + LONGEST_SLEEP_MS) ahead += lived - passed;
    read = now;
    readAt = at;
    return now + ahead;
  });
}
