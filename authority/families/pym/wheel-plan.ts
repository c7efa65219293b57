import { upgradeCell, WHEEL_CELLS, WHEEL_UPGRADES } from '../../../v2/src/pym/bonus/fortune-wheel';
import type { PymWheelPath, PymWheelPlan } from '../../../v2/src/records/pym';
import { between, oneOf, type Random } from '../../random';

const UPGRADE_CELLS = [2, 7];

/** The cell that becomes a multiple by a path's upgrades. */
const firstCell = (path: PymWheelPath, multiple: number): number =>
  WHEEL_UPGRADES[path].reduceRight((cell, upgrade) => {
    const by = Number(upgrade.slice(1));
    return upgrade.startsWith('+') ? cell - by : cell / by;
  }, multiple);

/** A wheel that ends on the multiple. Cells of 0 lead on to the next board, on which all others have grown. */
export function wheelPlan(random: Random, multiple: number, reward: number): PymWheelPlan {
  const possible = (Object.keys(WHEEL_UPGRADES) as PymWheelPath[]).filter((path) => {
    const cell = firstCell(path, multiple);
    return Number.isInteger(cell) && cell > 0;
  });
  const path = oneOf(random, possible);
  const upgrades = WHEEL_UPGRADES[path];
  const winner = firstCell(path, multiple);
  const last = oneOf(random, [0, 1, 3, 4, 5, 6, 8]);
  const first = Array.from({ length: WHEEL_CELLS }, (_, cell) => {
    if (UPGRADE_CELLS.includes(cell)) return 0;
    return cell === last ? winner : Math.max(1, Math.round((winner * between(random, 3, 18)) / 10));
  });
  const boards = upgrades.reduce(
    (all, upgrade) => [...all, all.at(-1)!.map((cell) => upgradeCell(cell, upgrade))],
    [first],
  );
  return {
    multiple,
    reward,
    path,
    boards,
    stops: [...upgrades.map(() => oneOf(random, UPGRADE_CELLS)), last],
    upgrades,
  };
}
