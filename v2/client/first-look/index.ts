/*
 * Gathers the drawing code, art addresses and lookup tables of the first generation's rooms into
 * one `FirstLook`, with the restored cannons as a separate export. The sprite libraries feed both
 * the list of assets and the warming of textures, while the other functions are passed on as they
 * are. `FirstCaptures` and `FirstLive` read the entries `captures` and `nets` from `FIRST_LOOK`.
 */
import { FishingRestoredCannon, hasRestoredCannon } from '../../../client/src/fishing/cannons/FishingRestoredCannon';
import {
  FISHING_CAPTURE_ANIMATION_ASSETS,
  FishingCaptureAnimation,
  warmFishingCaptureTextures,
} from '../../../client/src/fishing/captures/FishingCaptureAnimation';
import { warmRecoveredTextures } from '../../../client/src/fishing/clips/RecoveredTextureCache';
import { POLISH_EFFECT_ASSETS } from '../../../client/src/fishing/effects/FishingOriginalLightning';
import { FISHING_WORLD_ANNOUNCEMENT_ASSETS } from '../../../client/src/fishing/effects/FishingWorldAnnouncement';
import { modeFishDuration } from '../../../client/src/fishing/fish/FishArtEffect';
import { paintFishingFish } from '../../../client/src/fishing/fish/FishingFishRender';
import { createModeFishActor } from '../../../client/src/fishing/fish/ModeCompositeFish';
import { ORIGINAL_SCENE_FISH_ASSETS } from '../../../client/src/fishing/fish/OriginalSceneFishPresentation';
import { FISHING_REWARD_ATLASES } from '../../../client/src/fishing/rewards/FishingRewardEffects';
import { recoveredProjectile } from '../../../client/src/fishing/shots/FishingProjectileArt';
import { FISHING_CANNON_BODY_ART } from '../../../client/src/shared/effects/fishingCannonBodyArt';
import { FISHING_J20_ART } from '../../../client/src/shared/effects/fishingJ20Art';
import { FISHING_MODE_ACTORS } from '../../../client/src/shared/effects/fishingModeActors';
import { FISHING_STANDARD_BULLET_ART } from '../../../client/src/shared/effects/fishingStandardBulletArt';
import { FISHING_WEAPON_EFFECT_ART_V2 } from '../../../client/src/shared/effects/fishingWeaponEffectArtV2';
import { FISHING_WEAPON_MOTION } from '../../../client/src/shared/effects/fishingWeaponMotion';
import { FISHING_WORLD_ANNOUNCEMENT_ART } from '../../../client/src/shared/effects/fishingWorldAnnouncementArt';
import { fishCollisionPose2 } from '../../../client/src/shared/fish/fishingFishCollision';
import type { FirstLook } from '../battle-driver/first-look';
import type { RestoredCannons } from '../battle/CannonArt';
import { scratchProjectile } from './ScratchProjectile';

/**
 * A library added here is both listed for loading and warmed; one left out gets neither from this
 * list.
 */
const LIBRARIES = [
  FISHING_WEAPON_MOTION,
  FISHING_CANNON_BODY_ART,
  FISHING_WEAPON_EFFECT_ART_V2,
  FISHING_STANDARD_BULLET_ART,
  FISHING_J20_ART,
  FISHING_MODE_ACTORS,
  FISHING_WORLD_ANNOUNCEMENT_ART,
];

/**
 * Importing the module warms nothing: whoever holds `firstLook` has to call this. Capture textures
 * have their own step because they aren't among the libraries.
 */
function warm(): void {
  for (const { sprites } of LIBRARIES) warmRecoveredTextures(sprites);
  warmFishingCaptureTextures();
}

/** What draws the first generation's rooms, with its tables. Loaded with the first such room. */
export const firstLook: FirstLook = {
  assets: [
    ...Object.values(FISHING_REWARD_ATLASES),
    ...FISHING_WORLD_ANNOUNCEMENT_ASSETS,
    ...POLISH_EFFECT_ASSETS,
    ...FISHING_CAPTURE_ANIMATION_ASSETS,
    ...ORIGINAL_SCENE_FISH_ASSETS,
    ...LIBRARIES.flatMap(({ sprites }) => Object.values(sprites).map(({ url }) => url)),
  ],
  warm,
  createModeFishActor,
  modeFishDuration,
  paintFishingFish,
  fishCollisionPose2,
  recoveredProjectile,
  scratchProjectile,
  // Gives nothing when the effects table lacks the weapon's net, so callers must check the result.
  // `scale` may be undefined even when there is a net, if the weapon names none.
  net(weaponId) {
    const { net: effect = '', netScale: scale } = FISHING_WEAPON_MOTION.weapons[weaponId] ?? {};
    return FISHING_WEAPON_MOTION.effects[effect] && { effect, scale };
  },
  nets: FISHING_WEAPON_MOTION,
  // Makes a new animation at each call; `FirstCaptures` keeps the one it gets.
  captures: (parent) => new FishingCaptureAnimation(parent),
};

export const firstCannons: RestoredCannons = { hasRestoredCannon, FishingRestoredCannon };
