/*
 * Prepares one picture of a prefab together with a clip that changes it over time. The clip, the
 * prefab and the clip's pictures are loaded first; the prefab's settings then fill in whatever the
 * clip doesn't drive. Each create() gives a separate node with its own record of what was painted
 * last. The caller passes the elapsed time to draw(), so the track keeps no clock, and any moment
 * can be drawn in any order.
 */
import { SceneNode } from '../../../../engine/index';
import { lastKeyAt } from '../../../src/packages';
import { fieldsOf, numberOr } from '../../../src/packages/model/records';
import { fail, type Fields } from '../../../src/primitives';
import { childrenOf, isPrefab, partsOf, prefabRoot, type AssetRef } from '../package/rows';
import { sampleClipProperty } from '../package/sprite-clip';
import { paintFrame, type MarlArtFrame } from './frame-art';
import type { MarlVexaArt } from './MarlVexaArt';
import { anchorOf, sizeOf } from './rebuild';

/** A prefab's picture that a clip changes, stretches and fades. */
export interface MarlSpriteTrack {
  /** Milliseconds. */
  readonly duration: number;
  /** When the clip names that event, in milliseconds. */
  event(name: string): number | undefined;
  /**
   * Nothing is painted until draw() is called. A height given there overrides the clip's.
   */
  create(): { readonly node: SceneNode; draw(elapsedMs: number, loop?: boolean, height?: number): void };
}

export async function prepareSpriteTrack(
  art: MarlVexaArt,
  ref: AssetRef,
  prefab: AssetRef,
  child: string,
  path: string,
): Promise<MarlSpriteTrack> {
  const [clip, rows] = await Promise.all([art.assets.spriteClip(ref, path), art.assets.asset(prefab)]);
  if (!isPrefab(rows)) return fail(`MARL_NATIVE_SPRITE_TRACK_PREFAB: ${prefab}`);
  const root = prefabRoot(rows);
  // An empty child name means the prefab's root itself.
  const source = child && root ? childrenOf(rows, root).find(({ _name }) => _name === child) : root;
  const sprite = source && partsOf(rows, source, 'cc.Sprite')[0];
  if (!source || !sprite) return fail(`MARL_NATIVE_SPRITE_TRACK_NODE: ${child}`);
  const frames = await Promise.all(
    clip.frames.map(async (frame) => ({
      at: frame.at,
      sprite: frame.sprite ? await art.frame(frame.sprite) : undefined,
    })),
  );
  const { duration, props, events } = clip;
  const look = readLook(source, sprite);

  return {
    duration: duration * 1000,
    event(name) {
      // The clip's times are in seconds, so an event at 0.5 gives 500. An unknown name gives
      // undefined, and an event without a time gives 0.
      const event = events.map(fieldsOf).find(({ func }) => func === name);
      return event && numberOr(event.frame, 0) * 1000;
    },
    create() {
      const node = new SceneNode('sprite-track');
      // The prefab's position goes on this inner node, which leaves the outer one free for the
      // caller to place.
      const image = node.add(new SceneNode('image')).at(look.x, look.y);
      image.rotation = look.rotation;
      image.scaleX = look.scaleX;
      image.scaleY = look.scaleY;
      // Empty at first, so that the first draw paints.
      let shown: readonly unknown[] = [];
      return {
        node,
        draw(elapsedMs, loop = false, givenHeight) {
          const seconds = Math.max(0, elapsedMs) / 1000;
          // With a clip of 2 seconds, 5000 ms is at 1 when looping; otherwise it stays at the end,
          // 2.
          const at = loop ? seconds % duration : Math.min(seconds, duration);
          // Set before the early return below, because a fade has to go on while the picture stays
          // the same.
          image.alpha = (sampleClipProperty(props, 'opacity', at) ?? look.opacity) / 255;
          const frame = frames[lastKeyAt(frames, at)]?.sprite;
          // The caller's height goes first, then the clip's, then the prefab's by its size mode;
          // with no picture it is 0.
          const height =
            givenHeight ?? sampleClipProperty(props, 'height', at) ?? (frame ? look.side(frame, 'height') : 0);
          const anchorY = sampleClipProperty(props, 'anchorY', at) ?? look.anchorY;
          // Only these three can change what is painted; the rest of the box follows from them or
          // is fixed.
          const wanted = [frame, height, anchorY];
          if (wanted.every((value, i) => value === shown[i]) && shown.length > 0) return;
          shown = wanted;
          const width = frame ? look.side(frame, 'width') : 0;
          const { anchorX, sliced, trim } = look;
          // An empty box is cleared instead of drawn.
          const isSeen = width > 0 && height > 0;
          paintFrame(image, isSeen ? frame : undefined, { width, height, anchorX, anchorY, sliced, trim });
        },
      };
    },
  };
}

const RAW = 2;
const TRIMMED = 1;

function readLook(source: Fields, sprite: Fields) {
  const { x, y } = fieldsOf(source._position);
  const size = sizeOf(source);
  // The size mode decides whose side counts. For a picture 100 wide, 80 without its clear borders,
  // on a node 120 wide, RAW gives 100, TRIMMED 80 and any other mode 120.
  const side = (frame: MarlArtFrame, name: 'width' | 'height') => {
    if (sprite._sizeMode === RAW) return name === 'width' ? frame.originalWidth : frame.originalHeight;
    return sprite._sizeMode === TRIMMED ? frame[name] : size[name];
  };
  const sliced = sprite._type === 1;
  // A sliced sprite counts as trimmed too, so a picture without borders is stretched over the
  // whole box.
  return {
    x: numberOr(x, 0),
    y: -numberOr(y, 0),
    rotation: numberOr(source._rotationX, 0),
    scaleX: numberOr(source._scaleX, 1),
    scaleY: numberOr(source._scaleY, 1),
    opacity: numberOr(source._opacity, 255),
    ...anchorOf(source),
    sliced,
    trim: sliced || sprite._isTrimmedMode !== false,
    side,
  };
}
