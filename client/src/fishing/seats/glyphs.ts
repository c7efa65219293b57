import type { Drawing, Rect, Texture } from '../../../../engine';

/** A digit's rectangle in its picture, and where it is drawn. */
export interface PlacedGlyph {
  readonly source: Rect;
  readonly target: Rect;
}

export function drawGlyphs(draw: Drawing, picture: Texture, glyphs: readonly PlacedGlyph[], x = 0, y = 0): void {
  for (const { source, target } of glyphs) {
    const glyph = picture.cut(source.x, source.y, source.width, source.height);
    draw.image(glyph, x + target.x, y + target.y, target.width, target.height);
  }
}

/** The size at which plain letters stand in for digits: they must fit into the same box. */
export const fallbackSize = (text: string, size: number, width: number, height: number): number =>
  Math.max(1, Math.min(size, height, Math.max(1, width) / Math.max(1, text.length) / 0.65));
