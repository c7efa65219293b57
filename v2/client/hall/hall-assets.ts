import { FISHING_HALL_CATALOG } from '../../../client/src/shared/hall/fishingHallCatalog';
import { FISHING_ORIGINAL_HALL } from '../../../client/src/shared/hall/fishingOriginalHall';
import { FISHING_ORIGINAL_WEAPONS } from '../../../client/src/shared/weapons/fishingOriginalWeapons';
import type { SpriteMap } from '../../../client/src/shared/records/sprite';
import { HALL_PRODUCTS } from './hall-catalogue';

const images = (sprites: SpriteMap): string[] => Object.values(sprites).map(({ url }) => url);

/** Every picture that the hall draws with, each once. */
export const HALL_ASSETS: readonly string[] = Array.from(
  new Set([
    ...HALL_PRODUCTS.map(({ icon }) => icon),
    FISHING_HALL_CATALOG.background,
    ...FISHING_HALL_CATALOG.scenes.map(({ card }) => card),
    ...images(FISHING_ORIGINAL_HALL.sprites),
    ...images(FISHING_ORIGINAL_WEAPONS.sprites),
  ]),
);
