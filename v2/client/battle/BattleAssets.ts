import { FISHING_MONEY_ASSETS } from '../../../client/src/fishing/seats/FishingMoneyLayout';
import { FISHING_POWER_ASSETS } from '../../../client/src/fishing/seats/FishingPowerDisplay';
import { PLAYER_UI_ASSETS } from '../../../client/src/fishing/seats/OriginalPlayerUi';
import { FISHING_UI_CATALOG } from '../../../client/src/shared/fishingUiCatalog';

/** To be loaded before the battle view is made. */
export const BATTLE_ASSETS: readonly string[] = [
  ...FISHING_MONEY_ASSETS,
  ...FISHING_POWER_ASSETS,
  ...PLAYER_UI_ASSETS,
  FISHING_UI_CATALOG.hud.back,
  FISHING_UI_CATALOG.hud.plate,
];
