import { mean } from '../../src/numeric/sum';
import type { ServerMs } from '../../src/records/authority';

interface Heard {
  /** When the packet came, by the local clock. */
  readonly now: number;
  /** What it alone would make of the offset. */
  offset: number;
}

/** Packets of this time have a say. */
const MEMORY_MS = 600;
/** A difference is made up for over about this time. */
const EASE_MS = 250;
/** However long nothing has come, one packet makes up for no more. */
const MOST_SHARE = 0.3;
/** Packets so close to each other were held up together, the last of them the least. */
const BUNCH_MS = 8;
/** A packet this far off has no say. Where the latest ones agree for a while, the clocks or the line have changed. */
const FAR_MS = 150;
const AGREE_MS = 150;
/** Late ones have to agree for longer: what a silent line has held up does so, too, while it comes in. */
const AGREE_LATE_MS = 800;
/** No packet comes so early: the machine has slept, and its own clock with it. */
const SLEPT_MS = 2000;

const isNear = (a: number, b: number) => Math.abs(a - b) <= FAR_MS;

/**
 * The server's time minus the local one, told from packets that come unevenly. Fish and shots are drawn by this clock, so
 * it runs evenly itself. It expects packets a little later than most come: what they tell of lies ahead then, and a shot
 * has the time to reach what it hits.
 */
export class ServerClock {
  private offset = 0;
  private heard: Heard[] = [];
  /** Where the latest bunch of packets found the clock, and how long after the one before. */
  private found = { offset: 0, since: 0 };
  /** The first of the latest packets that agree on another time. */
  private strange: Heard | undefined;

  /** Takes the time as it is. */
  set(at: ServerMs, now: number): number {
    const offset = at - now;
    this.heard = [{ now, offset }];
    this.found = { offset, since: 0 };
    this.strange = undefined;
    return (this.offset = offset);
  }

  /** Brings the clock nearer to what the latest packets say. */
  follow(at: ServerMs, now: number): number {
    const last = this.heard.at(-1);
    if (!last || at - now > this.offset + SLEPT_MS) return this.set(at, now);
    const since = Math.abs(now - last.now);
    if (since < BUNCH_MS) last.offset = Math.max(last.offset, at - now);
    else {
      // Only now is the bunch before whole, whose first packets were the latest.
      if (this.hasChanged(last)) this.set(last.now + last.offset, last.now);
      this.heard.push({ now, offset: at - now });
      this.found = { offset: this.offset, since };
    }
    this.heard = this.heard.filter((each) => Math.abs(now - each.now) < MEMORY_MS);

    const { found } = this;
    const offsets = this.heard.map(({ offset }) => offset).filter((offset) => isNear(offset, found.offset));
    if (offsets.length === 0) return (this.offset = found.offset);
    const middle = mean(offsets);
    const spread = Math.sqrt(mean(offsets.map((offset) => (offset - middle) ** 2)));
    const share = Math.min(MOST_SHARE, found.since / EASE_MS);
    return (this.offset = found.offset + (middle - spread - found.offset) * share);
  }

  private hasChanged(latest: Heard): boolean {
    if (isNear(latest.offset, this.offset)) this.strange = undefined;
    else if (!this.strange || !isNear(latest.offset, this.strange.offset)) this.strange = latest;
    const agreeMs = latest.offset < this.offset ? AGREE_LATE_MS : AGREE_MS;
    return this.strange !== undefined && Math.abs(latest.now - this.strange.now) >= agreeMs;
  }
}

/** The clock of the entered room. */
export const serverClock = new ServerClock();
