import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import type { PymWheelPath, PymWheelPlan } from '../../records/pym-bonus';

export const WHEEL_CELLS = 9;

/** What the boards of each path become, one after the other. */
export const WHEEL_UPGRADES: Readonly<Record<PymWheelPath, readonly string[]>> = {
  direct: [],
  add: ['+5'],
  multiply: ['x2'],
  'add-multiply': ['+5', 'x2'],
  'add-multiply-high': ['+5', 'x2', 'x5'],
};

/** What an upgrade makes of a cell. One of 0 stays so: it leads on to the next board. */
export function upgradeCell(cell: number, upgrade: string): number {
  if (cell === 0) return 0;
  const by = Number(upgrade.slice(1));
  return upgrade.startsWith('+') ? cell + by : cell * by;
}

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
  const isPath = typeof path === 'string' && Object.hasOwn(WHEEL_UPGRADES, path);
  const wanted = isPath ? WHEEL_UPGRADES[path as PymWheelPath] : undefined;
  return (
    wanted !== undefined &&
    isInteger(multiple, 1) &&
    isInteger(reward) &&
    isListOf(upgrades, wanted.length, (upgrade, index) => upgrade === wanted[index]) &&
    isListOf(stops, wanted.length + 1, (stop) => isInteger(stop, 0, WHEEL_CELLS - 1)) &&
    isListOf(boards, wanted.length + 1, (board) => isListOf(board, WHEEL_CELLS, (cell) => isInteger(cell)))
  );
}

const isListOf = (value: unknown, length: number, fits: (item: unknown, index: number) => boolean): boolean =>
  Array.isArray(value) && value.length === length && value.every(fits);
