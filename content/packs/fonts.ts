import { CAPTIONS, type Colour, type Stops } from '../kit';
import type { FontStyle } from './font';

const shadow = { colour: '#000a1eb0', blur: 4, y: 2 } as const;

/** The looks of the games' digits. */
export const DIGITS = {
  gold: { size: 46, ...CAPTIONS.gold, outlineWidth: 4, shadow },
  /** The wallet sets these 3 closer than their own room. */
  wallet: { size: 46, ...CAPTIONS.gold, outlineWidth: 4, gap: 3, shadow },
  white: { size: 40, ...CAPTIONS.white, outlineWidth: 3 },
  silver: {
    size: 40,
    weight: 900,
    fill: ['#ffffff', '#c9dcec', '#8fb0cc'],
    outline: '#14314e',
    outlineWidth: 3.4,
    shadow,
  },
  /** Counts on the boards beside a cannon, which show them at their own size. */
  count: { size: 34, ...CAPTIONS.gold, outlineWidth: 3.4 },
  /** The buttons set these 4.5 closer than their own room. */
  price: { size: 26, ...CAPTIONS.gold, outlineWidth: 2.6, gap: 4.5 },
  range: { size: 20, weight: 700, fill: ['#eafaff', '#9fe0ff'], outline: '#06264d', outlineWidth: 2 },
  banner: { size: 92, ...CAPTIONS.gold, outlineWidth: 7, shadow },
} as const satisfies Record<string, FontStyle>;

/** Large digits in one colour, for multiples and prizes. */
export const tinted = (fill: Stops, outline: Colour, size = 72): FontStyle => ({
  size,
  weight: 900,
  fill,
  outline,
  outlineWidth: size * 0.08,
  shadow,
  characters: '0123456789.+-X',
});
