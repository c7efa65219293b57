import type { ServerMs } from '../../src/records/authority';
import { FishingAnimationClock } from './FishingAnimationClock';

const RATE_WINDOW_MS = 1000;

/**
 * A room's frame clock on server time, read once at the start of each frame. While the room rests it stands still, and
 * afterwards goes on from there: nothing on the screen jumps.
 */
export class NativeAnimationClock {
  private readonly clock: FishingAnimationClock;
  private lastServerAt: ServerMs = 0;
  private frameAt: ServerMs = 0;
  private frameDelta = 0;
  private lastRaw: ServerMs = 0;
  /** All the time that passed while the room rested. */
  private skipped = 0;
  private frameCount = 0;
  private countedFrom = 0;
  private framesPerSecond = 0;

  constructor(monotonic: () => number = () => performance.now()) {
    this.clock = new FishingAnimationClock(monotonic);
  }

  /** Takes clock samples alone: the time in a receipt may be long past. */
  observe(serverAt: ServerMs, roundTripMs = 0): void {
    if (!Number.isFinite(serverAt) || serverAt < this.lastServerAt) return;
    this.lastServerAt = serverAt;
    this.clock.observe(serverAt, roundTripMs);
  }

  get serverAt(): ServerMs {
    return this.lastServerAt;
  }
  get ready(): boolean {
    return this.lastServerAt > 0;
  }
  /** The time of this frame, the same for everything that is drawn in it. */
  get at(): ServerMs {
    return this.frameAt;
  }
  /** Since the frame before. */
  get delta(): number {
    return this.frameDelta;
  }
  /** How far the picture is ahead of the last sample; behind it after a rest. */
  get drift(): number {
    return this.frameAt - this.lastServerAt;
  }
  get fps(): number {
    return this.framesPerSecond;
  }

  /** Begins a frame. `active`: the room is neither paused nor hidden. */
  frame(active = true): ServerMs {
    if (!this.ready) return 0;
    const raw = this.clock.now();
    const elapsed = Math.max(0, raw - (this.lastRaw || raw));
    this.lastRaw = raw;
    if (!active) {
      this.skipped += elapsed;
      this.frameDelta = 0;
      return this.frameAt;
    }
    const value = raw - this.skipped;
    this.frameDelta = this.frameAt ? Math.max(0, value - this.frameAt) : 0;
    this.frameAt = value;
    this.countFrame(value);
    return value;
  }

  private countFrame(at: ServerMs): void {
    this.frameCount += 1;
    this.countedFrom ||= at;
    const passed = at - this.countedFrom;
    if (passed < RATE_WINDOW_MS) return;
    this.framesPerSecond = Math.round((this.frameCount * 1000) / passed);
    this.frameCount = 0;
    this.countedFrom = at;
  }
}
