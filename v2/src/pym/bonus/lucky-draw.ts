import { requireValue } from '../../primitives';
import { exactSum, isBonusMultiplier, planFields, whole, type BonusMultiplier } from './plan';

/** The lucky draw of 7003 ("SF_38"): one amount a pick, among five cells; the picks are its stages. */
export interface LuckyDrawPlan {
  readonly schema: 1;
  readonly provenance: 'settled-total-presentation-v1';
  readonly pickWins: readonly number[];
  readonly totalWin: number;
  readonly multiplier: BonusMultiplier;
}

function split(amount: number, picks: number): number[] {
  if (picks === 3 && amount >= 6) {
    const sixth = Math.floor(amount / 6);
    const third = Math.floor(amount / 3);
    const amounts = [sixth, third, amount - sixth - third];
    return amounts.map((_, pick) => amounts[(pick + (amount % 3)) % 3]!);
  }
  return Array.from({ length: picks }, (_, pick) => Math.floor(amount / picks) + (pick < amount % picks ? 1 : 0));
}

export function makeLuckyDrawPlan(totalWin: number, picks = 1, multiplier = 1): LuckyDrawPlan {
  whole(totalWin);
  whole(picks, 1, 5);
  requireValue(isBonusMultiplier(multiplier), 'LUCKY_MULTIPLIER_INVALID');
  requireValue(totalWin % multiplier === 0, 'LUCKY_TOTAL_NOT_DIVISIBLE');
  return validateLuckyDrawPlan({
    schema: 1,
    provenance: 'settled-total-presentation-v1',
    pickWins: split(totalWin / multiplier, picks),
    totalWin,
    multiplier,
  });
}

/** The plan that shows a total best: a multiplier when it divides, and three picks as soon as there are three units. */
export function makeLuckyDrawPresentation(totalWin: number): LuckyDrawPlan {
  whole(totalWin);
  const multiplier = [10, 7, 3].find((times) => totalWin >= 3 * times && totalWin % times === 0) ?? 1;
  const picks = Math.min(Math.max(totalWin / multiplier, 1), 3);
  return makeLuckyDrawPlan(totalWin, picks, multiplier);
}

export function validateLuckyDrawPlan(value: unknown): LuckyDrawPlan {
  const plan = planFields(value, 'LUCKY_PLAN_INVALID');
  const { schema, provenance, multiplier, pickWins } = plan;
  requireValue(
    schema === 1 &&
      provenance === 'settled-total-presentation-v1' &&
      isBonusMultiplier(multiplier) &&
      Array.isArray(pickWins) &&
      pickWins.length >= 1 &&
      pickWins.length <= 5,
    'LUCKY_PLAN_INVALID',
  );
  const totalWin = whole(plan.totalWin);
  const picks = pickWins.map((win) => whole(win));
  requireValue(exactSum(picks) * BigInt(multiplier) === BigInt(totalWin), 'LUCKY_TOTAL_MISMATCH');
  return Object.freeze({ schema, provenance, pickWins: Object.freeze(picks), totalWin, multiplier });
}

/** The least time before a pick, counted from the pick before it. */
export const luckyDrawStepDelay = (stage: number): number => (stage === 0 ? 2700 : 1300);
