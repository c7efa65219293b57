/*
 * Paints a whale seen from the front as a figure of four parts, each with a place, a box for its
 * picture and a painter that draws around the part's own origin. Both halves mirror each other, so
 * one function makes the two fins. The tail breathes and the fins swing, while the body has no
 * move of its own.
 */
import { flip, trace } from '../../creatures/curve';
import type { Figure } from '../../creatures/figure';
import { GOLD } from '../../creatures/fish/fish-colours';
import { paintEye } from '../../creatures/fish/fish-paint';
import { oval, stroke, volume } from '../../creatures/volume';
import type { Pen } from '../../kit';
import { breathe, swing } from '../../rig/motion';

const { flank, belly, fin, line } = GOLD;

/**
 * The sign of `side` turns round the joint, the outline and the swing, which keeps the fins mirror
 * images. The box reaches 32 to either side and so fits both.
 */
const finOn = (side: -1 | 1): Figure[string] => ({
  at: [side * 31, 10],
  box: [-32, -16, 64, 44],
  paint: (pen) => volume(pen, flip(side, '-4,-8 8,-8 20,0 25,12 22,20 12,15 0,10 -6,6'), fin, { line }),
  move: swing(side * 14),
});

function paintBelly(pen: Pen): void {
  const outline = trace('-42,6 -24,9 0,5 24,9 42,6 34,30 0,42 -34,30');
  volume(pen, outline, belly, { line, lineWidth: 2.4, gloss: 0.2 });
  // The grooves draw together downwards: the one that starts at 24 passes 21.6 and ends at 14.4,
  // while the middle one stays straight.
  for (const x of [-24, -16, -8, 0, 8, 16, 24]) stroke(pen, trace(`${x},13 ${x * 0.9},24 ${x * 0.6},36`), 1.1, fin);
}

/** A golden whale that swims towards the player, so that it has no side. */
export const ONCOMING_WHALE: Figure = {
  Tail: {
    at: [0, -25],
    box: [-40, -34, 80, 46],
    paint: (pen) => {
      volume(pen, trace('-13,8 -5,-14 5,-14 13,8'), flank, { line });
      volume(pen, trace('0,-19 14,-25 27,-25 37,-17 24,-16 10,-10 0,-9 -10,-10 -24,-16 -37,-17 -27,-25 -14,-25'), fin, {
        line,
      });
    },
    move: breathe(0.1, { alongX: 0 }),
  },
  LeftFin: finOn(-1),
  RightFin: finOn(1),
  Body: {
    at: [0, 0],
    box: [-44, -34, 88, 72],
    paint: (pen) => {
      const outline = trace('-39,4 -35,-13 -21,-26 0,-30 21,-26 35,-13 39,4 32,21 17,31 0,34 -17,31 -32,21');
      volume(pen, outline, flank, { line, gloss: 0.9, marks: paintBelly });
      for (const side of [-1, 1]) {
        paintEye(pen, { at: [side * 26, -3], size: 4.6, iris: '#7a1c00' }, { line });
        volume(pen, oval(side * 4, -19, 2.4, 1.2, side * 0.5), line, { lineWidth: 0.1, gloss: 0 });
      }
    },
  },
};
