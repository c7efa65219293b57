import rows from '../../../../v2/config/first-generation-fish.json';
import { FISHING_PATHS } from '../../../../v2/src/combat/fishing-paths';
import { CANNONS } from '../cannons/rows';
import type { CatalogFish } from '../records/catalogue';
import { swimFrames } from './swim-frames';

const GAME = 'fishing/original/resources/game';

/** Fish of the atlas folder are stills; the others swim. */
const framesOf = (pictures: string): string[] =>
  pictures.startsWith('atlas/')
    ? swimFrames(`${GAME}/${pictures}`, [])
    : swimFrames(`${GAME}/images/${pictures}`, [1, 2, 3, 4, 5, 6]);

const fish = rows.map(({ key, name, pictures, sourceFishId, ...numbers }): CatalogFish => {
  return { key, name, frames: framesOf(pictures), ...numbers, special: false, sourceFishId };
});

/** Fish, cannons and paths of the first-generation look. */
export const FISHING_CATALOG = { fish, weapons: CANNONS, paths: FISHING_PATHS };
