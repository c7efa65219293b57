/*
 * Builds, checks and times the plan for a wheel of ten amounts. makeRoulettePlan divides the
 * multiplier out of a total that is already settled, picks the winning sector from a tag and fills
 * the other sectors from the candidates. Its result goes through validateRoulettePlan, which also
 * takes plans of unknown origin and gives back a frozen copy. rouletteStepDelay then reads that
 * plan to tell how long each step must wait, with the spin's own length taken from the wheel's
 * motion.
 */
import { requireValue } from '../../primitives';
import { isBonusMultiplier, planFields, requireSame, whole, type BonusMultiplier } from './plan';
import { rouletteSpinDuration } from './roulette-wheel';

export type RouletteStep = 'spin' | 'stopped' | 'multiply' | 'complete';

/** The roulette of 7003 ("SF_34"): a wheel of ten amounts, then perhaps a multiplier. */
export interface RoulettePlan {
  readonly schema: 1;
  readonly provenance: 'one-paid-award-presentation';
  readonly prizeUnit: 'fish-coins';
  readonly betCoins: number;
  readonly totalWin: number;
  /** What the wheel stops on; times the multiplier it is the total. */
  readonly baseWin: number;
  readonly multiplier: BonusMultiplier;
  readonly showWins: readonly number[];
  readonly winningIndex: number;
  readonly steps: readonly RouletteStep[];
}

const SECTORS = 10;

/** Milliseconds. */
export const ROULETTE_TIME = Object.freeze({
  ready: 2500,
  click: 1000,
  settle: 300,
  stopped: 2250,
  critical: Math.ceil((10 / 24 + 95 / 30 + 45 / 30 + 12 / 30) * 1000 + 1300),
  result: 2400,
});

const stepsFor = (multiplier: number): RouletteStep[] =>
  multiplier > 1 ? ['spin', 'stopped', 'multiply', 'complete'] : ['spin', 'stopped', 'complete'];

/** The tag, an event number or a fish id, picks the winning sector, so that everybody sees the same wheel. */
function sectorOf(tag: string): number {
  // The `>>> 0` keeps the hash an unsigned 32-bit number, so the remainder can't be negative. For
  // the tag "12" the hash goes 49, then 49 × 31 + 50 = 1569, which gives sector 9.
  let hash = 0;
  for (const character of tag) hash = (Math.imul(hash, 31) + character.charCodeAt(0)) >>> 0;
  return hash % SECTORS;
}

export function makeRoulettePlan(
  totalWin: number,
  betCoins: number,
  candidates: readonly number[],
  tag: string,
  multiplier = 1,
): RoulettePlan {
  whole(totalWin);
  whole(betCoins);
  // The remainder is tested before the division below, so that `baseWin` comes out whole: 600 at
  // ×3 gives 200, while 500 at ×3 is refused.
  requireValue(isBonusMultiplier(multiplier) && totalWin % multiplier === 0, 'ROULETTE_TOTAL_MISMATCH');
  const baseWin = totalWin / multiplier;
  const values = [...new Set(candidates.map((candidate) => whole(candidate)))];
  // The base win goes in front when no candidate equals it, so `values` is never empty and the
  // remainder by its length below is defined even without candidates.
  if (!values.includes(baseWin)) values.unshift(baseWin);
  requireValue(values.length <= 25, 'ROULETTE_CANDIDATES_INVALID');
  const winningIndex = sectorOf(tag);
  // The values repeat around the wheel and the winning sector is overwritten. With values 50, 20,
  // 10, a base win of 50 and winning index 4, the sectors read 50, 20, 10, 50, 50, 10, 50, 20, 10,
  // 50. Other sectors may thus show the winning amount too, and values past the tenth don't
  // appear.
  const showWins = Array.from({ length: SECTORS }, (_, index) =>
    index === winningIndex ? baseWin : values[index % values.length],
  );
  return validateRoulettePlan({
    schema: 1,
    provenance: 'one-paid-award-presentation',
    prizeUnit: 'fish-coins',
    betCoins,
    totalWin,
    baseWin,
    multiplier,
    showWins,
    winningIndex,
    steps: stepsFor(multiplier),
  });
}

export function validateRoulettePlan(value: unknown): RoulettePlan {
  const plan = planFields(value, 'ROULETTE_PLAN_INVALID');
  const { schema, provenance, prizeUnit, multiplier, showWins } = plan;
  requireValue(
    schema === 1 && provenance === 'one-paid-award-presentation' && prizeUnit === 'fish-coins',
    'ROULETTE_PLAN_INVALID',
  );
  const betCoins = whole(plan.betCoins);
  const totalWin = whole(plan.totalWin);
  const baseWin = whole(plan.baseWin);
  const winningIndex = whole(plan.winningIndex, 0, SECTORS - 1);
  requireValue(isBonusMultiplier(multiplier) && baseWin * multiplier === totalWin, 'ROULETTE_TOTAL_MISMATCH');
  requireValue(Array.isArray(showWins) && showWins.length === SECTORS, 'ROULETTE_SECTORS_INVALID');
  const sectors = showWins.map((win) => whole(win));
  requireValue(sectors[winningIndex] === baseWin, 'ROULETTE_WINNER_MISMATCH');
  // The steps follow from the multiplier alone; the caller's list is only compared with them, and
  // the frozen plan carries this fresh array.
  const steps = stepsFor(multiplier);
  requireSame(plan.steps, steps, 'ROULETTE_STEPS_MISMATCH');
  return Object.freeze({
    schema,
    provenance,
    prizeUnit,
    betCoins,
    totalWin,
    baseWin,
    multiplier,
    showWins: Object.freeze(sectors),
    winningIndex,
    steps: Object.freeze(steps),
  });
}

/** The least time before a step, counted from the step before it. `choice` is the pointer taken at the spin. */
export function rouletteStepDelay(plan: RoulettePlan, stage: number, choice?: number): number {
  whole(stage, 0, plan.steps.length - 1);
  if (stage === 0) return ROULETTE_TIME.ready;
  if (stage === 1) {
    return ROULETTE_TIME.click + rouletteSpinDuration(plan.winningIndex, whole(choice)) + ROULETTE_TIME.settle;
  }
  // Stage 2 follows "stopped" whether it is "multiply" or "complete". Stage 3 exists only with a
  // multiplier and waits for the critical's 6784 ms.
  return stage === 2 ? ROULETTE_TIME.stopped : ROULETTE_TIME.critical;
}
