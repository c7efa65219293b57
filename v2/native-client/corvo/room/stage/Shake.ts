/*
 * Moves the fish layer for a moment after a hit or a strike. Both just note the time on the clock
 * of the shows, and tick() works out the offset from it, which is zero when effects are off or
 * stillness is preferred.
 */
import { prefersStillness } from '../../../../../client/src/platform/prefers-stillness';
import type { CorvoPond } from '../CorvoPond';

const HIT_SECONDS = 0.35;
const STEP_SECONDS = 0.05;
/** Where the pond stands from step to step while lightning strikes. */
// prettier-ignore
const STRIKE = [[0, 0], [5, 7], [-6, 7], [-13, 3], [3, -6], [-5, 5], [2, -8], [-8, -10], [3, 10], [0, 0]] as const;

/** Lets the fish shake when something great happens. */
export class Shake {
  private hitAt = -Infinity;
  private strikeAt = -Infinity;

  constructor(private readonly pond: CorvoPond) {}

  hit(): void {
    this.hitAt = this.pond.shows.now;
  }

  strike(): void {
    this.strikeAt = this.pond.shows.now;
  }

  tick(): void {
    const { shows, layers, settings } = this.pond;
    const [x, y] = settings.effects && !prefersStillness() ? this.offset(shows.now) : [0, 0];
    layers.fish.at(x, y);
  }

  private offset(now: number): readonly [x: number, y: number] {
    // A strike goes before a hit. At 0.075 seconds `place` is 1.5, halfway from [5, 7] to [-6, 7],
    // which gives [0.5, 7] as x is negated.
    const place = (now - this.strikeAt) / STEP_SECONDS;
    const at = Math.floor(place);
    const [from, to] = [STRIKE[at], STRIKE[at + 1]];
    if (from && to) {
      const share = place - at;
      return [-(from[0] + (to[0] - from[0]) * share), from[1] + (to[1] - from[1]) * share];
    }
    const s = (now - this.hitAt) / HIT_SECONDS;
    if (s >= 1) return [0, 0];
    const swing = 7 * Math.sin(10 * Math.PI * s) * (1 - s);
    return [swing, -0.35 * swing];
  }
}
