/*
 * Lays out a settled total as a row of drawn balls, and checks and times that row. makeTorvanePlan
 * works backwards from the total: it finds a multiplier that divides it, then balls and dragon
 * amounts that give the rest. torvanePlan derives the remaining fields from the balls, and
 * validateTorvanePlan recomputes them all the same, so that a plan from elsewhere meets the same
 * rules. The delays are read from the finished plan, where step i is the pick of ball i as long as
 * there are balls left.
 */
import { sum } from '../../numeric/sum';
import { isInteger, requireValue } from '../../primitives';
import { exactSum, planFields, requireSame, whole } from './plan';

/** "SF_18" follows a capture by a paid cannon and may show balls that are upgraded. */
export type TorvaneCode = 'SF_05' | 'SF_18';
export type TorvaneStep = 'pick' | 'gather' | 'credit' | 'multiply' | 'complete';

/**
 * The stone pick of 7004: each pick draws a ball, until a dragon has been drawn twice. Ball 0 counts for every dragon,
 * 1 to 5 for that dragon, 6 to 9 multiply the award by 2 to 5.
 */
export interface TorvanePlan {
  readonly schema: 1;
  readonly provenance: 'settled-total-presentation-v1';
  readonly code: TorvaneCode;
  readonly drawBallNumber: number;
  readonly awardOrder: readonly number[];
  /** The balls as they first appear; one that differs from `awardOrder` is upgraded before the player's eyes. */
  readonly awardOrderBegin?: readonly number[];
  readonly dragonWins: readonly number[];
  readonly multiplier: number;
  readonly totalWin: number;
  readonly steps: readonly TorvaneStep[];
}

const DRAGONS = 5;
const ANY_DRAGON = 0;
/** Ball b from here on multiplies by b − 4. */
const FIRST_MULTIPLIER_BALL = 6;
/**
 * The highest ball sets the largest single multiplier: ×5 for "SF_18", ×3 for the other code.
 * plainMultiplier keeps to the same limits.
 */
const highestBall = (code: TorvaneCode): number => (code === 'SF_18' ? 9 : 7);

/**
 * Multiplier balls multiply each other and count for no dragon: 6, 8, 9, 5, 5 gives 2 × 4 × 5 = 40
 * and a count of two for the fifth dragon only.
 */
export function torvaneCounts(balls: readonly number[]): { counts: number[]; multiplier: number } {
  const counts = Array.from({ length: DRAGONS }, () => 0);
  let multiplier = 1;
  for (const ball of balls) {
    if (ball >= FIRST_MULTIPLIER_BALL) multiplier *= ball - 4;
    else counts.forEach((_, dragon) => (counts[dragon]! += ball === ANY_DRAGON || ball === dragon + 1 ? 1 : 0));
  }
  return { counts, multiplier };
}

const someDragonWon = (balls: readonly number[]): boolean => torvaneCounts(balls).counts.some((count) => count >= 2);

/**
 * One "pick" per ball comes first, so a step's index is also its ball's index; torvaneStepDelay
 * relies on this. Four balls at ×3 make eight steps.
 */
function stepsFor(balls: number, multiplier: number): TorvaneStep[] {
  const steps: TorvaneStep[] = [...Array.from({ length: balls }, () => 'pick' as const), 'gather', 'credit'];
  return multiplier > 1 ? [...steps, 'multiply', 'complete'] : [...steps, 'complete'];
}

/** The multiplier that is worth a golden upgrade: 15 stakes at least must be left for the dragons. */
function goldMultiplier(totalWin: number, code: TorvaneCode, power: unknown): number | undefined {
  // Odds are the total in stakes, so a total that isn't a whole number of stakes gets no golden
  // upgrade.
  if (code !== 'SF_18' || !isInteger(power, 1) || totalWin % power !== 0) return undefined;
  const odds = totalWin / power;
  // The largest fitting multiplier wins. Odds of 600 give 40, as 15 stakes are left; odds of 60
  // can't be divided by 40, leave only 12 at ×5, and so settle on ×4 with 15 left.
  return [40, 5, 4, 3].find((gold) => odds % gold === 0 && odds / gold >= 15);
}

