import type { DigitCells } from '../../client/src/shared/digits';
import { apart, caption, picture, type Canvas, type Colour, type Stops } from '../kit';

export interface DigitStyle {
  fill: Stops;
  outline: Colour;
  outlineWidth: number;
}

export const GOLD_DIGITS: DigitStyle = {
  fill: ['#fffde6', '#ffe680', '#f7a520', '#ffdf7c'],
  outline: '#4a1d00',
  outlineWidth: 1.6,
};

/** A digit fills its cell from top to foot; a stroke reaches further than a digit; signs go by their width. */
function letterSize(letter: string, w: number, h: number): number {
  if (letter === '/') return h * 0.92;
  return /\d/.test(letter) ? h * 1.2 : Math.max(w, h) * 1.3;
}

/** One image with a letter in every cell. */
export function digitSheet(size: readonly [number, number], cells: DigitCells, style: DigitStyle): Canvas {
  return picture(...size, (pen) => {
    for (const [letter, { x, y, width: w, height: h }] of Object.entries(cells)) {
      apart(pen, () => {
        pen.beginPath();
        pen.rect(x, y, w, h);
        pen.clip();
        caption(pen, letter === 'x' ? '×' : letter, x + w / 2, y + h / 2, {
          ...style,
          size: letterSize(letter, w, h),
          weight: 900,
          // Measured by its narrow cell, a 1 would come out smaller than the other digits.
          maxWidth: /\d/.test(letter) ? Math.min(h * 0.78, w * 1.24) : w * 1.15,
        });
      });
    }
  });
}
