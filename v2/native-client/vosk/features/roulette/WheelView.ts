/*
 * Draws the roulette wheel by splitting one clip into three groups: the outer ring, the inner ring
 * and what stands still. The texts are written once, at construction, under the ring they belong
 * to. Each draw takes the clip's time and a pose, turns the two rings, then gives numbers and
 * score the scale and opacity that the art's channels have at that moment. The score's text comes
 * separately, through writeScore.
 */
import type { Point, SceneNode } from '../../../../../engine/index';
import { channelValue, type VoskBitmapFont, type VoskClip } from '../../art';
import { effectNode } from '../../art/effects/room-effect';
import type { RouletteArt } from '../../art/room/roulette';
import { drawClip } from '../../../kit/picture/draw-clip';
import { showOnPicture } from '../../../kit/picture/on-picture';
import { writeNumber, type NumberLook } from '../write-number';
import { PLACE_DEGREES, type WheelPose } from './rings';

interface RingLook {
  readonly layer: string;
  readonly radius: number;
  readonly size: number;
}

const OUTER: RingLook = { layer: 'BigCircle', radius: 286, size: 72 };
const INNER: RingLook = { layer: 'SmallCircle', radius: 152, size: 54 };
const SCORE: NumberLook = { size: 120, color: '#ffe278' };

export interface WheelTexts {
  /** Clockwise from the top. */
  readonly outer: readonly string[];
  readonly inner: readonly string[];
}

interface Ring {
  readonly node: SceneNode;
  readonly clip: VoskClip;
  readonly numbers: SceneNode | undefined;
}

/** The wheel with its rings, its numbers and the score. */
export class WheelView {
  private readonly rings: Readonly<Record<'outer' | 'inner' | 'rest', Ring>>;
  private readonly score: SceneNode;
  private written: string | undefined;

  constructor(
    readonly node: SceneNode,
    clip: VoskClip,
    private readonly art: RouletteArt,
    texts: WheelTexts,
  ) {
    // Matches a whole part of the layer path: 'Node_1/BigCircle/x' counts as BigCircle,
    // 'BigCircle2' does not.
    const has = (name: string) => (layer: string) => layer.split('/').includes(name);
    const [isOuter, isInner] = [has(OUTER.layer), has(INNER.layer)];
    const [outerFont, innerFont] = art.fonts;
    const ring = (shows: (layer: string) => boolean, write?: (ring: SceneNode) => void): Ring => {
      const group = effectNode(node);
      // Hangs under the ring's group, so turning the group carries the numbers along; the rest has
      // no writer and so no numbers.
      const numbers = write && effectNode(group);
      if (numbers) write(numbers);
      return { node: group, clip: { ...clip, tracks: clip.tracks.filter(({ layer }) => shows(layer)) }, numbers };
    };
    this.rings = {
      outer: ring(isOuter, (numbers) => writeRing(numbers, texts.outer, OUTER, outerFont)),
      inner: ring(isInner, (numbers) => writeRing(numbers, texts.inner, INNER, innerFont)),
      rest: ring((layer) => !isOuter(layer) && !isInner(layer)),
    };
    this.score = effectNode(node);
  }

  /** `artMs`: where the wheel's own clip is. */
  draw(artMs: number, { outer, inner }: WheelPose): void {
    const { rings, score } = this;
    rings.outer.node.rotation = outer;
    rings.inner.node.rotation = inner;
    const { channels, duration, speed } = this.art.motion;
    // The channels stay at their last value once the motion is over, while drawClip gets artMs
    // without this limit.
    const seconds = Math.min(duration, (artMs * speed) / 1000);
    const root = channels?.get('Node_1');
    const [across, down] = [channelValue(root, 'scale', 0, seconds, 1), channelValue(root, 'scale', 1, seconds, 1)];
    const alpha = channelValue(root, 'opacity', 0, seconds, 255) / 255;
    for (const { node, clip, numbers } of [rings.outer, rings.inner, rings.rest]) {
      drawClip(node, clip, artMs);
      if (!numbers) continue;
      numbers.scale(across, down);
      numbers.alpha = alpha;
      showOnPicture([numbers], node);
    }
    score.scale(across, down);
    // The two opacities multiply: 0.5 for the wheel and 127.5 of 255 for the score give 0.25.
    score.alpha = (alpha * channelValue(channels?.get('Node_1/SCORE_NUM'), 'opacity', 0, seconds, 255)) / 255;
  }

  /** Nothing hides the score. */
  writeScore(text: string | undefined): void {
    const { score, art } = this;
    score.visible = text !== undefined;
    // The last text is remembered while the score is hidden, so showing the same text again takes
    // no new writing, only the visibility set above.
    if (text === undefined || text === this.written) return;
    this.written = text;
    writeNumber(score, art.fonts[2], text, SCORE);
  }

  place({ x, y }: Point): void {
    this.node.at(x, y);
  }
}

function writeRing(
  ring: SceneNode,
  texts: readonly string[],
  { radius, size }: RingLook,
  font: VoskBitmapFont | undefined,
): void {
  for (const [place, text] of texts.entries()) {
    const degrees = place * PLACE_DEGREES;
    const angle = (degrees * Math.PI) / 180;
    // Zero degrees is the top and y grows downwards: place 2 is 90 degrees, so its outer text
    // stands at x 286, y 0.
    const holder = effectNode(ring).at(Math.sin(angle) * radius, -Math.cos(angle) * radius);
    holder.rotation = degrees;
    writeNumber(holder, font, text, { size, color: '#fff1be' });
  }
}
