import rows from '../../../v2/config/first-generation-fish.json';
import { FISHING_PATHS } from '../../../v2/src/combat/fishing-paths';
import { CANNONS } from './cannons/rows';
import type { CatalogFish } from './records/catalogue';

const GAME = 'fishing/original/resources/game';
const SWIM_PICTURES = 6;

/** Fish of the atlas folder are stills; the others swim. */
function swimFrames(pictures: string): string[] {
  if (pictures.startsWith('atlas/')) return [`${GAME}/${pictures}.png`];
  return Array.from({ length: SWIM_PICTURES }, (_, index) => `${GAME}/images/${pictures}_0${index + 1}.png`);
}

const fish = rows.map(({ key, name, pictures, sourceFishId, ...numbers }): CatalogFish => {
  return { key, name, frames: swimFrames(pictures), ...numbers, special: false, sourceFishId };
});

/** Fish, cannons and paths of the first-generation look. */
export const FISHING_CATALOG = { fish, weapons: CANNONS, paths: FISHING_PATHS };
