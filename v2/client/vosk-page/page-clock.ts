import type { PageMessage } from './page';
import { replaceMember } from './replace';

const STATE = 'vosk.authority.state';
/** Their `at` is the room's time. That of others is an event's, which may lie ahead. */
const TELL_TIME: readonly string[] = ['vosk.bridge.init', STATE];
/** No news come so early: the machine has slept, and on many phones the steady clock with it. */
const SLEPT_MS = 2000;
/** What was told during a sleep comes one by one, each earlier than the last. So long after the earliest, that is over. */
const BUNCH_MS = 1000;

/**
 * Hosted games count by `Date.now()` how far a fish has come and when a cannon may fire. As long as this one runs, theirs
 * goes on evenly, however the device's clock is set, and leaps only over what the page has slept, or waited for at first.
 */
export class PageClock {
  private start = Date.now() - performance.now();
  /** What the server's time is ahead of the page's, as the quickest news have told it, and when they came. */
  private quickest = { ahead: -Infinity, heardAt: 0 };
  /** Until then nothing but the init has come, which may be old. */
  private firstStateAt = Infinity;
  /** How both stood before the news began to come earlier, and how much earlier is more than the line's luck. */
  private before: { readonly ahead: number; readonly start: number; readonly leastMs: number } | undefined;
  /** Gives the page its own clock back. */
  readonly stop = replaceMember(Date, 'now', () => Math.round(this.start + performance.now()));

  /** To be told of each message before anything in it is counted from now. */
  hear({ type, at }: PageMessage): void {
    if (!TELL_TIME.includes(type) || typeof at !== 'number') return;
    const heardAt = performance.now();
    const ahead = at - heardAt;
    if (type === STATE) this.firstStateAt = Math.min(this.firstStateAt, heardAt);
    if (ahead > this.quickest.ahead) this.quickest = { ahead, heardAt };
    // The first ones have waited for the page to load.
    this.before ??= { ahead, start: this.start, leastMs: 0 };
    const slept = this.quickest.ahead - this.before.ahead;
    if (slept > this.before.leastMs) this.start = this.before.start + slept;
    if (heardAt <= Math.max(this.quickest.heardAt, this.firstStateAt) + BUNCH_MS) return;
    this.before = { ahead: this.quickest.ahead, start: this.start, leastMs: SLEPT_MS };
  }
}
