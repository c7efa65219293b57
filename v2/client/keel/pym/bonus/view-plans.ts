import { isInteger, isRecord, requireValue, type Fields } from '../../../../src/primitives';
import type { PymWheelPath, PymWheelPlan } from '../../../../src/records/pym-bonus';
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
  readonly pack: 7003 | 7004;
  /** Symbols whose capture may open the bonus. */
  readonly symbols: readonly number[];
  /** Refuses a plan that contradicts itself, or one of another bonus code. */
  check(plan: unknown, code: unknown): CheckedPlan;
}

const requireCode = (fits: boolean) => requireValue(fits, 'KEEL_PYM_VIEW_BINDING');

/** The bonus games of 7003 and 7004 by the key under which a view holds its plan. */
export const PLAN_KINDS: Readonly<Record<'luckyDraw' | 'roulette' | 'treasure' | 'torvane', PlanKind>> = {
  luckyDraw: {
    pack: 7003,
    symbols: [100, 103, 104],
    check(value, code) {
      requireCode(code === 'SF_38');
      const plan = validateLuckyDrawPlan(value);
      return { plan, steps: plan.pickWins.length, picks: (stage) => stage + 1, options: 5 };
    },
  },
  roulette: {
    pack: 7003,
    symbols: [102],
    check(value, code) {
      requireCode(code === 'SF_34');
      const plan = validateRoulettePlan(value);
      return { plan, steps: plan.steps.length, options: 3, choiceFrom: 0 };
    },
  },
  treasure: {
    pack: 7003,
    symbols: [108, 300],
    check(value, code) {
      requireCode(code === 'SF_37');
      const plan = validateTreasureBowlPlan(value);
      const ingot = plan.steps.indexOf('ingot');
      return { plan, steps: plan.steps.length, options: 3, choiceFrom: ingot < 0 ? Infinity : ingot };
    },
  },
  torvane: {
    pack: 7004,
    symbols: [103],
    check(value, code) {
      requireCode(code === 'SF_05' || code === 'SF_18');
      const plan = validateTorvanePlan(value);
      requireCode(code === plan.code);
      const picks = (stage: number) => plan.steps.slice(0, stage + 1).filter((step) => step === 'pick').length;
      return { plan, steps: plan.steps.length, picks, options: 10 };
    },
  },
};

const UPGRADES: Readonly<Record<PymWheelPath, readonly string[]>> = {
  direct: [],
  add: ['+5'],
  multiply: ['x2'],
  'add-multiply': ['+5', 'x2'],
  'add-multiply-high': ['+5', 'x2', 'x5'],
};
const CELLS = 9;

/** Checks the fortune wheel of 7001: each board but the last stops on an empty cell, which upgrades all the others. */
export function validateWheelPlan(value: unknown): PymWheelPlan {
  requireValue(isRecord(value) && isWheelPlan(value), 'KEEL_PYM_VIEW_PLAN');
  const { multiple, boards, stops, upgrades } = value as unknown as PymWheelPlan;
  const stopCells = boards.map((board, index) => board[stops[index]!]);
  const upgraded = upgrades.every((upgrade, index) => {
    const next = boards[index]!.map((cell) => upgradeCell(cell, upgrade));
    return stopCells[index] === 0 && next.every((cell, place) => cell === boards[index + 1]![place]);
  });
  requireValue(upgraded && stopCells.at(-1) === multiple, 'KEEL_PYM_VIEW_PLAN');
  return value as unknown as PymWheelPlan;
}

function isWheelPlan({ multiple, reward, path, boards, stops, upgrades }: Fields): boolean {
  const wanted = typeof path === 'string' && Object.hasOwn(UPGRADES, path) ? UPGRADES[path as PymWheelPath] : undefined;
  return (
    wanted !== undefined &&
    isInteger(multiple, 1) &&
    isInteger(reward) &&
    isListOf(upgrades, wanted.length, (upgrade, index) => upgrade === wanted[index]) &&
    isListOf(stops, wanted.length + 1, (stop) => isInteger(stop, 0, CELLS - 1)) &&
    isListOf(boards, wanted.length + 1, (board) => isListOf(board, CELLS, (cell) => isInteger(cell)))
  );
}

const isListOf = (value: unknown, length: number, fits: (item: unknown, index: number) => boolean): boolean =>
  Array.isArray(value) && value.length === length && value.every(fits);

function upgradeCell(cell: number, upgrade: string): number {
  if (cell === 0) return 0;
  const by = Number(upgrade.slice(1));
  return upgrade.startsWith('+') ? cell + by : cell * by;
}
