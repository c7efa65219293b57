/*
 * Paints a burning ring in the middle of a box, in steps: the colours are given first, then the
 * share of a turn, then the pen. A glow and a soft ring lie at the bottom, 26 flames stand on the
 * ring, and four sparks run over them. Whatever moves follows one beat that starts anew at every
 * half turn.
 */
import { glint } from '../../creatures/volume';
import { apart, fade, glow, lighter, random, type Colour } from '../../kit';
import type { Paint } from '../bundle/rows';
import { around, softRing } from './auras';

/** Flames that run around a cannon with free shots. The second half of a turn looks like the first one. */
export const fireRing =
  (colour: Colour, hot: Colour): ((share: number) => Paint) =>
  (share) =>
  (pen, { w, h }) => {
    const r = Math.min(w, h) / 2;
    // Rounded, so that both halves give the very same number: 0.6 % 0.5 falls just short of 0.1
    // without it.
    const beat = Number((share % 0.5).toFixed(6));
    pen.translate(w / 2, h / 2);
    glow(pen, 0, 0, r, colour, 0.3);
    softRing(pen, r * 0.66, r * 0.12, hot);
    // Made anew with the same seed for each picture, so that a flame keeps its own height from one
    // picture to the next.
    const chance = random('flames');
    const count = 26;
    around(pen, count, r * 0.66, (i) => {
      // Over the 26 flames i / 3.25 adds up to 8 whole waves, so the last flame joins the first
      // without a jump.
      const lick = Math.sin((beat * 2 + i / 3.25) * 2 * Math.PI);
      const tall = r * (0.2 + 0.09 * lick) * chance.between(0.8, 1.15);
      for (const [size, tone] of [
        [1, fade(colour, 0.75)],
        [0.6, hot],
        [0.3, lighter(hot, 0.7)],
      ] as const) {
        const half = r * 0.075 * size;
        pen.beginPath();
        pen.moveTo(-half, 0);
        pen.quadraticCurveTo(-half * 1.2, -tall * size * 0.6, half * (1.4 + lick), -tall * size);
        pen.quadraticCurveTo(half * 1.6, -tall * size * 0.5, half, 0);
        pen.fillStyle = tone;
        pen.fill();
      }
    });
    apart(pen, () => {
      // The beat ends at 0.5, which is half a turn here: four evenly spaced sparks then lie where
      // they began.
      pen.rotate(beat * 2 * Math.PI);
      around(pen, 4, r * 0.66, () => {
        glow(pen, 0, 0, r * 0.16, hot, 1);
        glint(pen, 0, 0, r * 0.13);
      });
    });
  };
