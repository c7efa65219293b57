import type { BitmapFont } from './bitmap-font';
import { fallbackFont } from './fallback-font';
import { SceneNode } from '../node/node';
import { layOutText, type TextLayout } from './text-layout';
import { paintText } from './text-painter';
import { styled, type FullTextStyle, type TextStyle } from './text-style';
import { letterPages, typeface } from './typeface';

const displayed = new Set<Label>();

/** Draws the labels whose text, scale or letters have changed. The stage calls it before it draws a frame. */
export function drawLabels(pixelRatio: number): void {
  letterPages.emptyIfFull();
  for (const label of displayed) label.refresh(pixelRatio);
  letterPages.upload();
}

/**
 * A node with a text laid out in its box; without a width or height it takes the text's own size for that side.
 * The text is the node's drawing: a background goes on a node below. It is painted with the next frame; its sizes are right
 * at once.
 */
export class Label extends SceneNode {
  private content: string;
  private look: FullTextStyle;
  private face: BitmapFont | undefined;
  /** How the text lies in the box, by the fonts that had been loaded then. */
  private layout: { fonts: number; text: TextLayout } | undefined;
  private drawn: { layout?: TextLayout; pages?: number; sharpness?: number } = {};
  /** Screen pixels for each of the label's that the letters are painted for. */
  private sharpness = 0;
  private lastScale = 0;
  private steadyFrames = 0;

  constructor(
    text = '',
    { width = 0, height = 0, name, ...style }: TextStyle & { width?: number; height?: number; name?: string } = {},
  ) {
    super(name);
    this.content = text;
    this.look = styled(style);
    super.width = width;
    super.height = height;
    this.on('displayed', () => displayed.add(this));
    this.on('undisplayed', () => displayed.delete(this));
  }

  get text(): string {
    return this.content;
  }
  set text(text: string) {
    if (text === this.content) return;
    this.content = text;
    this.layout = undefined;
  }

  get style(): Readonly<TextStyle> {
    return this.look;
  }
  /** Changes only what is named. */
  restyle(style: TextStyle): this {
    this.look = styled(style, this.look);
    this.layout = undefined;
    return this;
  }

  /** A loaded bitmap font draws the text, scaled to the label's size and untinted; undefined goes back to the plain font. */
  get bitmapFont(): BitmapFont | undefined {
    return this.face;
  }
  set bitmapFont(font: BitmapFont | undefined) {
    if (font === this.face) return;
    this.face = font;
    this.layout = undefined;
  }

  override get width(): number {
    return super.width || this.textWidth;
  }
  override set width(width: number) {
    if (width === super.width) return;
    super.width = width;
    this.layout = undefined;
  }
  override get height(): number {
    return super.height || this.textHeight;
  }
  override set height(height: number) {
    if (height === super.height) return;
    super.height = height;
    this.layout = undefined;
  }

  get textWidth(): number {
    return this.arranged.width;
  }
  get textHeight(): number {
    return this.arranged.height;
  }

  private get arranged(): TextLayout {
    const fonts = fallbackFont.changes;
    if (this.layout?.fonts !== fonts) {
      const { font, bold, ...frame } = this.look;
      const { advance } = this.face ?? typeface(font, bold);
      const text = layOutText(this.content, { ...frame, width: super.width, height: super.height }, advance);
      this.layout = { fonts, text };
    }
    return this.layout.text;
  }

  /** Paints the text if anything about it has changed since the last frame. */
  refresh(pixelRatio: number): void {
    const scale = shownScale(this) * pixelRatio;
    if (!scale) return;
    this.followScale(scale);
    const { sharpness, drawn } = this;
    const now = { layout: this.arranged, pages: letterPages.generation, sharpness };
    if (drawn.layout === now.layout && drawn.pages === now.pages && drawn.sharpness === sharpness) return;
    paintText(this.draw.clear(), now.layout, this.look, this, sharpness, this.face);
    this.drawn = now;
  }

  /**
   * Letters are painted for the very scale that they are shown at, but not anew for every frame of a motion: only when it
   * comes to rest, or when they would look coarse.
   */
  private followScale(scale: number): void {
    this.steadyFrames = scale === this.lastScale ? this.steadyFrames + 1 : 0;
    this.lastScale = scale;
    if (Math.abs(scale - this.sharpness) < this.sharpness * 0.01) return;
    const coarse = scale > this.sharpness * 1.5;
    if (!coarse && this.steadyFrames < 8) return;
    // A text that grows will go on growing.
    this.sharpness = this.sharpness && this.steadyFrames === 0 ? scale * 2 : scale;
  }
}

/** How many stage pixels one pixel of the node takes, or 0 where it can't be seen. */
function shownScale(node: SceneNode): number {
  let area = 1;
  for (let each: SceneNode | undefined = node; each; each = each.parent) {
    if (!each.visible) return 0;
    area *= Math.abs(each.scaleX * each.scaleY);
  }
  return Math.sqrt(area);
}
