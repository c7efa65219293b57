import { RARE_ICONS_5009, type AutoFishGame } from '../../../../src/mirror-marl/art/auto-fish';
import { isInteger } from '../../../../src/primitives';
import type { AutoFishRequest } from '../../room/joins';

export type CatalogRow = AutoFishRequest['catalog'][number];

/** Larger fish are caught by hand, and the rare ones of game 5009 too large to be left out. */
const LAST_ORDINARY = 25;

/** What players can choose from, in the order in which each game lists it. */
export function choosable(game: AutoFishGame, catalog: readonly CatalogRow[]): CatalogRow[] {
  const isListed = (id: number) => id <= LAST_ORDINARY || (game === 5009 && id in RARE_ICONS_5009);
  const rows = catalog.filter(
    ({ fishId, rate }) => isInteger(fishId, 1) && isListed(fishId) && Number.isFinite(rate) && rate > 0,
  );
  if (game === 5009) return rows.sort((one, other) => other.rate - one.rate);
  return rows.sort((one, other) => (game === 5004 ? one.fishId - other.fishId : other.fishId - one.fishId));
}
