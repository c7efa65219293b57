/*
 * Splits a settled total into coin piles, an optional ingot and an optional multiplier, and checks
 * and times the result. makeTreasureBowlPlan takes the multiplier out first, then the ingot, and
 * spreads what remains over the piles. validateTreasureBowlPlan puts the parts together again,
 * recomputes steps and running totals, and freezes its own copies; it also accepts plans that
 * carry a description in stakes. The delays follow from the order of steps in that plan.
 */
import { sum } from '../../numeric/sum';
import { integer, isRecord, requireValue } from '../../primitives';
import { isBonusMultiplier, planFields, requireSame, whole, type BonusMultiplier } from './plan';
import { treasureMultiplierTime } from './treasure-roll';

export type TreasureStep = 'collect' | 'ingot' | 'multiply' | 'complete';

/** How the authority divided a total that it describes itself. */
export interface TreasureDescription {
  readonly mode: 'ombrel-original-description-v1';
  readonly partition: 'deterministic-settled-total-not-original-weights';
  readonly stakeUnit: number;
}

/** The treasure bowl of 7003 ("SF_37"): coin piles, then perhaps an ingot and a multiplier. */
export interface TreasureBowlPlan {
  readonly schema: 1;
  readonly provenance: 'one-paid-award-presentation';
  readonly wins: readonly number[];
  /** 0 for no ingot. */
  readonly ingotWin: number;
  readonly multiplier: BonusMultiplier;
  readonly totalWin: number;
  /** The running totals that the player sees. */
  readonly summation: readonly number[];
  readonly steps: readonly TreasureStep[];
  readonly description?: TreasureDescription;
}

const MAX_PILES = 12;

/** Milliseconds. */
export const TREASURE_TIME = Object.freeze({
  intro: Math.ceil(((248 + 32) * 1000) / 30),
  collect: 6800,
  ingotReady: Math.ceil((19 * 1000) / 30 + 1000),
  picked: 4834,
  result: 2600,
});

/**
 * The order is fixed and "ingot" and "multiply" drop out when there is nothing to show, so a stage
 * number alone doesn't tell which step it is.
 */
function stepsFor(ingotWin: number, multiplier: number): TreasureStep[] {
  const steps: TreasureStep[] = ['collect'];
  if (ingotWin > 0) steps.push('ingot');
  if (multiplier > 1) steps.push('multiply');
  return [...steps, 'complete'];
}

/**
 * There is one total for each step before "complete": 70 coins, an ingot of 30 and ×10 read 70,
 * 100, 1000.
 */
function summationFor(coins: number, ingotWin: number, multiplier: number): number[] {
  const totals = [coins];
  if (ingotWin > 0) totals.push(coins + ingotWin);
  if (multiplier > 1) totals.push((coins + ingotWin) * multiplier);
  return totals;
}

/**
 * The first piles take the remainder, one each: 14 coins make two piles of 2 and ten of 1. Fewer
 * than 12 coins make piles of 1, and 0 coins make no piles, so no pile is ever empty.
 */
function evenly(coins: number): number[] {
  const piles = Math.min(MAX_PILES, coins);
  return Array.from({ length: piles }, (_, index) => Math.floor(coins / piles) + (index < coins % piles ? 1 : 0));
}

export function makeTreasureBowlPlan(
  totalWin: number,
  mode: 'coins' | 'full' = 'coins',
  multiplier = mode === 'full' && totalWin > 0 && totalWin % 10 === 0 ? 10 : 1,
  /** Piles are made of whole ones of these, where all that lies in them is. */
  smallest = 1,
): TreasureBowlPlan {
  whole(totalWin);
  const base = totalWin / multiplier;
  // A third goes to the ingot, rounded down but at least 1, and only from a base of 2 up, so that
  // a coin is left for the piles. A "full" total of 1000 gets ×10 by default: base 100, ingot 33,
  // coins 67.
  const ingotWin = mode === 'full' && base >= 2 ? Math.max(1, Math.floor(base / 3)) : 0;
  const coins = base - ingotWin;
  // The coins are counted in units of `smallest` only if they divide by it: 60 coins with 5 make
  // twelve piles of 5, while 67 coins fall back to single coins.
  const unit = coins % smallest === 0 ? smallest : 1;
  const wins = evenly(coins / unit).map((pile) => pile * unit);
  return validateTreasureBowlPlan({
    schema: 1,
    provenance: 'one-paid-award-presentation',
    wins,
    ingotWin,
    multiplier,
    totalWin,
    summation: summationFor(coins, ingotWin, multiplier),
    steps: stepsFor(ingotWin, multiplier),
  });
}

