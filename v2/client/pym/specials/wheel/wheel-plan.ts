import { WHEEL_CELLS as CELLS } from '../../../../src/pym/bonus/fortune-wheel';
import type { PymWheelPlan } from '../../../../src/records/pym';

const CELL_TURN = 360 / CELLS;
const TURNS = 4;

export interface Upgrade {
  readonly kind: 'add' | 'multiply';
  readonly by: number;
  /** A multiplication that deserves more noise. */
  readonly high: boolean;
}

/** What follows a stop on a cell of 0; nothing after the last board. */
export function upgradeAfter({ upgrades }: PymWheelPlan, stage: number): Upgrade | undefined {
  const upgrade = upgrades[stage];
  if (!upgrade) return undefined;
  const by = Number(upgrade.slice(1));
  return upgrade.startsWith('+') ? { kind: 'add', by, high: false } : { kind: 'multiply', by, high: by > 3 };
}

/** What a cell's multiple is worth, in money units. */
export const worth = ({ reward, multiple }: PymWheelPlan, cell: number): number =>
  Math.floor((cell * reward) / multiple);

/** The wheel's frame grows richer with each multiplication before a board. */
export const ringOf = ({ upgrades }: PymWheelPlan, stage: number): number =>
  Math.min(2, upgrades.slice(0, stage).filter((upgrade) => !upgrade.startsWith('+')).length);

/** Cells change one after the other, from the stop backwards. */
export const changeOrder = (stop: number): number[] =>
  Array.from({ length: CELLS }, (_, i) => (stop - i + CELLS) % CELLS);

/** The plate's angle in degrees while it spins from one stop to the next; `share` of its time is over. */
export function spinAngle(from: number, stop: number, share: number): number {
  const rest = (((CELL_TURN * stop - from) % 360) + 360) % 360;
  return from + (TURNS * 360 + rest) * (1 - (1 - share) ** 3);
}

export const cellAngle = (cell: number): number => 90 - CELL_TURN * cell;
