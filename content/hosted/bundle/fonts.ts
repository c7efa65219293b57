import type { Glyph } from '../../../v2/src/packages/write';
import { caption, packSheet, picture, type CaptionStyle } from '../../kit';
import type { Row } from './rows';

export interface LetterStyle extends Omit<CaptionStyle, 'align' | 'maxWidth' | 'spacing'> {
  readonly characters: string;
  /** What a letter shows, where a text says something else. */
  readonly shown?: Readonly<Record<string, string>>;
}

const SHOWN: Readonly<Record<string, string>> = { '*': '×', x: '×' };

/** Letters drawn by hand. `id` is the one by which a game asks for them, where it doesn't go by the path. */
export function font(path: string, style: LetterStyle, id?: string): Row[] {
  let drawn: ReturnType<typeof drawLetters> | undefined;
  const letters = () => (drawn ??= drawLetters(style));
  const pictured = `${path}_letters`;
  return [
    { path: pictured, sheet: 'font', draw: () => letters().image },
    {
      path,
      type: 'cc.BitmapFont',
      id,
      write: (writer, find) => {
        const { glyphs, lineHeight } = letters();
        return writer.font(path, find('cc.SpriteFrame', pictured), { fontSize: style.size, lineHeight, glyphs });
      },
    },
  ];
}

export function drawLetters({ characters, shown = SHOWN, ...style }: LetterStyle) {
  const { size, outlineWidth = 0, shadow } = style;
  const edge = outlineWidth + (shadow ? shadow.blur / 2 + Math.abs(shadow.y ?? 0) : 0);
  // Commas hang below the line.
  const height = Math.ceil(size * 1.12 + edge * 2);
  const measuring = picture(1, 1).getContext('2d');
  const widths = new Map(
    Array.from(characters, (letter) => {
      const bare = { ...style, outlineWidth: 0, shadow: undefined };
      return [letter, caption(measuring, shown[letter] ?? letter, 0, 0, bare)];
    }),
  );
  const pictures = Array.from(widths, ([letter, width]) => {
    const room = picture(width + edge * 2, height, (pen) =>
      caption(pen, shown[letter] ?? letter, pen.canvas.width / 2, height / 2, style),
    );
    return [letter, room] as const;
  });
  const { image, frames } = packSheet(Object.fromEntries(pictures));
  const glyphs = Object.entries(frames).map(([letter, { x, y, w, h, offX, offY, sourceW }]): [string, Glyph] => {
    // Outlines reach over the neighbours: a letter takes only the room of its own strokes.
    const xAdvance = Math.round(widths.get(letter)! + outlineWidth * 0.7);
    const xOffset = offX - Math.round((sourceW - xAdvance) / 2);
    // Lines are as high as the size: outlines and commas reach out of them.
    const yOffset = offY - (height - size) / 2;
    return [letter, { rect: { x, y, width: w, height: h }, xOffset, yOffset, xAdvance }];
  });
  return { image, lineHeight: size, glyphs: Object.fromEntries(glyphs) };
}
