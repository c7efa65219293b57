import type { ServerMs } from '../../src/records/authority';
import { NativeAnimationClock } from '../clock/NativeAnimationClock';

/** What the room knows of the server's time. */
export class RoomTime {
  /** The latest time that the server has told, and when that came on the device's steady clock. */
  serverAt: ServerMs = 0;
  receivedAt = 0;
  /** Runs evenly between the news; `at` is the server's time of the frame that is drawn. */
  readonly animation: NativeAnimationClock;

  constructor(readonly now: () => number = () => performance.now()) {
    this.animation = new NativeAnimationClock(now);
  }

  /** False for a time that is older than what is known. */
  observe(at: ServerMs): boolean {
    if (!Number.isFinite(at) || at < this.serverAt) return false;
    this.serverAt = at;
    this.receivedAt = this.now();
    this.animation.observe(at);
    return true;
  }
}
