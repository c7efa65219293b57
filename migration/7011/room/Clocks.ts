import { director } from '../../../hosted/engine';
import type { ServerMs } from '../../../v2/src/records/authority';

/** The page's own time, which never rests. */
export const monotonicNow = (): number => performance.now();

/** Milliseconds of all frames so far: animations, and what goes with them, rest when the game is halted. */
export const presentationNow = (): number => director.totalTime;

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
