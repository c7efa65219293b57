/*
 * Writes an amount with one picture per character, in a row centred on its node. `show` decides
 * between pictures and the plain label, and `draw` measures the row before it places anything,
 * since both the shrinking and the left edge depend on the total.
 */
import { SceneNode, type Color, type Label } from '../../../../engine/index';
import type { Spot } from './pictures';
import { centredText } from './texts';
import { drawArt, type FrameArt } from '../picture/frame-art';

/** Pictures of single characters. */
export type DigitFrames = Readonly<Record<string, FrameArt>>;

interface DigitsPlan {
  readonly at?: Spot;
  readonly width: number;
  readonly scale: number;
  readonly gap?: number;
  /** Of the plain text that stands in where a character has no picture; nothing does without it. */
  readonly color?: Color;
}

/** An amount in the game's own digits, centred, and smaller where it wouldn't fit. */
export class FrameDigits {
  private readonly node: SceneNode;
  private readonly plain: Label | undefined;
  private text = '';

  constructor(
    parent: SceneNode,
    private readonly frames: DigitFrames,
    private readonly plan: DigitsPlan,
  ) {
    const { at = [0, 0], width, color } = plan;
    this.node = parent.add(new SceneNode()).at(...at);
    if (color) this.plain = centredText(this.node, '', [width, 40], 0, 0, { size: 28, color });
  }

  at(x: number, y: number): void {
    this.node.at(x, y);
  }

  show(text: string): void {
    // Amounts may be shown again and again; only a changed text is redrawn.
    if (text === this.text) return;
    this.text = text;
    this.node.draw.clear();
    const glyphs = Array.from(text, (character) => this.frames[character]);
    // One character without a picture sends the whole text to the label, so the two are never
    // mixed.
    const isDrawn = !glyphs.includes(undefined);
    if (this.plain) this.plain.text = isDrawn ? '' : text;
    if (isDrawn && glyphs.length) this.draw(glyphs as FrameArt[]);
  }

  private draw(glyphs: readonly FrameArt[]): void {
    const { width, scale, gap = 1 } = this.plan;
    // Starts at minus one gap, as n glyphs have n - 1 gaps between them. Three glyphs of 20 with
    // gap 1 make 62; in a width of 31 all is halved and starts at -15.5.
    const total = glyphs.reduce((sum, glyph) => sum + glyph.originalWidth * scale + gap, -gap);
    const fit = Math.min(1, width / total);
    let left = (-total * fit) / 2;
    for (const glyph of glyphs) {
      const size = glyph.originalWidth * scale * fit;
      drawArt(this.node, glyph, left + size / 2, 0, scale * fit);
      left += size + gap * fit;
    }
  }
}
