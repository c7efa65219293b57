import type { PageMessage } from './page';
import { replaceMember } from './replace';

/** No news come so early: the machine has slept, and on many phones the steady clock with it. */
const SLEPT_MS = 2000;

/**
 * Hosted games count by `Date.now()` how far a fish has come and when a cannon may fire. As long as this one runs, theirs
 * goes on evenly, however the device's clock is set, and leaps only over what the page has slept.
 */
export class PageClock {
  private start = Date.now() - performance.now();
  /** What the server's time is ahead of the page's, as the quickest news have told it. */
  private ahead: number | undefined;
  /** Gives the page its own clock back. */
  readonly stop = replaceMember(Date, 'now', () => Math.round(this.start + performance.now()));

  /** To be told of each message before anything in it is counted from now. */
  hear({ at }: PageMessage): void {
    if (typeof at !== 'number') return;
    const ahead = at - performance.now();
    this.ahead ??= ahead;
    if (ahead > this.ahead + SLEPT_MS) this.start += ahead - this.ahead;
    this.ahead = Math.max(this.ahead, ahead);
  }
}
