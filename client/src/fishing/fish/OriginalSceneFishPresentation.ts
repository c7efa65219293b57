/*
 * Draws the fish of the scenes, with the smaller fish that some of them carry. The factory refuses
 * keys outside the catalogue, then the constructor looks up clip and profile, lets
 * createModeFishActor make the body, hangs the smaller fish and lists the images to wait for
 * before it draws at time 0. A missing clip or profile of the carrier throws, while trouble with a
 * carried fish is noted in `faults`, which keeps the whole fish hidden. All lookups go through one
 * library, which tests can replace.
 */
import type { SceneNode } from '../../../../engine/index';
import type { FishCollisionProfile } from '../../../../v2/src/records/fish-collision';
import { FISHING_SCENE_FISH_ART } from '../../shared/effects/fishingSceneFishArt';
import { fishCollisionProfile2 } from '../../shared/fish/fishingFishCollision';
import { FISHING_SCENE_FISH_CATALOG } from '../../shared/fish/fishingSceneFishCatalog';
import type { FishArtLibrary, RecoveredEffectClip } from '../../shared/records/motion';
import { CarrierFish } from './CarrierFish';
import { FishArtEffect, modeFishDuration, type FishActor } from './FishArtEffect';
import { createModeFishActor } from './ModeCompositeFish';
import { clipFrames, pendantPlace, pendantSlots, type PendantParams } from './Pendants';

/** Not of the scenes' catalogue, but it looks like their lightning fish. */
const BOMB_FISH = 'baozhay';

/**
 * A new object with a new `fish` table, so the bomb fish isn't written into the shared record.
 */
const LIBRARY: FishArtLibrary = {
  ...FISHING_SCENE_FISH_ART,
  fish: { ...FISHING_SCENE_FISH_ART.fish, [BOMB_FISH]: { effect: 'sceneFish19' } },
};

const KEYS = new Set([...FISHING_SCENE_FISH_CATALOG.fish.map(({ key }) => key), BOMB_FISH]);

/** To be loaded before the first of these fish shows. */
export const ORIGINAL_SCENE_FISH_ASSETS: readonly string[] = Object.freeze([
  ...new Set(Object.values(LIBRARY.sprites).map(({ url }) => url)),
]);

export const isOriginalSceneFish = (key: string): boolean => KEYS.has(key);

/** Seconds after which the fish's clip begins anew. */
export const originalSceneFishDuration = (key: string): number => modeFishDuration(key, LIBRARY);

/** Throws for a fish that belongs to no scene, and for one that lacks its clip or its profile. */
export function createOriginalSceneFishActor(key: string, parent: SceneNode): OriginalSceneFishPresentation {
  // Asked here and not in the constructor, which takes any key that its library and the profiles
  // know.
  if (!isOriginalSceneFish(key)) throw new Error(`ORIGINAL_SCENE_FISH_UNKNOWN:${key}`);
  return new OriginalSceneFishPresentation(key, parent);
}

/**
 * Goes by the fish's own entry alone. effectFor also falls back on the clip of the fish's prefab,
 * so a fish can have art there and none here.
 */
const clipOf = (key: string, { fish, effects }: FishArtLibrary) => effects[fish[key]?.effect ?? ''];

export class OriginalSceneFishPresentation extends CarrierFish {
  constructor(
    key: string,
    parent: SceneNode,
    private readonly library = LIBRARY,
  ) {
    // Both lookups come before `super`, because its argument already builds the body under
    // `parent`.
    const clip = clipOf(key, library);
    const profile = fishCollisionProfile2(key);
    if (!clip) throw new Error(`MODE_FISH_ART_MISSING:${key}`);
    if (!profile) throw new Error(`ORIGINAL_SCENE_FISH_COLLIDER_MISSING:${key}`);
    super(key, createModeFishActor(key, parent, library), `original-scene-prefab-${profile.countType}`);
    this.root.name = `original-scene-fish-${key}`;
    const frames = [clip, ...this.mount(clip, profile)].flatMap(clipFrames);
    const urls = frames.flatMap((id) => library.sprites[id]?.url ?? []);
    // Keyed by url, so frames cut from one image make one entry. Frames that the library lacks
    // were dropped above.
    this.images = new Map(urls.map((url) => [url, url]));
    this.draw(0);
  }

  /** Hangs the smaller fish on, and returns the clips of those that could be. */
  private mount(body: RecoveredEffectClip, { pendantKeys = [], pendantParams }: FishCollisionProfile) {
    const slots = pendantSlots(body) ?? [];
    // Slots without fish, or fish without slots, are no fault. With 2 slots and 1 fish the fault
    // is noted, yet the fish is still hung.
    const isUneven = slots.length > 0 && pendantKeys.length > 0 && slots.length !== pendantKeys.length;
    if (isUneven) this.faults.push('pendant-count');
    return pendantKeys.flatMap((key, i) => this.hang(key, i, this.slot(slots[i]), pendantParams?.[i]) ?? []);
  }

  /** What has no slot of its own hangs on the body itself. */
  private slot(name: string | undefined): SceneNode | undefined {
    // Reached when the body has no slots, and for the fish left over when there are more fish than
    // slots.
    if (name === undefined) return this.root;
    return this.base instanceof FishArtEffect ? this.base.nodeByName(name) : undefined;
  }

  private hang(key: string, index: number, slot: SceneNode | undefined, params: PendantParams | undefined) {
    const { library, faults, pendants } = this;
    const clip = clipOf(key, library);
    const profile = fishCollisionProfile2(key);
    if (!clip || !profile || !slot) return void faults.push(`pendant:${index}:${key}`);
    const place = pendantPlace(params, profile.sharpScale);
    if (!place) return void faults.push(`pendant-scale:${key}`);
    // Made by the factory, so a carried fish with a composite's number brings its own smaller fish
    // along.
    const fish: FishActor = createModeFishActor(key, slot, library);
    pendants.add(fish, `original-scene-pendant-${key}`, place, modeFishDuration(key, library));
    return clip;
  }
}
