/*
 * Loads from one prefab, and from a skeleton that is referenced apart from it, what is needed to
 * show the bag: its nodes, its clips by name, its spine, and the picture and measures of its
 * trail. The prefab and the clips come first, because the interface reader is handed the clips;
 * the interface, the skeleton and the trail's picture then load side by side. A prefab whose trail
 * lacks a picture or an adding material is refused before those three loads begin.
 */
import type { Texture } from '../../../../../engine/index';
import { MIRROR7011_ADDING, type M7011AssetRef } from '../../../../src/mirror7011/art/asset';
import { MIRROR7011_BAG_CLIPS } from '../../../../src/mirror7011/art/specials';
import type { M7011Timeline } from '../../../../src/packages/model';
import { componentsOf, nodesOf } from '../../../../src/packages/model/prefab/prefab';
import { numberOr } from '../../../../src/packages/model/records';
import { fail } from '../../../../src/primitives';
import type { DecodedSkeleton } from '../../../kit/skeleton';
import { PrefabParts, readM7011Ui, type M7011UiArt } from '../boards/ui-art';
import type { M7011Loader } from '../package/M7011Loader';

export type BagClip = (typeof MIRROR7011_BAG_CLIPS)[number];

/** The light that trails behind the bag. */
export interface M7011StreakArt {
  readonly texture: Texture;
  /** Milliseconds that a point of it lives. */
  readonly fade: number;
  /** The square of the way between two points. */
  readonly minSegment: number;
  /**
   * The full breadth: half of it lies on either side of the path.
   */
  readonly width: number;
}

/** The lucky bag that multiplies what a firecracker or a hammer has won. */
export interface M7011FeatureBagArt {
  readonly ui: M7011UiArt;
  readonly clips: ReadonlyMap<BagClip, M7011Timeline>;
  readonly spine: DecodedSkeleton;
  readonly streak: M7011StreakArt;
}

export async function readM7011FeatureBag(
  loader: M7011Loader,
  ref: M7011AssetRef,
  skeleton: M7011AssetRef,
): Promise<M7011FeatureBagArt> {
  const { source } = loader;
  const document = await loader.prefab(ref);
  const clips = await new PrefabParts(loader, ref, [document]).clips(
    MIRROR7011_BAG_CLIPS,
    'M7011_SOURCE_FEATURE_BAG_CLIP:',
  );
  const streaks = nodesOf(document).flatMap((node) => componentsOf(document, node, 'cc.MotionStreak'));
  // Only the first trail found counts. Without one, the empty record yields no picture and the
  // check below fails.
  const data = streaks[0]?.data ?? {};
  const linked = (place: unknown) => document.dependencies[place as number]?.uuid;
  const [picture, material] = [linked(data._texture), linked(data._customMaterial)];
  const isAdded = material && source.assetName(material)?.endsWith(MIRROR7011_ADDING);
  if (!picture || !isAdded) return fail('M7011_SOURCE_FEATURE_BAG_STREAK');
  const [ui, spine, texture] = await Promise.all([
    readM7011Ui(loader, document, { clips: [...clips.values()] }),
    loader.skeleton(skeleton),
    loader.imageOf(picture, ref.bundle),
  ]);
  // The trail's clock counts in milliseconds, so a fade time of 0.5 in the prefab becomes 500
  // here.
  const streak = {
    texture,
    fade: numberOr(data._fadeTime, 1) * 1000,
    minSegment: numberOr(data._minSeg, 1),
    width: numberOr(data._stroke, 64),
  };
  return { ui, clips, spine, streak };
}
