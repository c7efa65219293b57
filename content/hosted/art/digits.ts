import { CAPTIONS, type Colour, type Stops } from '../../kit';
import type { LetterStyle } from '../bundle/fonts';

const AMOUNT = '0123456789+-.,KMG ';
const shadow = { colour: '#000a1ec0', blur: 5, y: 3 } as const;

/** Digits for amounts that jump out of the sea. */
export const amounts = (size: number, fill: Stops, outline: Colour): LetterStyle => ({
  size,
  weight: 900,
  fill,
  outline,
  outlineWidth: size * 0.085,
  shadow,
  characters: AMOUNT,
});

export const goldAmounts = (size: number) => amounts(size, CAPTIONS.gold.fill, '#5a2000');
export const silverAmounts = (size: number) => amounts(size, ['#ffffff', '#d4e4f2', '#8fb0cc', '#e8f4ff'], '#14314e');

/** Digits on a wheel: multiples have a sign of their own. */
export const wheelDigits = (size: number, fill: Stops): LetterStyle => ({
  ...amounts(size, fill, '#2a0a3a'),
  characters: `${AMOUNT}*x`,
});
