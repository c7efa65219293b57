import { caption, packSheet, picture, type Canvas, type CaptionStyle, type Frame, type Pen } from '../kit';

export interface FontStyle extends Omit<CaptionStyle, 'align' | 'maxWidth' | 'spacing'> {
  readonly characters?: string;
  /** Moves characters apart. */
  readonly gap?: number;
}

/** A picture for each character, all of one line height. */
export function bitmapFont({ characters = '0123456789.+-', gap = 0, ...style }: FontStyle): {
  frames: Record<string, Frame>;
  image: Canvas;
} {
  const { outlineWidth = 0, shadow } = style;
  const edge = outlineWidth + (shadow ? shadow.blur / 2 + Math.abs(shadow.y ?? 0) : 0);
  const height = Math.ceil(style.size * 0.8 + edge * 2 + 2);
  const measuring = picture(1, 1).getContext('2d');
  const steps = new Map(
    [...characters].map((character) => [
      character,
      caption(measuring, character, 0, 0, { ...style, outlineWidth: 0, shadow: undefined }),
    ]),
  );
  const glyphs = [...steps].map(([character, step]) => {
    const draw = (pen: Pen) => caption(pen, character, pen.canvas.width / 2, height / 2, style);
    return [character, picture(step + edge * 2, height, draw)] as const;
  });
  const { image, frames } = packSheet(Object.fromEntries(glyphs));
  for (const [character, frame] of Object.entries(frames)) {
    // Outlines and shadows reach over the neighbours: a character takes only the room of its own strokes.
    const room = Math.round(steps.get(character)! + outlineWidth * 0.7 + gap);
    frame.offX -= Math.round((frame.sourceW - room) / 2);
    frame.sourceW = room;
  }
  return { frames, image };
}
