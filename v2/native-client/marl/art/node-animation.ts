/*
 * Plays a build's clip on nodes that were already rebuilt. Binding finds the clip, pairs its
 * tracks with the node and the nodes its paths name, and registers an advance function in the
 * art's list of scene animations. Each advance turns the elapsed time into a clip time, poses the
 * nodes and swaps pictures where the key has changed. Binding has to come after the children exist
 * and their sprites are painted, since both the paths and the paint functions are looked up then.
 */
import type { SceneNode } from '../../../../engine/index';
import { lastKeyAt } from '../../../src/packages';
import { fieldsOf, isFinite, list, numberOr } from '../../../src/packages/model/records';
import { requireValue, type Fields } from '../../../src/primitives';
import { refOf } from '../package/rows';
import { spriteKeys, wrapClipTime, type ClipProps } from '../package/sprite-clip';
import { applyClipPose, type RestPose } from './clip-pose';
import type { MarlArtFrame } from './frame-art';
import type { MarlVexaArt } from './MarlVexaArt';
import type { ClipFrame } from './MarlVexaClip';

export type PaintSprite = (frame: MarlArtFrame | undefined) => void;

interface Track {
  readonly node: SceneNode;
  readonly rest: RestPose;
  readonly props: ClipProps | undefined;
  readonly frames: readonly ClipFrame[];
  readonly paint: PaintSprite | undefined;
  /**
   * Index of the key whose picture was painted last, so that the same picture isn't drawn again on
   * each step.
   */
  shown: number;
}

/** Moves a rebuilt node and those below it as one of the build's clips says. */
export class MarlVexaNodeAnimation {
  private elapsed = 0;

  constructor(
    private readonly duration: number,
    private readonly wrapMode: number,
    private readonly tracks: readonly Track[],
  ) {
    // Puts the nodes into the clip's first pose at once, before any time has passed.
    this.advance(0);
  }

  advance(seconds: number): void {
    // Negative steps count as none, so the clip can't run backwards.
    this.elapsed += Math.max(0, seconds);
    const at = wrapClipTime(this.elapsed, this.duration, this.wrapMode);
    for (const track of this.tracks) {
      applyClipPose(track.node, track.props, at, track.rest);
      if (!track.paint || track.frames.length === 0) continue;
      // The index is held at 0 or above, so a time before the first key shows the first picture.
      const index = Math.max(0, lastKeyAt(track.frames, at));
      if (index === track.shown) continue;
      track.shown = index;
      // A key without a picture passes undefined on, which clears what the node has drawn.
      track.paint(track.frames[index]!.sprite);
    }
  }
}

/** Lets a rebuilt node play the clip that it plays when it is loaded. */
export async function bindAnimation(art: MarlVexaArt, node: SceneNode, component: Fields): Promise<void> {
  // Without a default clip, the first of the component's list is taken.
  const ref = refOf(component._defaultClip) ?? refOf(list(component._clips)[0]);
  // Only an explicit false holds the clip back; a component that doesn't say plays.
  if (ref === undefined || component.playOnLoad === false) return;
  const { __type__: type, _duration: duration, wrapMode, curveData } = await art.assets.record(ref);
  const isClip = type === 'cc.AnimationClip' && isFinite(duration) && duration > 0 && !!curveData;
  requireValue(isClip, `MARL_NATIVE_ANIMATION_CLIP: ${ref}`);
  const own = fieldsOf(curveData);
  // The clip's own curves move the node itself; the entries under paths move nodes below it.
  const places: [SceneNode, Fields][] = [[node, own]];
  for (const [path, track] of Object.entries(fieldsOf(own.paths))) {
    const target = pathNode(node, path);
    // A path can lead nowhere when a node was left out of the rebuild; the other tracks still
    // play.
    if (target) places.push([target, fieldsOf(track)]);
    else console.warn('[tidewyn] marl animation path missing', node.name, path);
  }
  const tracks = await Promise.all(places.map(([target, track]) => readTrack(art, target, track)));
  const animation = new MarlVexaNodeAnimation(duration, numberOr(wrapMode, 0), tracks);
  art.sceneAnimations.push({ node, advance: (seconds) => animation.advance(seconds) });
}

async function readTrack(art: MarlVexaArt, node: SceneNode, track: Fields): Promise<Track> {
  // These are the values as rebuilt, before the clip moves anything. The y is turned back to point
  // up, as in the source data.
  const { x, y, scaleX, scaleY } = node;
  return {
    node,
    rest: { x, y: -y, scaleX, scaleY },
    props: track.props as ClipProps | undefined,
    frames: await animationFrames(art, spriteKeys(track)),
    paint: art.spriteSlots.get(node),
    shown: -2,
  };
}

/** A picture that can't be read leaves its time empty. */
const animationFrames = (art: MarlVexaArt, keys: unknown): Promise<ClipFrame[]> =>
  Promise.all(
    list(keys).map(async (key) => {
      const { frame, value } = fieldsOf(key);
      const at = numberOr(frame, 0);
      const ref = refOf(value);
      if (ref === undefined) return { at, sprite: undefined };
      try {
        // The catch below needs this await: without it a failed load would get past it and reject
        // the whole clip.
        return { at, sprite: await art.frameOf(ref) };
      } catch (error) {
        console.warn('[tidewyn] marl animation frame skipped', at, error);
        return { at, sprite: undefined };
      }
    }),
  );

/** The node below another one that a path of names leads to. */
export const pathNode = (host: SceneNode, path: string): SceneNode | undefined =>
  path.split('/').reduce<SceneNode | undefined>((node, name) => node?.child(name), host);
