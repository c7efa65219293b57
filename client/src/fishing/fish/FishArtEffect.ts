import type { SceneNode } from '../../../../engine/index';
import { FISHING_MODE_ACTORS } from '../../shared/effects/fishingModeActors';
import { clipSeconds } from '../../shared/effects/fishingRecoveredPlayer';
import { fishCollisionProfile2 } from '../../shared/fish/fishingFishCollision';
import type { FishArtLibrary, RecoveredEffectClip, RecoveredMotionLibrary } from '../../shared/records/motion';
import { RecoveredEffect } from '../clips/RecoveredEffect';

/** The picture of one fish, moved by its clip. Its owner places it and keeps the time. */
export interface FishActor {
  readonly root: SceneNode;
  draw(seconds: number): void;
  setNodeLayout: RecoveredEffect['setNodeLayout'];
  dispose(): void;
}

/** The clip that draws a fish: its own, else the one of its prefab. */
export function effectFor(key: string, { fish, effects }: FishArtLibrary): string | undefined {
  const named = fish[key]?.effect;
  if (named !== undefined && effects[named]) return named;
  const profile = fishCollisionProfile2(key);
  if (!profile) return undefined;
  const prefab = `/fish_${String(profile.countType).padStart(3, '0')}.prefab`;
  return Object.keys(effects).find((effect) => effects[effect]!.sourcePrefab?.endsWith(prefab));
}

/** Seconds after which a fish's clip begins anew. */
export function modeFishDuration(key: string, library: FishArtLibrary = FISHING_MODE_ACTORS): number {
  const clip = library.effects[effectFor(key, library) ?? ''];
  return clip && clip.duration > 0 && clip.speed > 0 ? clipSeconds(clip) : 1;
}

const copies = new WeakMap<FishArtLibrary, Map<string, RecoveredMotionLibrary>>();

/** The library as the clip player wants it: fish clips count their anchors from the bottom edge, the player from the top. */
export function fishArtLibrary(key: string, library: FishArtLibrary): RecoveredMotionLibrary {
  let known = copies.get(library);
  if (!known) copies.set(library, (known = new Map()));
  let copy = known.get(key);
  if (!copy) known.set(key, (copy = turned(key, library)));
  return copy;
}

function turned(key: string, { sprites, effects }: FishArtLibrary): RecoveredMotionLibrary {
  const clip = effects[key];
  const nodes = clip?.nodes.map((node) => (node.anchorY === undefined ? node : { ...node, anchorY: 1 - node.anchorY }));
  return { sprites, effects: clip && nodes ? { ...effects, [key]: { ...clip, nodes } } : effects };
}

/** A fish that one clip draws. It swims on the spot, wherever its clip was recorded. */
export class FishArtEffect extends RecoveredEffect implements FishActor {
  constructor(
    key: string,
    parent: SceneNode,
    readonly clip: RecoveredEffectClip,
    readonly fishLibrary: FishArtLibrary,
  ) {
    super(key, parent, fishArtLibrary(key, fishLibrary));
  }

  override draw(seconds: number): void {
    super.draw(seconds);
    const { nodes } = this.clip;
    const [first] = nodes;
    nodes.forEach(({ parent = -1, x, y }, index) => {
      if (parent < 0) this.nodes[index]!.at(x - first!.x, y - first!.y);
    });
  }
}
