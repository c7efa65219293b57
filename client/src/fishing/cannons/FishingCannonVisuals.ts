import { FISHING_CATALOG } from '../../shared/fish/fishingCatalog';
import type { CatalogWeapon } from '../../shared/records/catalogue';

export const catalogCannon = (id: number): CatalogWeapon | undefined =>
  FISHING_CATALOG.weapons.find((cannon) => cannon.id === id);

/** How large a cannon's body is drawn. */
export const cannonBodyScale = (id: number): number => catalogCannon(id)?.originalScale ?? 0.5;

export interface StarLayout {
  readonly y: number;
  readonly anchorY: number;
}

/** Where a cannon's stars move to while it fires, by cannon id. The others keep theirs. */
export const ORIGINAL_CANNON_STAR_ATTACK_LAYOUT: Readonly<Record<number, StarLayout>> = {
  8: { y: -38.8, anchorY: 0.5 },
};
