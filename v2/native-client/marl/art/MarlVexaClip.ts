import { SceneNode } from '../../../../engine/index';
import { lastKeyAt } from '../../../src/packages';
import type { ClipProps } from '../package/sprite-clip';
import { applyClipPose, PLAIN_POSE } from './clip-pose';
import { drawMarlFrame, drawSlicedFrame, hasInsets, type MarlArtFrame } from './frame-art';

/** A clip's pictures, shared by all who play it. */
export interface LoadedClip {
  /** Seconds. */
  readonly duration: number;
  readonly frames: readonly ClipFrame[];
  readonly props?: ClipProps;
  readonly events: readonly unknown[];
}

export interface ClipFrame {
  readonly at: number;
  /** Nothing where the clip shows nothing. */
  readonly sprite?: MarlArtFrame | undefined;
}

/** A box that a picture with borders is stretched into; `anchorY` of its height lies above the node. */
export interface SlicedBox {
  readonly width: number;
  readonly height: number;
  readonly anchorY: number;
}

const HIT = '#ff9696';
/** In place of a frame's number. */
const NOTHING = -1;
const STALE = -2;

/** Plays a clip in a node of its own, which the caller places and destroys. */
export class MarlVexaClip {
  readonly node = new SceneNode('marl-clip');
  readonly duration: number;
  /** The node that the clip's own curves move. */
  private readonly artNode: SceneNode;
  private readonly frames: readonly ClipFrame[];
  private readonly props: ClipProps | undefined;
  private shown = NOTHING;
  private shownBox: SlicedBox | undefined;
  private tint = '#ffffff';

  constructor({ duration, frames, props }: Omit<LoadedClip, 'events'>, content?: SceneNode) {
    this.duration = duration;
    this.frames = frames;
    this.props = props && Object.keys(props).length > 0 ? props : undefined;
    this.artNode = this.props ? this.node.add(new SceneNode('art')) : this.node;
    if (content) this.artNode.add(content);
  }

  draw(elapsedMs: number, loop = false, sliced?: SlicedBox): void {
    const seconds = Math.max(0, elapsedMs) / 1000;
    const at = loop ? seconds % this.duration : Math.min(seconds, this.duration);
    if (this.props) applyClipPose(this.artNode, this.props, at, PLAIN_POSE);
    const index = lastKeyAt(this.frames, at);
    const { shownBox } = this;
    if (index === this.shown && sliced?.width === shownBox?.width && sliced?.height === shownBox?.height) return;
    const sprite = this.frames[index]?.sprite;
    if (this.shown !== NOTHING) this.artNode.draw.clear();
    // A picture that is still to come is looked for again.
    this.shown = sprite ? index : NOTHING;
    this.shownBox = sliced && { ...sliced };
    if (sprite) this.paint(sprite, sliced);
  }

  /** Colours the fish that a shot has met. */
  setHit(isHit: boolean): void {
    const tint = isHit ? HIT : '#ffffff';
    if (tint === this.tint) return;
    this.tint = tint;
    if (this.shown !== NOTHING) this.shown = STALE;
  }

  private paint(sprite: MarlArtFrame, sliced: SlicedBox | undefined): void {
    const { artNode, tint } = this;
    if (sliced && hasInsets(sprite)) {
      const { width, height, anchorY } = sliced;
      return drawSlicedFrame(artNode, sprite, -width / 2, -height * anchorY, width, height);
    }
    const { width, height, offsetX, offsetY } = sprite;
    drawMarlFrame(artNode, sprite, offsetX - width / 2, offsetY - height / 2, width, height, tint);
  }
}
