import { requireValue } from '../../primitives';
import type { SourceBonusState } from '../../records/pym-bonus';
import { hasBonus } from './bonus-fish';
import { validateLuckyDrawPlan } from './lucky-draw';
import { validateRoulettePlan } from './roulette';
import { validateTorvanePlan } from './torvane';
import { validateTreasureBowlPlan } from './treasure-bowl';

/** A bonus game's plan as it is checked. */
interface PlanRow {
  /** Refuses a plan that contradicts itself. */
  check(plan: unknown): { readonly totalWin: number; readonly code?: string };
  /** The bonus's code, where the plan doesn't name it. */
  readonly code?: string;
  readonly refusal: string;
  /** The player picks one thing after the other. */
  readonly picks?: true;
}

const PLANS = {
  treasure: { check: validateTreasureBowlPlan, code: 'SF_37', refusal: 'TREASURE_BINDING_INVALID' },
  roulette: { check: validateRoulettePlan, code: 'SF_34', refusal: 'ROULETTE_BINDING_INVALID' },
  torvane: { check: validateTorvanePlan, refusal: 'TORVANE_BINDING_INVALID', picks: true },
  luckyDraw: { check: validateLuckyDrawPlan, code: 'SF_38', refusal: 'LUCKY_BINDING_INVALID', picks: true },
} as const satisfies Record<string, PlanRow>;

/** A new bonus with its plan checked: the plan must be of the bonus's game and show exactly its reward. */
export function boundPlan(state: SourceBonusState): SourceBonusState {
  const names = (Object.keys(PLANS) as (keyof typeof PLANS)[]).filter((name) => state[name] !== undefined);
  requireValue(names.length <= 1, 'SOURCE_BONUS_PLAN_CONFLICT');
  const [name] = names;
  if (!name) return Object.freeze({ ...state });
  const { packId, code, reward } = state;
  const row: PlanRow = PLANS[name];
  const plan = row.check(state[name]);
  const fits = hasBonus(packId, name) && code === (row.code ?? plan.code) && plan.totalWin === reward;
  requireValue(fits, row.refusal);
  return Object.freeze({ ...state, [name]: plan, ...(row.picks && { choices: Object.freeze([]) }) });
}
