import { validateLuckyDrawPlan, type LuckyDrawPlan } from '../../../../src/pym/bonus/lucky-draw';
import type { SourceBonusState } from '../../../../src/records/pym-bonus';

/** The plan has to add up to what the player has won. */
export function validOmbrelLuckyPlan(plan: unknown, total: number): plan is LuckyDrawPlan {
  try {
    return validateLuckyDrawPlan(plan).totalWin === total;
  } catch {
    return false;
  }
}

/** Without a plan that fits, a single envelope holds everything. */
export const shownPlan = ({ luckyDraw, reward }: SourceBonusState): LuckyDrawPlan =>
  validOmbrelLuckyPlan(luckyDraw, reward)
    ? luckyDraw
    : {
        schema: 1,
        provenance: 'settled-total-presentation-v1',
        pickWins: [reward],
        totalWin: reward,
        multiplier: 1,
      };

/** The envelopes opened so far, in order. */
export function picksOf({ choices, choice, stage }: SourceBonusState): readonly number[] {
  return choices ?? (stage >= 0 && choice !== undefined ? [choice] : []);
}
