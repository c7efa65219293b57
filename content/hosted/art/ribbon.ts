/*
 * Draws a small emblem around the pen's origin in fixed measures, roughly 124 wide and 94 high, so
 * the caller has to place and scale it. The wave comes first and the fish is built up over it:
 * body, tail, fin, eye and glint.
 */
import { trace } from '../../creatures/curve';
import { glint, stroke, volume } from '../../creatures/volume';
import type { Pen } from '../../kit';

/** The sign of luck: a golden fish that leaps over a wave. */
export function lucky(pen: Pen): void {
  volume(pen, trace('-56,24 -30,4 -8,20 14,2 36,20 58,6 62,32 30,46 -30,46'), '#3ab8f0', { gloss: 1 });
  volume(pen, trace('-36,12 -20,-22 14,-34 40,-20 18,-8 -2,2 -14,22'), '#ffc22e', {
    gloss: 1,
    marks: (inner) => {
      // Six curved stripes, 9 apart: the first starts at x -26, the last at 19.
      for (let i = 0; i < 6; i++)
        stroke(inner, trace(`${-26 + i * 9},-30 ${-20 + i * 9},-10 ${-26 + i * 9},14`), 2, '#c87a0a90');
    },
  });
  volume(pen, trace('-34,12 -52,16 -46,-2 -60,-10 -38,-12 -26,2'), '#ff8a2a', { gloss: 0.8 });
  volume(pen, trace('-6,-30 8,-48 18,-34'), '#ff8a2a', { gloss: 0.8 });
  pen.beginPath();
  pen.arc(25, -22, 4, 0, 7);
  pen.fillStyle = '#2a0e00';
  pen.fill();
  glint(pen, 8, -28, 8);
}
