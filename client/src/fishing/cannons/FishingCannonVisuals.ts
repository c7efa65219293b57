import { FISHING_CATALOG } from '../../shared/fish/fishingCatalog';
import type { CatalogWeapon } from '../../shared/records/catalogue';

export const catalogCannon = (id: number): CatalogWeapon | undefined =>
  FISHING_CATALOG.weapons.find((cannon) => cannon.id === id);

/** How large a cannon's body is drawn. */
export const cannonBodyScale = (id: number): number => catalogCannon(id)?.originalScale ?? 0.5;
