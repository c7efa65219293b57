/*
 * Gathers the clips, pictures and figures of the battle into one library while the module loads.
 * Most fish share a clip per prefab, stored as fish plus the count type. Fish in bubbles get a
 * clip under their own key, and the fish table points each of those keys to it. The sprites of all
 * sources are merged, so that the clips find their pictures by uuid.
 */
import { spriteMap } from '../build/sprites';
import { FISHING_CATALOG } from '../fish/fishingCatalog';
import { FISHING_COMBAT_CATALOG } from '../fish/fishingCombatCatalog';
import { fishCollisionProfile2 } from '../fish/fishingFishCollision';
import type { FishArtLibrary, RecoveredEffectClip } from '../records/motion';
import { bubbleClip } from './fish/bubble';
import { fishPictures, swimClip } from './fish/swim';
import { BUBBLES, FISHING_SCENE_FISH_ART, SCENE_PICTURES } from './fishingSceneFishArt';
import { COMPOSITES, compositeClip, PLATE } from './actors/composites';
import { GODS, type GodActor } from './actors/gods';
import { PETS, type PetActor } from './actors/pets';

export interface ModeActorLibrary extends FishArtLibrary {
  readonly gods: Readonly<Record<string, GodActor>>;
  readonly pets: Readonly<Record<string, PetActor>>;
}

type Clips = Readonly<Record<string, RecoveredEffectClip>>;

/**
 * The order matters: when several fish share a count type, the last one supplies the clip in
 * byPrefab, so FISHING_CATALOG goes before FISHING_COMBAT_CATALOG. Composites come later still and
 * replace both.
 */
const pictures = [...FISHING_COMBAT_CATALOG.fish, ...FISHING_CATALOG.fish].map((fish) => {
  // A fish without a collision profile stops the module from loading.
  const { countType } = fishCollisionProfile2(fish.key)!;
  return { countType, frames: fishPictures(fish, 'fish', 'exact-original-mode-actor') };
});

/** Fish of one prefab share its clip, whoever's pictures it shows. */
const byPrefab: Clips = Object.fromEntries([
  ...Object.values(FISHING_SCENE_FISH_ART.fish).map(({ effect, countType }) => {
    return [`fish${countType}`, FISHING_SCENE_FISH_ART.effects[effect]!] as const;
  }),
  ...pictures.map(({ countType, frames }) => [`fish${countType}`, swimClip(countType, frames)] as const),
  ...Object.entries(COMPOSITES).map(([type, row]) => [`fish${type}`, compositeClip(Number(type), row)] as const),
]);

/** Fish in bubbles differ by what swims in them. */
const inBubbles: Clips = Object.fromEntries(
  Array.from(SCENE_PICTURES).flatMap(([key, [shield]]) => {
    // Only the first pendant key counts. If SCENE_PICTURES has nothing for it, bubbleClip receives
    // undefined and leaves the slot open.
    const { countType, pendantKeys: [inside = ''] = [] } = fishCollisionProfile2(key)!;
    const tint = BUBBLES[countType];
    // The tint decides what is a bubble: a count type without one yields an empty list, which
    // flatMap drops. The shield is the first picture of the fish's own row.
    return tint ? [[key, bubbleClip(countType, shield!, tint, SCENE_PICTURES.get(inside))] as const] : [];
  }),
);

/** Everything that swims in a first-generation battle, and the figures around it. */
export const FISHING_MODE_ACTORS: ModeActorLibrary = {
  schema: 1,
  gods: GODS,
  pets: PETS,
  fish: Object.fromEntries(Object.keys(inBubbles).map((key) => [key, { effect: key }])),
  effects: { ...byPrefab, ...inBubbles },
  sprites: {
    ...FISHING_SCENE_FISH_ART.sprites,
    ...spriteMap([PLATE], ...pictures.map(({ frames }) => frames)),
  },
};