function plainMultiplier(totalWin: number, code: TorvaneCode): number {
  const limit = code === 'SF_18' ? 5 : 3;
  // A total of 0 would divide by anything; `times <= totalWin` leaves it at ×1. A total of 12
  // gives ×3 for "SF_05" and ×4 for "SF_18".
  return [5, 4, 3, 2].find((times) => times <= limit && times <= totalWin && totalWin % times === 0) ?? 1;
}

export interface TorvaneDraw extends Pick<TorvanePlan, 'code' | 'awardOrder' | 'dragonWins'> {
  /** The balls as they first appear. */
  readonly begin: readonly number[];
}

/** Balls and dragon amounts for what is left after the multiplier. */
function draw(base: number, multiplier: number, gold: boolean): Omit<TorvaneDraw, 'code'> {
  // ×40 needs three multiplier balls, ×2, ×4 and ×5; the last two first appear as ×3 balls and are
  // upgraded. The whole base goes to the fifth dragon.
  if (multiplier === 40) return { awardOrder: [6, 8, 9, 5, 5], begin: [6, 7, 7, 5, 5], dragonWins: [0, 0, 0, 0, base] };
  const times = multiplier > 1 ? [multiplier + 4] : [];
  // The final 0 completes dragons 1 and 2 at once, so both can be paid. A base of 0 or 1 can't be
  // split in two and ends on a second ball 1 instead. Either way no dragon is complete before the
  // last ball, as the check on the ending demands.
  const awardOrder = base >= 2 ? [1, 2, ...times, ANY_DRAGON] : [1, ...times, 1];
  const begin = [...awardOrder];
  // The multiplier ball is the last but one. It first appears lower: ×5 and ×4 start as ×3 (ball
  // 7), ×3 starts as ×2 (ball 6).
  if (gold) begin[begin.length - 2] = Math.min(3, multiplier - 1) + 4;
  // About a third goes to dragon 1 and the rest to dragon 2: a base of 20 gives 6 and 14, a base
  // of 2 gives 1 and 1.
  const first = base >= 2 ? Math.max(1, Math.floor(base / 3)) : base;
  return { awardOrder, begin, dragonWins: [first, base - first, 0, 0, 0] };
}

export function makeTorvanePlan(totalWin: number, code: TorvaneCode = 'SF_05', power?: number): TorvanePlan {
  whole(totalWin);
  const gold = goldMultiplier(totalWin, code, power);
  const multiplier = gold ?? plainMultiplier(totalWin, code);
  const { awardOrder, begin, dragonWins } = draw(totalWin / multiplier, multiplier, gold !== undefined);
  return torvanePlan({ code, awardOrder, begin, dragonWins });
}

/** What the balls and the dragons' amounts leave open follows from them. */
export function torvanePlan({ code, awardOrder, begin, dragonWins }: TorvaneDraw): TorvanePlan {
  const { multiplier } = torvaneCounts(awardOrder);
  return validateTorvanePlan({
    schema: 1,
    provenance: 'settled-total-presentation-v1',
    code,
    drawBallNumber: awardOrder.length,
    awardOrder,
    ...(code === 'SF_18' && { awardOrderBegin: begin }),
    dragonWins,
    multiplier,
    totalWin: sum(dragonWins) * multiplier,
    steps: stepsFor(awardOrder.length, multiplier),
  });
}