export function validateTreasureBowlPlan(value: unknown): TreasureBowlPlan {
  const plan = planFields(value, 'TREASURE_PLAN_INVALID');
  const { schema, provenance, multiplier } = plan;
  requireValue(schema === 1 && provenance === 'one-paid-award-presentation', 'TREASURE_PLAN_INVALID');
  const totalWin = whole(plan.totalWin);
  const ingotWin = whole(plan.ingotWin);
  requireValue(
    isBonusMultiplier(multiplier) && Array.isArray(plan.wins) && plan.wins.length <= MAX_PILES,
    'TREASURE_PLAN_INVALID',
  );
  const wins = plan.wins.map((win) => whole(win, 1));
  const coins = whole(sum(wins));
  // The piles and the ingot must give the total exactly; the parts are checked against it, never
  // adjusted to it.
  requireValue((coins + ingotWin) * multiplier === totalWin, 'TREASURE_TOTAL_MISMATCH');
  const parts = { wins, ingotWin, multiplier, totalWin };
  const description = plan.description === undefined ? undefined : describe(plan.description, parts);
  const steps = stepsFor(ingotWin, multiplier);
  const summation = summationFor(coins, ingotWin, multiplier);
  // Steps and running totals hold nothing of their own. They must equal what the amounts give, and
  // the recomputed arrays are the ones that go into the plan.
  requireSame(plan.steps, steps, 'TREASURE_STEPS_MISMATCH');
  requireSame(plan.summation, summation, 'TREASURE_STEPS_MISMATCH');
  return Object.freeze({
    schema,
    provenance,
    wins: Object.freeze(wins),
    ingotWin,
    multiplier,
    totalWin,
    summation: Object.freeze(summation),
    steps: Object.freeze(steps),
    ...(description && { description }),
  });
}

/** A described plan counts in stakes: 20 to 1000 in all, 1 to 5 a pile, 50 to 980 for the ingot. */
function describe(
  value: unknown,
  { wins, ingotWin, multiplier, totalWin }: Pick<TreasureBowlPlan, 'wins' | 'ingotWin' | 'multiplier' | 'totalWin'>,
): TreasureDescription {
  requireValue(isRecord(value), 'TREASURE_DESCRIPTION_INVALID');
  const { mode, partition } = value;
  requireValue(
    mode === 'ombrel-original-description-v1' && partition === 'deterministic-settled-total-not-original-weights',
    'TREASURE_DESCRIPTION_INVALID',
  );
  const stakeUnit = whole(value.stakeUnit, 1);
  // The multiplier is taken out before counting stakes: 3000 at ×3 with a stake of 10 is 100. As
  // twelve piles of 5 stakes hold at most 60, a larger total can pass only with an ingot.
  integer(totalWin / (stakeUnit * multiplier), 20, 1000);
  for (const win of wins) integer(win / stakeUnit, 1, 5);
  if (ingotWin > 0) integer(ingotWin / stakeUnit, 50, 980);
  return Object.freeze({ mode, partition, stakeUnit });
}

/** The least time before a step, counted from the step before it. */
export function treasureStepDelay(plan: TreasureBowlPlan, stage: number): number {
  whole(stage, 0, plan.steps.length - 1);
  switch (plan.steps[stage - 1]) {
    case 'collect':
      // The extra time before the ingot step brings this wait from 6800 to 8434 ms; without an
      // ingot the next step may come after 6800.
      return TREASURE_TIME.collect + (plan.steps[stage] === 'ingot' ? TREASURE_TIME.ingotReady : 0);
    case 'ingot':
      return TREASURE_TIME.picked;
    case 'multiply':
      return treasureMultiplierTime(plan.multiplier);
    // Only stage 0 gets here, having no step before it; it waits for the intro, 9334 ms.
    default:
      return TREASURE_TIME.intro;
  }
}
