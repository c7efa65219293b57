/** How fast the player's cannon may fire. Times are those of the device's steady clock. */
export class Pace {
  private since = -Infinity;
  private interval = 0;

  /** `least`: milliseconds between two shots that count from now on, whatever was said at the last one. */
  isDue(now: number, least = 0): boolean {
    return now >= this.since + Math.max(this.interval, least);
  }

  /** A shot goes out; the next one may follow so many ms later. One that is refused has used up its time too. */
  spend(now: number, interval: number): void {
    this.since = now;
    this.interval = interval;
  }

  /** The same wait begins anew, for games that count from the authority's answer. */
  restart(now: number): void {
    this.since = Math.max(this.since, now);
  }
}
