/*
 * Draws what a circle or a pearl pays and prepares the layout that shows it. The draws are made
 * when the plan is made; the layout function only multiplies them by the bet, so it can be called
 * later, or again, and still agrees with the plan's multiple.
 */
import { CIRCLE_FISH, PEARL_FISH } from '../../../v2/src/mirror-marl/specials';
import { between, oneOf, weighted, type Random } from '../../random';

/** What a second-stage feature will show, and what it pays as a multiple of the bet. */
export interface VariantPlan {
  readonly symbolId: typeof PEARL_FISH | typeof CIRCLE_FISH;
  readonly mode: 'normal' | 'special';
  readonly multiple: number;
  /** Builds the layout for a bet. */
  layout(basis: number, number: number): object;
}

/** A single circle's amount travels in 32 bits: its multiples stay small enough for the highest enchanted bet. */
const SINGLE = [10, 20, 30, 40, 50, 60];
const INNER = [5, 6, 8, 10, 12, 15, 18, 20];
/**
 * Multiplied with an inner value, so a double circle pays from 5 × 1 = 5 to 20 × 4 = 80. The 1
 * takes four of the eight places.
 */
const OUTER = [1, 2, 1, 3, 1, 2, 4, 1];

const NORMAL_CHANCE = 0.6;

export function circlePlan(random: Random): VariantPlan {
  if (random() < NORMAL_CHANCE) {
    // Weights of 1 / value make 10 six times as likely as 60.
    const multi = weighted(
      random,
      SINGLE.map((value) => ({ value, weight: 1 / value })),
    ).value;
    const info = (basis: number) => ({ cfg: SINGLE, multi, amount: String(multi * basis) });
    const layout = (basis: number) => ({ type: 1, single_info: info(basis) });
    return { symbolId: CIRCLE_FISH, mode: 'normal', multiple: multi, layout };
  }
  const inner = oneOf(random, INNER);
  const outer = oneOf(random, OUTER);
  const multi = inner * outer;
  const layout = (basis: number) => ({
    type: 2,
    double_info: {
      cfg: { cfg_1: INNER, cfg_2: OUTER },
      info_1: { times: 0, multi: inner },
      info_2: [outer],
      multi,
      amount: String(multi * basis),
    },
  });
  return { symbolId: CIRCLE_FISH, mode: 'special', multiple: multi, layout };
}

export function pearlPlan(random: Random): VariantPlan {
  const isSpecial = random() >= NORMAL_CHANCE;
  // One share for each box: three when special, otherwise one.
  const shares = Array.from({ length: isSpecial ? 3 : 1 }, () => between(random, 8, 25));
  // Boxes are numbered within the plan's number: 7 gives 70, 71 and 72.
  const layout = (basis: number, number: number) => ({
    type: isSpecial ? 1 : 0,
    ...(isSpecial && { id: String(number) }),
    box: shares.map((share, index) => ({
      id: String(number * 10 + index),
      type: 1,
      multi: [],
      chips: String(share * basis),
    })),
  });
  // Shares of 8, 10 and 12 pay 30 bets in all, the same as their chips together.
  const multiple = shares.reduce((sum, share) => sum + share, 0);
  return { symbolId: PEARL_FISH, mode: isSpecial ? 'special' : 'normal', multiple, layout };
}
