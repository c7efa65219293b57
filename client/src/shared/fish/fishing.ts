import { FISHING_CATALOG } from './fishingCatalog';
import { FISHING_COMBAT_CATALOG } from './fishingCombatCatalog';
import { FISHING_SCENE_FISH_CATALOG } from './fishingSceneFishCatalog';
import { FISHING_SUMMON_CATALOG } from './fishingSummonCatalog';
import type { FishFrames } from '../records/catalogue';

export { fishingCannonPosition as cannonPosition } from '../fishingGeometry';

/** Where a fish stands in several catalogues, the first of them counts. */
const CATALOGUES: readonly { readonly fish: readonly FishFrames[] }[] = [
  FISHING_COMBAT_CATALOG,
  FISHING_CATALOG,
  FISHING_SUMMON_CATALOG,
  FISHING_SCENE_FISH_CATALOG,
];

/** Every first-generation fish by its key. */
export const FISH_FRAMES: ReadonlyMap<string, FishFrames> = new Map(
  [...CATALOGUES].reverse().flatMap(({ fish }) => fish.map((row) => [row.key, row])),
);

export const fishDefinition = ({ species }: { species: string }): FishFrames | undefined => FISH_FRAMES.get(species);
