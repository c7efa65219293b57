import { caption, packSheet, picture, type Canvas, type CaptionStyle, type Frame } from '../kit';

export interface FontStyle extends Omit<CaptionStyle, 'align' | 'maxWidth' | 'spacing'> {
  readonly characters?: string;
  /** Blank space that a character keeps after itself; negative lets outlines overlap. */
  readonly gap?: number;
}

/** A picture for each character, all of one line height. */
export function bitmapFont({ characters = '0123456789.+-', gap = 0, ...style }: FontStyle): {
  frames: Record<string, Frame>;
  image: Canvas;
} {
  const edge = (style.outlineWidth ?? 0) + (style.shadow ? style.shadow.blur / 2 + Math.abs(style.shadow.y ?? 0) : 0);
  const height = Math.ceil(style.size * 0.8 + edge * 2 + 2);
  const measuring = picture(1, 1).getContext('2d');
  const glyphs = [...characters].map((character) => {
    const width = caption(measuring, character, 0, 0, { ...style, outlineWidth: 0, shadow: undefined });
    const canvas = picture(width + edge * 2, height, (pen) => caption(pen, character, pen.canvas.width / 2, height / 2, style));
    return [character, canvas] as const;
  });
  const { image, frames } = packSheet(Object.fromEntries(glyphs));
  for (const frame of Object.values(frames)) frame.sourceW += gap;
  return { frames, image };
}
