import { requireValue } from '../../primitives';
import type { SourceBonusState } from '../../records/pym-bonus';
import { validateLuckyDrawPlan } from './lucky-draw';
import { validateRoulettePlan } from './roulette';
import { validateTorvanePlan } from './torvane';
import { validateTreasureBowlPlan } from './treasure-bowl';

/** A new bonus with its plan checked: the plan must be of the bonus's game and show exactly its reward. */
export function boundPlan(state: SourceBonusState): SourceBonusState {
  const { packId, code, reward, treasure, roulette, torvane, luckyDraw } = state;
  const plans = [treasure, roulette, torvane, luckyDraw].filter((plan) => plan !== undefined);
  requireValue(plans.length <= 1, 'SOURCE_BONUS_PLAN_CONFLICT');
  const bind = (fits: boolean, total: number, refusal: string) => requireValue(fits && total === reward, refusal);
  if (treasure) {
    const plan = validateTreasureBowlPlan(treasure);
    bind(packId === 7003 && code === 'SF_37', plan.totalWin, 'TREASURE_BINDING_INVALID');
    return Object.freeze({ ...state, treasure: plan });
  }
  if (roulette) {
    const plan = validateRoulettePlan(roulette);
    bind(packId === 7003 && code === 'SF_34', plan.totalWin, 'ROULETTE_BINDING_INVALID');
    return Object.freeze({ ...state, roulette: plan });
  }
  if (torvane) {
    const plan = validateTorvanePlan(torvane);
    bind(packId === 7004 && code === plan.code, plan.totalWin, 'TORVANE_BINDING_INVALID');
    return Object.freeze({ ...state, torvane: plan, choices: Object.freeze([]) });
  }
  if (luckyDraw) {
    const plan = validateLuckyDrawPlan(luckyDraw);
    bind(packId === 7003 && code === 'SF_38', plan.totalWin, 'LUCKY_BINDING_INVALID');
    return Object.freeze({ ...state, luckyDraw: plan, choices: Object.freeze([]) });
  }
  return Object.freeze({ ...state });
}
