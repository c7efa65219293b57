import type { PymWheelPath, PymWheelPlan } from '../../../v2/src/records/pym';
import { between, oneOf, type Random } from '../../random';

/** The upgrades of each path, and the cell that becomes a given multiple by them. */
const PATHS: Record<PymWheelPath, { upgrades: readonly string[]; firstCell(multiple: number): number }> = {
  direct: { upgrades: [], firstCell: (multiple) => multiple },
  add: { upgrades: ['+5'], firstCell: (multiple) => multiple - 5 },
  multiply: { upgrades: ['x2'], firstCell: (multiple) => multiple / 2 },
  'add-multiply': { upgrades: ['+5', 'x2'], firstCell: (multiple) => multiple / 2 - 5 },
  'add-multiply-high': { upgrades: ['+5', 'x2', 'x5'], firstCell: (multiple) => multiple / 10 - 5 },
};

const CELLS = 9;
const UPGRADE_CELLS = [2, 7];

/** A wheel that ends on the multiple. Cells of 0 lead on to the next board, on which all others have grown. */
export function wheelPlan(random: Random, multiple: number, reward: number): PymWheelPlan {
  const possible = (Object.keys(PATHS) as PymWheelPath[]).filter((path) => {
    const cell = PATHS[path].firstCell(multiple);
    return Number.isInteger(cell) && cell > 0;
  });
  const path = oneOf(random, possible);
  const { upgrades, firstCell } = PATHS[path];
  const winner = firstCell(multiple);
  const last = oneOf(random, [0, 1, 3, 4, 5, 6, 8]);
  const first = Array.from({ length: CELLS }, (_, cell) => {
    if (UPGRADE_CELLS.includes(cell)) return 0;
    return cell === last ? winner : Math.max(1, Math.round((winner * between(random, 3, 18)) / 10));
  });
  const boards = upgrades.reduce((all, upgrade) => [...all, upgraded(all.at(-1)!, upgrade)], [first]);
  return {
    multiple,
    reward,
    path,
    boards,
    stops: [...upgrades.map(() => oneOf(random, UPGRADE_CELLS)), last],
    upgrades,
  };
}

function upgraded(board: readonly number[], upgrade: string): number[] {
  const by = Number(upgrade.slice(1));
  return board.map((cell) => (cell === 0 ? 0 : upgrade.startsWith('+') ? cell + by : cell * by));
}
