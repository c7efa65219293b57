/*
 * Runs on from the authority's last time by the local monotonic clock, at most 200 ms ahead of it,
 * and eases towards each newer time.
 */
import type { ServerMs } from '../../../../v2/src/records/authority';

const FARTHEST_AHEAD = 200;
const JUMP = 500;
const STEP = 12;

/** The authority's time without jolts: what is late is caught up in small steps. */
export class Mirror7011OmbrelClock {
  private anchorAt: ServerMs;

  constructor(
    private latestAt: ServerMs,
    private anchorMono: number,
  ) {
    this.anchorAt = latestAt;
  }

  at(now: number): ServerMs {
    return Math.min(this.latestAt + FARTHEST_AHEAD, this.anchorAt + Math.max(0, now - this.anchorMono));
  }

  observe(at: ServerMs, now: number): void {
    if (at <= this.latestAt) return;
    const projected = this.at(now);
    const correction = at - projected;
    // A quarter of the error, at most 12 ms: 40 gives 10, 400 gives 12. Beyond 500 it jumps.
    const step = Math.max(-STEP, Math.min(STEP, correction / 4));
    this.anchorAt = Math.abs(correction) > JUMP ? at : projected + step;
    this.anchorMono = now;
    this.latestAt = at;
  }
}
