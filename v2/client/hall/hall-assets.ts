import { FISHING_HALL_CATALOG } from '../../../client/src/shared/hall/fishingHallCatalog';
import { FISHING_ORIGINAL_HALL } from '../../../client/src/shared/hall/fishingOriginalHall';
import { FISHING_ORIGINAL_WEAPONS } from '../../../client/src/shared/weapons/fishingOriginalWeapons';
import type { SpriteMap } from '../../../client/src/shared/records/sprite';
import { SPRITE_IDS } from '../../../client/src/shared/spriteIds';
import { HALL_PRODUCTS } from './hall-catalogue';

const images = (sprites: SpriteMap): string[] => Object.values(sprites).map(({ url }) => url);
const unique = (urls: readonly string[]): readonly string[] => [...new Set(urls)];

/** Every picture that the app's hall draws with, each once. */
export const APP_HALL_ASSETS = unique([
  ...HALL_PRODUCTS.map(({ icon }) => icon),
  FISHING_HALL_CATALOG.background,
  ...images(FISHING_ORIGINAL_HALL.sprites),
  FISHING_ORIGINAL_WEAPONS.sprites[SPRITE_IDS.buttonSkin]!.url,
]);

/** The same for the browser, with those of the first generation's rooms. */
export const HALL_ASSETS = unique([
  ...APP_HALL_ASSETS,
  ...FISHING_HALL_CATALOG.scenes.map(({ card }) => card),
  ...images(FISHING_ORIGINAL_WEAPONS.sprites),
]);
