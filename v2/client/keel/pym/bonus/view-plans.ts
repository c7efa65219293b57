import { requireValue } from '../../../../src/primitives';
import { validateLuckyDrawPlan } from '../../../../src/pym/bonus/lucky-draw';
import { validateRoulettePlan } from '../../../../src/pym/bonus/roulette';
import { validateTorvanePlan } from '../../../../src/pym/bonus/torvane';
import { validateTreasureBowlPlan } from '../../../../src/pym/bonus/treasure-bowl';

/** What a view's plan says about the rest of the view. */
export interface CheckedPlan {
  plan: { readonly totalWin: number };
  steps: number;
  /** The player picks cells or stones one after the other; as many as this up to a stage. Absent for a single choice. */
  picks?(stage: number): number;
  /** Number of cells, stones, pointers or ingots to choose from. */
  options: number;
  /** A single choice is there from this stage on. */
  choiceFrom?: number;
}

export interface PlanKind {
  /** Refuses a plan that contradicts itself, or one of another bonus code. */
  check(plan: unknown, code: unknown): CheckedPlan;
}

const requireCode = (fits: boolean) => requireValue(fits, 'KEEL_PYM_VIEW_BINDING');

/** The bonus games beside the wheel, by the key under which a view holds its plan. */
export const PLAN_KINDS: Readonly<Record<'luckyDraw' | 'roulette' | 'treasure' | 'torvane', PlanKind>> = {
  luckyDraw: {
    check(value, code) {
      requireCode(code === 'SF_38');
      const plan = validateLuckyDrawPlan(value);
      return { plan, steps: plan.pickWins.length, picks: (stage) => stage + 1, options: 5 };
    },
  },
  roulette: {
    check(value, code) {
      requireCode(code === 'SF_34');
      const plan = validateRoulettePlan(value);
      return { plan, steps: plan.steps.length, options: 3, choiceFrom: 0 };
    },
  },
  treasure: {
    check(value, code) {
      requireCode(code === 'SF_37');
      const plan = validateTreasureBowlPlan(value);
      const ingot = plan.steps.indexOf('ingot');
      return { plan, steps: plan.steps.length, options: 3, choiceFrom: ingot < 0 ? Infinity : ingot };
    },
  },
  torvane: {
    check(value, code) {
      requireCode(code === 'SF_05' || code === 'SF_18');
      const plan = validateTorvanePlan(value);
      requireCode(code === plan.code);
      const picks = (stage: number) => plan.steps.slice(0, stage + 1).filter((step) => step === 'pick').length;
      return { plan, steps: plan.steps.length, picks, options: 10 };
    },
  },
};
