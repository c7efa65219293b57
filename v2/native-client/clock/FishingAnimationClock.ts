import { pagePlatform } from '../../client/keel/platform';
import type { ServerMs } from '../../src/records/authority';

const SLOWEST_SAMPLE_MS = 2000;
const MOST_CORRECTION_MS = 2000;
/** How much faster or slower than time itself the estimate may run. */
const MOST_DRIFT = 0.03;

const clamp = (value: number, limit: number) => Math.max(-limit, Math.min(limit, value));

/**
 * The server's time between its rare samples. It runs on the device's monotonic clock, works every difference in slowly,
 * and never goes back.
 */
export class FishingAnimationClock {
  private time: ServerMs = 0;
  private tickAt = 0;
  private initialized = false;
  private correction = 0;

  constructor(private readonly monotonic: () => number = () => performance.now()) {}

  reset(serverAt: ServerMs, roundTripMs = 0): void {
    this.time = serverAt + Math.max(0, roundTripMs) / 2;
    this.tickAt = this.monotonic();
    this.correction = 0;
    this.initialized = true;
  }

  observe(serverAt: ServerMs, roundTripMs: number): void {
    if (!Number.isFinite(serverAt) || !(roundTripMs >= 0 && roundTripMs <= SLOWEST_SAMPLE_MS)) return;
    if (!this.initialized) return this.reset(serverAt, roundTripMs);
    this.correction = clamp(serverAt + roundTripMs / 2 - this.now(), MOST_CORRECTION_MS);
  }

  /** The device's calendar time until the first sample. */
  now(): ServerMs {
    if (!this.initialized) return pagePlatform.wallNow();
    const reading = this.monotonic();
    const elapsed = Math.max(0, reading - this.tickAt);
    this.tickAt = reading;
    const step = clamp(this.correction, MOST_DRIFT * elapsed);
    this.correction -= step;
    this.time += elapsed + step;
    return this.time;
  }
}
