import { FISHING_FISH_COLLISION_CATALOG2 } from '../../fish/fishingFishCollisionCatalog';
import { effectNode } from '../../build/motion';
import { picture, type Trim } from '../../build/sprites';
import type { FishFrames } from '../../records/catalogue';
import type { RecoveredEffectClip } from '../../records/motion';
import type { RecoveredSpriteFrame } from '../../records/sprite';

const SAMPLE = 24;

/** The pictures of a fish, each with an image of its own. */
export const fishPictures = (
  { frames, width, height }: Pick<FishFrames, 'frames' | 'width' | 'height'>,
  set: string,
  origin: string,
  trim: Trim & { readonly size?: readonly [number, number] } = {},
): RecoveredSpriteFrame[] =>
  frames.map((url) => {
    const name = url.slice(url.lastIndexOf('/') + 1, url.lastIndexOf('.'));
    return picture({ set, name, url, size: [width, height], origin, ...trim });
  });

/** Shows the pictures in turn, over the length of the clip. */
export const inTurn = (pictures: readonly RecoveredSpriteFrame[], duration: number) => ({
  initialFrame: pictures[0]!.uuid,
  frames: pictures.map(({ uuid }, index) => ({ at: (index * duration) / pictures.length, frame: uuid })),
});

/** A fish that swims with its pictures, in the body that its prefab describes. */
export function swimClip(countType: number, pictures: readonly RecoveredSpriteFrame[]): RecoveredEffectClip {
  const prefab = FISHING_FISH_COLLISION_CATALOG2.prefabs.get(countType);
  if (!prefab) throw new Error(`FISH_PREFAB_MISSING ${countType}`);
  const { drawWidth, drawHeight, anchorX, anchorY, trimmed, sourcePrefab, nodes, animations } = prefab;
  const [{ clips, firstClip = '' }] = animations as [(typeof animations)[number]];
  const { duration, speed } = clips[firstClip]!;
  const body = { drawWidth, drawHeight, anchorX, anchorY, trimmed, ...inTurn(pictures, duration) };
  return {
    name: firstClip,
    duration,
    speed,
    sample: SAMPLE,
    sourcePrefab,
    nodes: [effectNode(nodes[0]!.name, -1, body)],
  };
}
