/*
 * Draws a treasure chest, shut and open, and a coin that leaves it. Both chests are put together
 * from the same trunk and lid, drawn around an origin in the middle of the rim, and a shared
 * wrapper fits such a drawing to the box it is painted in.
 */
import { flip, trace } from '../../creatures/curve';
import { coin, gold } from '../../creatures/gold';
import { glint, oval, stroke, volume } from '../../creatures/volume';
import { apart, glow, type Colour, type Pen } from '../../kit';
import type { Paint } from '../bundle/rows';

const WOOD: Colour = '#a85a24';
const BRASS: Colour = '#ffc23a';

/** The lower half of a chest around the origin, 120 wide, its rim at y 0. */
function trunk(pen: Pen): void {
  volume(pen, trace('-58,0 58,0 52,52 -52,52'), WOOD, {
    hard: true,
    marks: (inner) => {
      for (const y of [17, 34]) stroke(inner, trace(`-60,${y} 60,${y}`), 2.4, '#5a2a0a90');
    },
  });
  for (const side of [-1, 1]) volume(pen, flip(side, '34,0 48,0 44,52 31,52'), BRASS, { hard: true, lineWidth: 2.4 });
  volume(pen, trace('-60,-4 60,-4 58,8 -58,8'), BRASS, { hard: true, lineWidth: 2.4 });
  volume(pen, oval(0, 12, 13, 15), BRASS, { gloss: 1, lineWidth: 2.4 });
  stroke(pen, trace('0,8 0,17'), 5, '#4a2400');
}

/**
 * The upper half, its edge on the trunk's rim at y 0 and its top at -47.
 */
function lid(pen: Pen): void {
  volume(pen, trace('-60,0 -56,-30 -30,-44 0,-47 30,-44 56,-30 60,0'), WOOD, {
    marks: (inner) => {
      for (const y of [-16, -32]) stroke(inner, trace(`-60,${y + 8} 0,${y} 60,${y + 8}`), 2.4, '#5a2a0a90');
    },
  });
  for (const side of [-1, 1]) volume(pen, flip(side, '34,0 48,0 44,-34 31,-42'), BRASS, { hard: true, lineWidth: 2.4 });
}

/**
 * Chests are drawn on a field of 150 by 130 that is stretched to the box, so a box of another
 * ratio distorts them.
 */
const fitted =
  (draw: (pen: Pen) => void): Paint =>
  (pen, { w, h }) => {
    pen.translate(w / 2, h / 2);
    pen.scale(w / 150, h / 130);
    draw(pen);
  };

export const chestClosed = fitted((pen) => {
  trunk(pen);
  lid(pen);
  glint(pen, -34, -30, 9);
});

export const chestOpen = fitted((pen) => {
  glow(pen, 0, -16, 48, '#ffd24a', 1);
  // The negative scale turns the lid over and flattens it: its edge stands at -20 and its top
  // lands at about -20 + 29 = 9. The trunk, drawn last, covers what hangs below its rim.
  apart(pen, () => {
    pen.translate(0, -20);
    pen.scale(1, -0.62);
    lid(pen);
  });
  apart(pen, () => {
    pen.translate(0, 6);
    gold(pen, 104, 40);
  });
  trunk(pen);
  for (const [x, y, size] of [
    [-40, -22, 9],
    [36, -30, 12],
    [2, -44, 8],
  ] as const)
    glint(pen, x, y, size);
});

/** A coin that jumps out. */
export const looseCoin: Paint = (pen, { w, h }) => coin(pen, w / 2, h / 2, w / 2 - 3, 0.86);
