import { prefersStillness } from '../../../../../client/src/platform/prefers-stillness';
import { RecentMap } from '../../../../src/projection/recent';
import type { PackTables } from '../../../../src/pym/capture/dispatch';
import type { ServerMs } from '../../../../src/records/authority';
import type { Point } from '../../../../src/records/geometry';
import type { FishFrost } from '../../../../src/records/view-fish';
import type { BackgroundPose } from '../../../battle-base/records';
import { abyss7001Events, abyss7001VisualAge } from '../../Abyss7001Timeline';
import { backgroundShakePlans, type ShakePlan } from './shake-plans';
import { RESTING, sampleBackgroundShake } from './shake-pose';

/**
 * Shakes the sea as a row of the pack's `Effect` table says, once for each key. `self`: the player's own, or shown as if
 * it were. `at`: local time at which the effect begins; in the past, the shake is joined on its way. `range` counts for
 * the abyss boss's shakes only. Never fails.
 */
export type ShakeCue = (effect: number, key: string, self: boolean, at: number, range?: number) => void;

interface Waiting extends ShakePlan {
  readonly key: string;
  readonly start: number;
  readonly range: number | undefined;
}

const MOST_WAITING = 64;
const STEP_EFFECT = 4;
const ROAR_EFFECT = 5;
const STEP_RANGE = 6;
const FAINTEST = 0.3;

/** Moves the sea when something big happens: one shake at a time, and the newest wins. */
export class PymBackgroundShake {
  queued = 0;
  played = 0;
  duplicates = 0;
  suppressed = 0;
  private readonly seen = new RecentMap<string, true>(2048);
  private waiting: Waiting[] = [];
  private active: Waiting | undefined;
  private readonly bossAges = new RecentMap<string, number>(64);
  private moved = false;

  constructor(
    private readonly tables: () => PackTables,
    private readonly apply: (pose: BackgroundPose) => void,
    /** Asked every time, as players may change their mind. */
    private readonly reducedMotion = prefersStillness,
  ) {}

  readonly cue: ShakeCue = (effect, key, self, at, range) => {
    for (const plan of backgroundShakePlans(this.tables(), effect, self)) {
      const planKey = `${key}:${effect}:${plan.row.id}`;
      if (this.seen.has(planKey)) {
        this.duplicates += 1;
        continue;
      }
      this.seen.set(planKey, true);
      if (this.reducedMotion()) {
        this.suppressed += 1;
        continue;
      }
      this.waiting = [...this.waiting, { ...plan, key: planKey, start: at + plan.delay, range }].slice(-MOST_WAITING);
      this.queued += 1;
    }
  };

  /** Each step and roar of the 7001 abyss boss is felt, the more the nearer he is to the middle. */
  observeAbyss(
    fishId: string,
    seconds: number,
    position: Point,
    frost: FishFrost | undefined,
    serverNow: ServerMs,
    now: number,
  ): void {
    const age = abyss7001VisualAge(seconds, frost, serverNow);
    const before = this.bossAges.get(fishId);
    this.bossAges.set(fishId, age);
    const distance = Math.hypot(position.x - 640, position.y - 360);
    const closeness = Math.min(1, Math.max(FAINTEST, (960 - distance * 0.75) / 960));
    for (const event of abyss7001Events(before, age)) {
      const key = `${fishId}:${event}:${age}`;
      if (event === 'roar') this.cue(ROAR_EFFECT, key, true, now);
      else this.cue(STEP_EFFECT, key, true, now, STEP_RANGE * closeness);
    }
  }

  tick(now: number): void {
    if ((this.active || this.waiting.length > 0) && this.reducedMotion()) {
      this.waiting = [];
      this.active = undefined;
    }
    this.startDue(now);
    const { active } = this;
    const pose = active ? sampleBackgroundShake(active.row, now - active.start, active.key, active.range) : RESTING;
    if (!pose.active) {
      this.active = undefined;
      return this.rest();
    }
    this.moved = true;
    this.apply(pose);
  }

  /** Of several that are due, all but the latest are over before they began. */
  private startDue(now: number): void {
    if (!this.waiting.some(({ start }) => start <= now)) return;
    const due = this.waiting.filter(({ start }) => start <= now);
    this.waiting = this.waiting.filter(({ start }) => start > now);
    this.active = due.reduce((latest, each) => (each.start >= latest.start ? each : latest));
    this.played += 1;
  }

  rest(): void {
    if (this.moved) this.apply(RESTING);
    this.moved = false;
  }

  clear(): void {
    this.waiting = [];
    this.active = undefined;
    this.seen.clear();
    this.bossAges.clear();
    this.moved = true;
    this.rest();
  }
}
