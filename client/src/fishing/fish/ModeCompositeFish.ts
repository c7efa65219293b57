/*
 * Picks the actor that draws a fish by its prefab number: a plain clip, or a body that carries
 * smaller fish. A carrier makes its body first, finds the slots in the body's clip, hangs one fish
 * on each, gathers the pictures of all these clips into `images` and then draws itself at time 0.
 * What goes wrong while hanging goes into `faults` instead of being thrown, and a carrier with
 * faults stays hidden. `faults`, `pendants` and `images` are shared with CarrierFish.
 */
import type { SceneNode } from '../../../../engine/index';
import type { FishCollisionProfile } from '../../../../v2/src/records/fish-collision';
import { FISHING_MODE_ACTORS } from '../../shared/effects/fishingModeActors';
import { fishCollisionProfile2 } from '../../shared/fish/fishingFishCollision';
import { perfBegin, perfCount, perfEnd } from '../../shared/Perf';
import type { FishArtLibrary, RecoveredEffectClip } from '../../shared/records/motion';
import { CarrierFish } from './CarrierFish';
import { effectFor, FishArtEffect, modeFishDuration, type FishActor } from './FishArtEffect';
import { clipFrames, pendantPlace, pendantSlots, type PendantParams } from './Pendants';

/** Prefab numbers of the fish that carry others. */
const COMPOSITES = new Set([43, 44, 45, 46]);

const missingArt = (key: string) => new Error(`MODE_FISH_ART_MISSING:${key}`);

/** Throws for a fish that the library has no clip of. */
export function createModeFishActor(
  key: string,
  parent: SceneNode,
  library: FishArtLibrary = FISHING_MODE_ACTORS,
): FishActor {
  const effect = effectFor(key, library);
  if (effect === undefined) throw missingArt(key);
  // A fish without a profile counts as 0, which is no composite, so it gets the plain clip.
  const { countType = 0 } = fishCollisionProfile2(key) ?? {};
  if (COMPOSITES.has(countType)) return new ModeCompositeFish(key, parent, library);
  return new FishArtEffect(effect, parent, library.effects[effect]!, library);
}

export class ModeCompositeFish extends CarrierFish {
  constructor(
    key: string,
    parent: SceneNode,
    private readonly library: FishArtLibrary = FISHING_MODE_ACTORS,
  ) {
    // Checked before the body is made, so that a throw leaves nothing behind under `parent`.
    const effect = effectFor(key, library);
    const profile = fishCollisionProfile2(key);
    if (effect === undefined || !profile) throw missingArt(key);
    const body = new FishArtEffect(effect, parent, library.effects[effect]!, library);
    super(key, body, `original-fish${profile.countType}-pendants`);
    this.root.name = `mode-composite-fish-${key}`;
    const carried = this.mount(body, profile);
    // After a wrong set-up there are no pictures to gather; the fault is noted already. An empty
    // list still goes on, as it is truthy.
    if (!carried) return;
    const pictures = [body.clip, ...carried].flatMap(clipFrames);
    // The id is the key, so a picture that several clips share is listed once. One that the
    // library lacks stays in, without a url.
    this.images = new Map(pictures.map((id) => [`resource:${id}`, library.sprites[id]?.url]));
    this.draw(0);
  }

  /** Hangs the smaller fish on, and returns the clips of those that could be. */
  private mount(body: FishArtEffect, profile: FishCollisionProfile): RecoveredEffectClip[] | undefined {
    const { countType, pendantKeys = [], pendantParams } = profile;
    const slots = pendantSlots(body.clip);
    // The counts must match exactly: 2 slots for 3 fish give the fault `pendant-slots:3`, and
    // nothing is hung.
    if (pendantKeys.length === 0 || !COMPOSITES.has(countType)) this.faults.push('composite-config');
    else if (slots?.length !== pendantKeys.length) this.faults.push(`pendant-slots:${pendantKeys.length}`);
    else
      return pendantKeys.flatMap((key, i) => this.hang(key, i, body.nodeByName(slots[i]!), pendantParams?.[i]) ?? []);
    return undefined;
  }

  private hang(key: string, index: number, slot: SceneNode | undefined, params: PendantParams | undefined) {
    const { library, faults, pendants } = this;
    const profile = fishCollisionProfile2(key);
    const effect = effectFor(key, library);
    if (!profile || effect === undefined || !slot) return void faults.push(`pendant:${index}:${key}`);
    // The small fish's own `sharpScale` counts only where the carrier's row isn't three finite
    // numbers.
    const place = pendantPlace(params, profile.sharpScale);
    if (!place) return void faults.push(`pendant-scale:${index}`);
    const fish = new FishArtEffect(effect, slot, library.effects[effect]!, library);
    pendants.add(fish, `mode-pendant-${index}-${key}`, place, modeFishDuration(key, library));
    return fish.clip;
  }

  /**
   * The constructor's first draw passes through here too, so it is counted and timed like the
   * rest.
   */
  override draw(seconds: number): void {
    const start = perfBegin();
    perfCount('pym.composite.fish');
    super.draw(seconds);
    perfEnd('pym.composite.draw', start);
  }
}
