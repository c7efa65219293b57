import { FISHING_MONEY_ASSETS } from '../../../client/src/fishing/seats/FishingMoneyLayout';
import { PLAYER_UI_ASSETS } from '../../../client/src/fishing/seats/OriginalPlayerUi';
import { FISHING_POWER_ASSETS } from '../../../client/src/fishing/seats/FishingPowerLayout';
import { FISHING_GOLD_JUMP } from '../../../client/src/sound/FishingOriginalAudio';
import { FISHING_PRESENTATION_POLISH_ART } from '../../../client/src/shared/effects/fishingPresentationPolishArt';
import { FISHING_UI_CATALOG } from '../../../client/src/shared/fishingUiCatalog';
import { APP_HALL_ASSETS } from '../../client/hall/hall-assets';

const unique = (paths: readonly string[]): readonly string[] => [...new Set(paths)];

/** Login and hall: packed in every app, so that it never opens on an empty screen. */
export const PACKED_SHELL_IMAGES = unique([
  ...APP_HALL_ASSETS,
  'fishing/login/mode_selection.jpg',
  'fishing/login/logo.png',
]);

/** What the battle takes from outside of its game's package. Packed where the packages are. */
export const EMBEDDED_SHELL_IMAGES = unique([
  'fishing/bg01.jpg',
  ...FISHING_MONEY_ASSETS,
  ...FISHING_POWER_ASSETS,
  ...PLAYER_UI_ASSETS,
  ...Object.values(FISHING_UI_CATALOG.hud),
]);

export const EMBEDDED_SHELL_SOUNDS = unique([
  ...Object.values(FISHING_PRESENTATION_POLISH_ART.sounds),
  FISHING_GOLD_JUMP,
]);
