import type { ServerMs } from '../../../v2/src/records/authority';

/** The page's own time, which never rests. */
export const monotonicNow = (): number => performance.now();

/** What the authority's clock says now: its last word, and the time since. */
export class AuthorityClock {
  private heard = monotonicNow();

  constructor(private at: ServerMs) {}

  now(): ServerMs {
    return this.at + Math.max(0, monotonicNow() - this.heard);
  }

  set(at: ServerMs): void {
    this.at = at;
    this.heard = monotonicNow();
  }
}
