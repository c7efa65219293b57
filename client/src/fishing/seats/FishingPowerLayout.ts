/*
 * Turns a bet into text and into the digit rectangles that show it inside a box.
 * `fishingPowerText` decides whether the value counts as a bet. `fishingPowerLayout` then looks up
 * its characters in `FISHING_POWER_GLYPHS`, lines them up with a pen in unscaled units, and scales
 * and centres the row as a whole. Nothing is drawn here: the caller gets source and target
 * rectangles, or text without glyphs.
 */
import type { Rect } from '../../../../engine';
import { POWER_DIGITS } from '../../shared/digits';
import type { PlacedGlyph } from './glyphs';

export const FISHING_POWER_ART = {
  minus: 'fishing/original/res/images/game/ui/weapon_low.png',
  plus: 'fishing/original/res/images/game/ui/weapon_up.png',
  plate: 'fishing/original/res/images/game/ui/grounding42.png',
  digits: 'fishing/original/res/images/game/ui/comon_num_0.png',
} as const;

export const FISHING_POWER_ASSETS: readonly string[] = Object.values(FISHING_POWER_ART);

export interface PowerGlyph extends Rect {
  xoffset: number;
  yoffset: number;
  xadvance: number;
}

/** How far a character stands from the pen, and how far the pen goes on, on a line of 32 units. */
const STEPS: Readonly<Record<string, readonly [xoffset: number, yoffset: number, xadvance: number]>> = {
  '+': [-1, 5, 19],
  '-': [-2, 14, 11],
  '/': [-2, 1, 9],
  '0': [-1, 1, 18],
  '1': [0, 1, 18],
  '2': [-1, 1, 18],
  '3': [-2, 1, 18],
  '4': [-2, 1, 18],
  '5': [-1, 2, 18],
  '6': [-1, 1, 18],
  '7': [-1, 2, 18],
  '8': [-1, 1, 18],
  '9': [-1, 1, 18],
  x: [-1, 7, 17],
};

/**
 * Each key of STEPS needs an entry in POWER_DIGITS: the `!` silences the compiler, and spreading
 * undefined would give a glyph without a size.
 */
export const FISHING_POWER_GLYPHS: ReadonlyMap<string, PowerGlyph> = new Map(
  Object.entries(STEPS).map(([character, [xoffset, yoffset, xadvance]]) => [
    character,
    { ...POWER_DIGITS[character]!, xoffset, yoffset, xadvance },
  ]),
);

const LINE_HEIGHT = 32;

export interface PowerLayoutOptions {
  width?: number;
  height?: number;
  fontSize?: number;
  /** Stands before the number. */
  prefix?: string;
}

/** Only a whole number from 1 up is a bet. */
export const fishingPowerText = (power: unknown, prefix = ''): string =>
  Number.isSafeInteger(power) && (power as number) > 0 ? `${prefix}${power}` : '—';

/** How a bet is written into its box: as large as it fits, centred. What has no digits is text alone. */
export function fishingPowerLayout(
  power: unknown,
  { width = 106, height = 38, fontSize = LINE_HEIGHT, prefix }: PowerLayoutOptions = {},
): { text: string; glyphs: PlacedGlyph[] } {
  if (![width, height, fontSize].every((size) => Number.isFinite(size) && size > 0)) {
    throw new Error('Fishing power display dimensions must be positive finite numbers');
  }
  const text = fishingPowerText(power, prefix);
  const row: { x: number; source: PowerGlyph }[] = [];
  let pen = 0;
  for (const character of text) {
    const source = FISHING_POWER_GLYPHS.get(character);
    // The dash for no bet has no glyph. One unknown character drops the whole row, so that part of
    // a number is never shown.
    if (!source) return { text, glyphs: [] };
    row.push({ x: pen + source.xoffset, source });
    pen += source.xadvance;
  }
  // Ink can stand left of the pen's start or past its end: "x10" spans -1 to 54, though the pen
  // stops at 53.
  const left = Math.min(0, ...row.map(({ x }) => x));
  const right = Math.max(pen, ...row.map(({ x, source }) => x + source.width));
  // Margins are 7 and 3 units, or a tenth of a small box. In the default box "x10" gets min(1, 92
  // / 55, 32 / 32) = 1, and "x1234567890" gets 92 / 199.
  const scale = Math.min(
    fontSize / LINE_HEIGHT,
    (width - 2 * Math.min(7, width / 10)) / Math.max(1, right - left),
    (height - 2 * Math.min(3, height / 10)) / LINE_HEIGHT,
  );
  const originX = (width - (right - left) * scale) / 2 - left * scale;
  const originY = (height - LINE_HEIGHT * scale) / 2;
  const glyphs = row.map(({ x, source }) => ({
    source,
    target: {
      x: originX + x * scale,
      y: originY + source.yoffset * scale,
      width: source.width * scale,
      height: source.height * scale,
    },
  }));
  return { text, glyphs };
}
