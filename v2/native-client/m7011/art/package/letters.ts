import type { Drawing } from '../../../../../engine/index';
import type { M7011ScoreLabel } from '../../../../src/mirror7011/art/descriptor';
import { fail, isRecord } from '../../../../src/primitives';
import { cornersOf, type FrameArt } from '../../../kit/picture/frame-art';
import type { PictureFont } from '../../../kit/picture/picture-font';

/** A picture of one of the game's atlases. */
export type M7011Sprite = FrameArt;

export interface M7011Glyph {
  readonly advance: number;
  /** From the pen and the line's top to what is seen of the letter. */
  readonly x: number;
  readonly y: number;
  /** Missing where nothing is seen, as of a space. */
  readonly sprite?: Pick<FrameArt, 'atlas' | 'width' | 'height' | 'uv'>;
}

/** The game's own letters for amounts. */
export interface M7011BitmapFont {
  readonly size: number;
  readonly glyphs: ReadonlyMap<string, M7011Glyph>;
}

/** Cuts each letter out of the font's picture, whose clear borders its atlas may leave out. */
export function cutLetters({ frame, glyphs, size }: PictureFont, name: string): M7011BitmapFont {
  const left = (frame.originalWidth - frame.width) / 2 + frame.offsetX;
  const top = (frame.originalHeight - frame.height) / 2 + frame.offsetY;
  const letters = Object.entries(glyphs).flatMap(([code, { rect, xAdvance, xOffset, yOffset }]) => {
    if (!isRecord(rect)) return [];
    const right = rect.x + rect.width;
    const bottom = rect.y + rect.height;
    const isInside = rect.x >= 0 && rect.y >= 0 && right <= frame.originalWidth && bottom <= frame.originalHeight;
    if (!isInside) return fail(`M7011_ART_FONT_RECT:${name}`);
    const x = Math.max(rect.x, left);
    const y = Math.max(rect.y, top);
    const width = Math.min(right, left + frame.width) - x;
    const height = Math.min(bottom, top + frame.height) - y;
    const share = (at: number, from: number, of: number) => (at - from) / of;
    const uv = cornersOf(
      frame,
      share(x, left, frame.width),
      share(y, top, frame.height),
      share(x + width, left, frame.width),
      share(y + height, top, frame.height),
    );
    const isSeen = width > 0 && height > 0;
    const glyph: M7011Glyph = {
      advance: xAdvance,
      x: xOffset + x - rect.x,
      y: yOffset + y - rect.y,
      ...(isSeen && { sprite: { atlas: frame.atlas, width, height, uv } }),
    };
    return [[String.fromCodePoint(Number(code)), glyph] as const];
  });
  return { size, glyphs: new Map(letters) };
}

/** Stretches a picture, without its clear borders, into the rectangle. */
export function drawM7011Sprite(
  draw: Drawing,
  { atlas, uv, width: ownWidth, height: ownHeight }: Pick<FrameArt, 'atlas' | 'uv' | 'width' | 'height'>,
  x: number,
  y: number,
  width = ownWidth,
  height = ownHeight,
): void {
  draw.image(atlas, x, y, width, height, { uvs: uv });
}

/** The room that an amount takes at a scale, with a little air around it. */
export function scoreSize(
  font: M7011BitmapFont,
  { fontSize, lineHeight, spacing }: Pick<M7011ScoreLabel, 'fontSize' | 'lineHeight' | 'spacing'>,
  text: string,
  scale: number,
): { width: number; height: number } {
  const letters = Array.from(text);
  const advance = letters.reduce((sum, letter) => sum + (font.glyphs.get(letter)?.advance ?? 0), 0);
  const width = (advance * fontSize) / font.size + Math.max(0, letters.length - 1) * spacing;
  return { width: Math.max(fontSize, width) * scale + 8, height: Math.max(fontSize, lineHeight) * scale + 8 };
}

/** Adds an amount to the drawing, its middle at `centerX`. Nothing is drawn where the font lacks a letter: that fails. */
export function drawM7011Number(
  draw: Drawing,
  font: M7011BitmapFont,
  text: string,
  centerX: number,
  top: number,
  size: number,
  maxWidth = Infinity,
  spacing = 0,
): void {
  const row = Array.from(text, (letter) => font.glyphs.get(letter) ?? fail('M7011_ART_FONT_GLYPH'));
  const advance = row.reduce((sum, glyph) => sum + glyph.advance, 0);
  const scale = Math.min(size / font.size, maxWidth / Math.max(1, advance));
  let pen = centerX - (advance * scale + Math.max(0, row.length - 1) * spacing) / 2;
  for (const { advance: step, x, y, sprite } of row) {
    if (sprite) {
      drawM7011Sprite(draw, sprite, pen + x * scale, top + y * scale, sprite.width * scale, sprite.height * scale);
    }
    pen += step * scale + spacing;
  }
}
