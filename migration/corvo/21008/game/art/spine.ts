import { sp, type Node } from '../../../../../hosted/engine';
import { addNode } from '../../../../../hosted/kit/nodes';
import { CORVO_SKELETONS, type CorvoAssetName, type CorvoSkeletonName } from '../../../../../v2/src/mirror-corvo/art';
import type { Point } from '../../../../../v2/src/records/geometry';
import { skeletonOf } from './art';

/** A figure that stands still until it is played. One that the package lacks is a node without a picture. */
export function addSpine(parent: Node, name: CorvoSkeletonName | CorvoAssetName, at?: Point): sp.Skeleton {
  const node = addNode(parent, typeof name === 'string' ? name : 'spine', at);
  const spine = node.addComponent(sp.Skeleton);
  spine.skeletonData = skeletonOf(typeof name === 'string' ? CORVO_SKELETONS[name] : name);
  return spine;
}

const clipsOf = ({ skeletonData }: sp.Skeleton) => skeletonData?.animations ?? [];

/** Plays the first of these clips that the figure has, else its own first one. Gives its length in seconds. */
export function playSpine(spine: sp.Skeleton, names: string | readonly string[], loop = false): number {
  const clips = clipsOf(spine);
  const wanted = [names].flat();
  const clip = wanted.map((name) => clips.find((each) => each.name === name)).find(Boolean) ?? clips[0];
  if (!clip) return 0;
  if (!loop || spine.animation !== clip.name) spine.setAnimation(0, clip.name, loop);
  return clip.duration;
}

/** After the clip that plays now. */
export function queueSpine(spine: sp.Skeleton, name: string, loop = false): void {
  if (clipsOf(spine).some((clip) => clip.name === name)) spine.addAnimation(0, name, loop);
}

export const lengthOf = (spine: sp.Skeleton, name: string): number =>
  clipsOf(spine).find((clip) => clip.name === name)?.duration ?? 0;

/** Plays a clip once and goes with it. */
export function playOnce(
  parent: Node,
  name: CorvoSkeletonName,
  at: Point,
  clip: string,
  { scale = 1, over }: { readonly scale?: number; readonly over?: () => void } = {},
): sp.Skeleton {
  const spine = addSpine(parent, name, at);
  spine.node.setScale(scale, scale);
  const seconds = playSpine(spine, clip);
  spine.scheduleOnce(() => {
    spine.node.destroy();
    over?.();
  }, seconds || 0.4);
  return spine;
}
