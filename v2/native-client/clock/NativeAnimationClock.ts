import type { ServerMs } from '../../src/records/authority';
import { FishingAnimationClock } from './FishingAnimationClock';

const RATE_WINDOW_MS = 1000;
/** No server time comes so early: the machine has slept, and its steady clock with it. */
const SLEPT_MS = 2000;

/**
 * A room's frame clock on server time, read once at the start of each frame. While the room rests, or the machine
 * sleeps, it stands still; afterwards it goes on from the newest server time, as the authority's fish do.
 */
export class NativeAnimationClock {
  private readonly clock: FishingAnimationClock;
  private lastServerAt: ServerMs = 0;
  /** When that came, on the device's steady clock. */
  private sampledAt = 0;
  private frameAt: ServerMs = 0;
  private frameDelta = 0;
  private isResting = false;
  private frameCount = 0;
  private countedFrom = 0;
  private framesPerSecond = 0;

  constructor(private readonly monotonic: () => number = () => performance.now()) {
    this.clock = new FishingAnimationClock(monotonic);
  }

  /** Takes clock samples alone: the time in a receipt may be long past. */
  observe(serverAt: ServerMs, roundTripMs = 0): void {
    if (!Number.isFinite(serverAt) || serverAt < this.lastServerAt) return;
    this.lastServerAt = serverAt;
    this.sampledAt = this.monotonic();
    if (this.frameAt && serverAt > this.clock.now() + SLEPT_MS) this.isResting = true;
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
  /** Since the frame before; nothing after a rest, so that what moves by it doesn't leap. */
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
    if (!active) {
      this.isResting = true;
      this.frameDelta = 0;
      return this.frameAt;
    }
    const wakes = this.isResting;
    if (wakes) this.clock.reset(this.lastServerAt + this.monotonic() - this.sampledAt);
    this.isResting = false;
    const value = Math.max(this.frameAt, this.clock.now());
    this.frameDelta = this.frameAt && !wakes ? value - this.frameAt : 0;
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
