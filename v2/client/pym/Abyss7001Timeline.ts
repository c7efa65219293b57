import type { FishFrost } from '../../src/records/view-fish';

/** The abyss boss of 7001 swims four times, attacks once with a roar, and swims on. Seconds of animation time. */
const SWIM = 39 / 24;
const ATTACK = 38 / 24;
const SWIMS_BEFORE = 4;
const ATTACK_AT = SWIMS_BEFORE * SWIM;
const ATTACK_END = ATTACK_AT + ATTACK;
const ROAR_AT = ATTACK_AT + 18 / 24;
/** In every swim: a step on the way, and one at its end. */
const STEP_AT = 20 / 24;

/** Share of its own speed at which the boss's animation plays, free and frozen. */
const PACE = 0.5;
const FROZEN_PACE = 0.3;

/** A cue further apart from the last frame than this has been missed and stays silent. */
const LONGEST_FRAME = 0.5;

export interface AbyssPhase {
  label: 'swim' | 'atk';
  /** Seconds into that animation. */
  time: number;
  /** Number of the swim, counting on after the attack. */
  cycle: number;
  clock: number;
}

export type AbyssCue = 'roar' | 'walk';

/** The boss's age when it roars. */
export const abyss7001RoarAge = (scale = PACE): number => ROAR_AT / scale;

export function abyss7001Pose(ageSeconds: number, scale = PACE): AbyssPhase {
  const clock = Math.max(0, ageSeconds) * scale;
  if (clock >= ATTACK_AT && clock < ATTACK_END) return { label: 'atk', time: clock - ATTACK_AT, cycle: 0, clock };
  const before = clock < ATTACK_AT;
  const swum = before ? clock : clock - ATTACK_END;
  return { label: 'swim', time: swum % SWIM, cycle: (before ? 0 : SWIMS_BEFORE) + Math.floor(swum / SWIM), clock };
}

/** What the boss is heard doing between two frames, the roar first. */
export function abyss7001Events(previousAge: number | undefined, ageSeconds: number, scale = PACE): AbyssCue[] {
  if (previousAge === undefined || ageSeconds < previousAge || ageSeconds - previousAge > LONGEST_FRAME) return [];
  const [from, to] = [previousAge * scale, ageSeconds * scale];
  const crossed = (at: number) => from < at && at <= to;
  const cues: AbyssCue[] = crossed(ROAR_AT) ? ['roar'] : [];
  const last = Math.floor(to / SWIM) + 1;
  for (let cycle = Math.max(0, Math.floor(from / SWIM) - 2); cycle <= last; cycle++) {
    const start = cycle * SWIM + (cycle < SWIMS_BEFORE ? 0 : ATTACK);
    if (crossed(start + STEP_AT)) cues.push('walk');
    if (crossed(start + SWIM)) cues.push('walk');
  }
  return cues;
}

/** The boss's age as its animation sees it: frozen time passes more slowly. */
export function abyss7001VisualAge(
  seconds: number,
  frost: FishFrost | undefined,
  serverNow: number,
  normalScale = PACE,
  slowScale = FROZEN_PACE,
): number {
  if (!frost) return seconds;
  const { priorDelay, startedAt, until, speedFactor } = frost;
  const earlier = speedFactor < 1 ? priorDelay / (1 - speedFactor) : 0;
  const current = Math.max(0, Math.min(serverNow, until) - startedAt);
  return Math.max(0, seconds - ((earlier + current) / 1000) * (1 - slowScale / normalScale));
}
