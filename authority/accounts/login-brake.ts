import { requireValue } from '../../v2/src/primitives';
import { RecentMap } from '../../v2/src/projection/recent';
import type { Clock } from '../clock';

const FREE_TRIES = 3;
const LONGEST_WAIT_MS = 60_000;
const FORGOTTEN_AFTER_MS = 15 * 60_000;

interface Tries {
  count: number;
  last: number;
}

/** Slows down guessing: after a few wrong passwords, each further try has to wait twice as long as the one before. */
export class LoginBrake {
  private readonly tries = new RecentMap<string, Tries>(10_000);

  constructor(private readonly clock: Clock) {}

  /** Counts a try before its password is looked at, so that many at once gain nothing. */
  start(key: string): void {
    const now = this.clock();
    const known = this.tries.get(key);
    const quiet = known ? now - known.last : Infinity;
    const count = known && quiet < FORGOTTEN_AFTER_MS ? known.count : 0;
    const wait = count < FREE_TRIES ? 0 : Math.min(LONGEST_WAIT_MS, 1000 * 2 ** (count - FREE_TRIES));
    requireValue(quiet >= wait, 'LOGIN_TOO_OFTEN');
    this.tries.set(key, { count: count + 1, last: now });
  }

  passed(key: string): void {
    this.tries.delete(key);
  }
}
