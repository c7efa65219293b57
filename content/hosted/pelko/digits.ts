/*
 * Makes a picture row for each character of each digit set. The shared table gives the sets and
 * their paths, the styles give size and colours, and one function paints a character on a canvas
 * fitted to it. Nothing is painted until a row's draw is called.
 */
import { PELKO_DIGITS, pelkoDigitPaths } from '../../../v2/src/vosk/pelko-art/frames';
import { caption, CAPTIONS, picture, type Canvas, type CaptionStyle, type Stops } from '../../kit';
import type { PictureRow } from '../bundle/rows';

type DigitStyle = Pick<CaptionStyle, 'size' | 'fill' | 'outline'>;

const GOLD: Stops = CAPTIONS.gold.fill;
const ICE: Stops = ['#ffffff', '#c8f4ff', '#6ac8ff'];

/** How tall the digits are, and their colours. */
const STYLES: Readonly<Record<keyof typeof PELKO_DIGITS, DigitStyle>> = {
  cannon: { size: 34, fill: ICE, outline: '#0a2a5a' },
  chosen: { size: 34, fill: GOLD, outline: '#4a1a00' },
  balance: { size: 38, fill: GOLD, outline: '#3a1400' },
  props: { size: 38, fill: ['#fffbd0', '#ffe27a'], outline: '#3a1a6a' },
  activeProps: { size: 38, fill: ['#ffffff', '#ffb0f0'], outline: '#6a0a5a' },
  prize: { size: 76, fill: GOLD, outline: '#5a2000' },
  award: { size: 92, fill: ['#fffdf0', '#ffe88a', '#ff9a1f', '#ffd76a'], outline: '#6a1400' },
  odds: { size: 30, fill: ['#ffffff', '#ffe9a0'], outline: '#1a0a4a' },
  stakes: { size: 50, fill: GOLD, outline: '#2a0a5a' },
};

function glyph(character: string, style: DigitStyle): Canvas {
  const { size } = style;
  // Grows with the digits: size 76 gets an outline of 6.08 and a canvas 95 high.
  const outlineWidth = size * 0.08;
  const look = { ...style, weight: 900, outlineWidth, shadow: { colour: '#000a1ea0', blur: 4, y: 2 } } as const;
  // Only its context is needed: caption returns the width, which must be known before the real
  // canvas is made.
  const measuring = picture(1, 1).getContext('2d');
  // Paths and table keep the plain letter x; only the painted sign differs.
  const shown = character === 'x' ? '×' : character;
  const width = caption(measuring, shown, 0, 0, { ...look, shadow: undefined });
  // The shadow may reach over the next digit, which stands close.
  return picture(Math.ceil(width), Math.ceil(size * 1.25), (pen) =>
    caption(pen, shown, Math.ceil(width) / 2, size * 0.6, look),
  );
}

/** All digits of the game. */
export const DIGITS: readonly PictureRow[] = Object.entries(PELKO_DIGITS).flatMap(([key, set]) =>
  Object.entries(pelkoDigitPaths(set)).map(([character, path]) => ({
    path,
    sheet: set.folder === 'lobby' ? 'lobby/digits' : 'digits',
    // Object.entries gives keys as plain strings, hence the cast. The type of STYLES demands a
    // style for every set, so a new set without one does not compile.
    draw: () => glyph(character, STYLES[key as keyof typeof STYLES]),
  })),
);
