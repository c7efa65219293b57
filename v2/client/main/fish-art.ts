/*
 * Merges four fish catalogues into one map by key, built on the first call and shared by later
 * ones. Callers get the map itself, which is why its type is read-only.
 */
import { FISHING_CATALOG } from '../../../client/src/shared/fish/fishingCatalog';
import { FISHING_COMBAT_CATALOG } from '../../../client/src/shared/fish/fishingCombatCatalog';
import { FISHING_SCENE_FISH_CATALOG } from '../../../client/src/shared/fish/fishingSceneFishCatalog';
import { FISHING_SUMMON_CATALOG } from '../../../client/src/shared/fish/fishingSummonCatalog';

/** Where a fish stands in several catalogues, the first one holds. */
const CATALOGUES = [FISHING_COMBAT_CATALOG, FISHING_CATALOG, FISHING_SUMMON_CATALOG, FISHING_SCENE_FISH_CATALOG];

type FishArt = (typeof CATALOGUES)[number]['fish'][number];

let byKey: ReadonlyMap<string, FishArt> | undefined;

/** First-generation fish by species key. */
export function fishArt(): ReadonlyMap<string, FishArt> {
  return (byKey ??= collect());
}

function collect(): Map<string, FishArt> {
  const found = new Map<string, FishArt>();
  // A key already found is left alone: one that stands in both the combat and the scene catalogue
  // keeps its combat row.
  for (const { fish } of CATALOGUES) for (const row of fish) if (!found.has(row.key)) found.set(row.key, row);
  return found;
}
