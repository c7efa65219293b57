/*
 * Writes an amount once and then moves, scales and fades it over a point as a clip prescribes. The
 * constructor draws the text and measures it; each later call of follow reads the clip at the
 * given age and uses the measured bounds to keep the scaled text within the stage margins. Points
 * come in with y upwards and are turned over for the scene, where y runs down.
 */
import { Label, type Point, type SceneNode } from '../../../../../../engine/index';
import {
  drawPictureText,
  measurePictureText,
  type TextBounds,
  type SizedFont,
} from '../../../../kit/picture/picture-font';
import { channelValue, type ClipArt } from '../../../../kit/picture/clip-art';
import { clipSeconds } from '../../../../kit/picture/draw-clip';
import { clamp, STAGE } from '../../stage';
import { effectNode } from '../room-effect';

const MARGIN = 16;
const FREE_WIDTH = STAGE.width - 2 * MARGIN;
const FREE_HEIGHT = STAGE.height - 2 * MARGIN;

/** The amount over a fish. It never leaves the stage, however long it is. */
export class CoinAmount {
  readonly node: SceneNode;
  /**
   * The text's extent at scale 1, around the node's origin. Without it the text can't be fitted,
   * and place uses position and scale as they come.
   */
  private readonly bounds: TextBounds | undefined;

  constructor(parent: SceneNode, text: string, { font, size }: SizedFont, plainColor?: string) {
    this.node = effectNode(parent, 'amount');
    const isDrawn = drawPictureText(this.node, font, text, size);
    this.bounds = measurePictureText(font, text, size);
    // Without a plain colour there is no label to step in for text that the font can't draw.
    if (isDrawn || !plainColor) return;
    const style = { size, color: plainColor, align: 'center', valign: 'middle', width: 450, height: 90 } as const;
    this.node.add(new Label(text, style)).at(-225, -38);
  }

  /** Moves over the point, y upwards, as the clip does at that age. */
  follow(clip: ClipArt, { x, y }: Point, ageMs: number, opacity?: number): void {
    const channels = clip.channels?.get('Node');
    const seconds = clipSeconds(clip, ageMs);
    // Opacity runs from 0 to 255. A value passed in replaces the clip's own, even when it is 0.
    const alpha = opacity ?? channelValue(channels, 'opacity', 0, seconds, 255);
    this.node.alpha = clamp(alpha / 255, 0, 1);
    this.place(
      x + channelValue(channels, 'position', 0, seconds, 0),
      STAGE.height - y - channelValue(channels, 'position', 1, seconds, 0),
      channelValue(channels, 'scale', 0, seconds, 1),
      channelValue(channels, 'scale', 1, seconds, 1),
    );
  }

  private place(x: number, y: number, scaleX: number, scaleY: number): void {
    const { node, bounds } = this;
    if (!bounds) {
      node.at(x, y).scale(scaleX, scaleY);
      return;
    }
    const width = (bounds.maxX - bounds.minX) * Math.abs(scaleX);
    const height = (bounds.maxY - bounds.minY) * Math.abs(scaleY);
    // The text is only ever shrunk, and by the same factor both ways to keep its shape: 3776 wide
    // on a free width of 1888 gives 0.5. A scale of 0 divides by zero, which gives Infinity and
    // leaves the factor at 1.
    const fit = Math.min(1, FREE_WIDTH / width, FREE_HEIGHT / height);
    const across = scaleX * fit;
    const down = scaleY * fit;
    // Text reaching 100 to either side of x 1900 moves to 1804 on a stage 1920 wide, so that it
    // ends 16 before the edge.
    const left = within(x, bounds.minX * across, bounds.maxX * across, STAGE.width);
    node.at(left, within(y, bounds.minY * down, bounds.maxY * down, STAGE.height)).scale(across, down);
  }
}

/** The place next to the wanted one where what reaches from `low` to `high` around it stays on the stage. */
const within = (place: number, low: number, high: number, size: number): number =>
  Math.max(MARGIN - Math.min(low, high), Math.min(size - MARGIN - Math.max(low, high), place));