export function validateTorvanePlan(value: unknown): TorvanePlan {
  const plan = planFields(value, 'TORVANE_PLAN_INVALID');
  const { schema, provenance, code } = plan;
  requireValue(
    schema === 1 && provenance === 'settled-total-presentation-v1' && (code === 'SF_05' || code === 'SF_18'),
    'TORVANE_PLAN_INVALID',
  );
  const totalWin = whole(plan.totalWin);
  const drawBallNumber = whole(plan.drawBallNumber, 1, 10);
  requireValue(Array.isArray(plan.awardOrder) && plan.awardOrder.length === drawBallNumber, 'TORVANE_ORDER_INVALID');
  const awardOrder = plan.awardOrder.map((ball) => whole(ball, 0, highestBall(code)));
  // The draw must end on the very ball that completes a dragon: a pair is needed with the last
  // ball and forbidden without it.
  requireValue(someDragonWon(awardOrder) && !someDragonWon(awardOrder.slice(0, -1)), 'TORVANE_END_INVALID');
  const begin = plan.awardOrderBegin === undefined ? undefined : beginOf(plan.awardOrderBegin, code, awardOrder);
  const { counts, multiplier } = torvaneCounts(awardOrder);
  requireValue(
    plan.multiplier === multiplier && Array.isArray(plan.dragonWins) && plan.dragonWins.length === DRAGONS,
    'TORVANE_TOTAL_INVALID',
  );
  const dragonWins = plan.dragonWins.map((win) => whole(win));
  // Only a dragon drawn twice may hold an amount; a completed one may still hold 0.
  requireValue(
    dragonWins.every((win, dragon) => win === 0 || counts[dragon]! >= 2),
    'TORVANE_UNWON_DRAGON',
  );
  // The product is compared as BigInt, so that rounding of large numbers can't make two different
  // totals look equal.
  requireValue(exactSum(dragonWins) * BigInt(multiplier) === BigInt(totalWin), 'TORVANE_TOTAL_MISMATCH');
  const steps = stepsFor(drawBallNumber, multiplier);
  requireSame(plan.steps, steps, 'TORVANE_STEPS_INVALID');
  return Object.freeze({
    schema,
    provenance,
    code,
    drawBallNumber,
    awardOrder: Object.freeze(awardOrder),
    ...(begin && { awardOrderBegin: Object.freeze(begin) }),
    dragonWins: Object.freeze(dragonWins),
    multiplier,
    totalWin,
    steps: Object.freeze(steps),
  });
}

function beginOf(value: unknown, code: TorvaneCode, awardOrder: readonly number[]): number[] {
  requireValue(code === 'SF_18' && Array.isArray(value) && value.length === awardOrder.length, 'TORVANE_BEGIN_INVALID');
  const begin = value.map((ball) => whole(ball, 0, 9));
  // A ball either stays as it is or is a multiplier that turns into a higher one. Dragon balls
  // can't change, nor can a multiplier become smaller.
  const upgrades = begin.every((ball, index) => {
    const final = awardOrder[index]!;
    return ball === final || (ball >= FIRST_MULTIPLIER_BALL && final >= ball);
  });
  requireValue(upgrades, 'TORVANE_UPGRADE_INVALID');
  return begin;
}

/** How long the showing of one pick takes. */
export function torvanePickDuration(plan: TorvanePlan, index: number): number {
  const ball = plan.awardOrder[index];
  const soFar = torvaneCounts(plan.awardOrder.slice(0, index)).multiplier;
  // Ball 0 has the longest showing. Any other ball takes 800 ms until the multipliers drawn before
  // it reach a product of 20 for "SF_18" or 4 otherwise, then 2500. A final ball 0 without an
  // upgrade comes to 3800 + 500 + 900 = 5200 ms.
  const drawn = ball === ANY_DRAGON ? 3800 : soFar < (plan.code === 'SF_18' ? 20 : 4) ? 800 : 2500;
  const upgraded = plan.awardOrderBegin !== undefined && plan.awardOrderBegin[index] !== ball;
  const last = index === plan.awardOrder.length - 1;
  return drawn + 500 + (upgraded ? 3800 : 0) + (last ? 900 : 0);
}

/** The least time before a step, counted from the step before it. */
export function torvaneStepDelay(plan: TorvanePlan, next: number): number {
  whole(next, 0, plan.steps.length - 1);
  // The wait depends on the step that is being shown, the one before `next`. For step 0 there is
  // none, so the default gives the opening wait; "complete" is last and never comes before another
  // step.
  switch (plan.steps[next - 1]) {
    case 'pick':
      return torvanePickDuration(plan, next - 1);
    case 'gather':
      return 3534;
    case 'credit':
      return plan.multiplier > 1 ? 2867 : 2567;
    case 'multiply':
      return 1500;
    default:
      return 4800;
  }
}
