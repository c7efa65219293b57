import { apart, glow, linear, type Pen } from '../kit';
import { flip, trace } from '../creatures/curve';
import { GOLD } from '../creatures/gold';
import { glint, oval, stroke, volume } from '../creatures/volume';

/** A golden shoe, the old money of luck; about 2 × `size` wide, around its middle. */
export function ingot(pen: Pen, x: number, y: number, size: number): void {
  apart(pen, () => {
    pen.translate(x, y);
    pen.scale(size / 50, size / 50);
    // The back rim, the ball that lies in the boat, and the boat.
    volume(pen, trace('-50,-14 -30,-24 0,-27 30,-24 50,-14 28,-4 -28,-4'), '#e08a12', { lineWidth: 2.6, gloss: 0.4 });
    volume(pen, oval(0, -13, 25, 20), GOLD, { gloss: 0.95, lineWidth: 2.4 });
    volume(pen, trace('-50,-16 -34,-5 -16,0 0,2 16,0 34,-5 50,-16 45,6 30,26 14,31 -14,31 -30,26 -45,6'), GOLD, {
      gloss: 0.95,
      lineWidth: 2.6,
      marks: (inner) => {
        inner.fillStyle = linear(inner, 0, -16, 0, 32, ['#fff3b0', [0.4, '#ffc53a'], [1, '#d06a00']]);
        inner.fillRect(-52, -20, 104, 54);
        for (const side of [-1, 1]) stroke(inner, flip(side, '44,-8 36,10 22,24'), 3, '#fff8d0a0');
      },
    });
    glint(pen, -24, 6, 9);
    glint(pen, 12, -22, 6);
  });
}

/** Several of them, with their light. */
export function ingotPile(pen: Pen, size: number): void {
  glow(pen, 0, -size * 0.3, size * 2.6, '#ffc83a', 0.6);
  for (const [x, y, part] of [
    [-1.15, 0.1, 0.8],
    [1.15, 0.1, 0.8],
    [0, -0.35, 1],
  ] as const) {
    ingot(pen, x * size, y * size, size * part);
  }
}
