/*
 * Describes two figures as maps of named parts, each with a place, a box to paint in, a paint
 * function and, where it moves, a motion. The parts are listed from back to front, such as the
 * moon before the rabbit and the ears before the head. Whatever has to move as one is painted
 * within one part, so the choice of part matters as much as the place.
 */
import { caption, glow, type Colour, type Pen } from '../../kit';
import { breathe, drift, swing } from '../../rig/motion';
import { flip, trace } from '../curve';
import { lamp, paintEye } from '../fish/fish-paint';
import { glint, oval, stroke, tube, volume } from '../volume';
import { halo, type Figure } from '../figure';

/**
 * Sets the eyes 1.9 sizes to either side of `x`: size 6 around 0 puts them at -11.4 and 11.4.
 */
const face = (pen: Pen, x: number, y: number, size: number, line: Colour, iris: Colour, angry = false) => {
  for (const side of [-1, 1]) paintEye(pen, { at: [x + side * size * 1.9, y], size, iris }, { line });
  if (angry)
    for (const side of [-1, 1])
      stroke(
        pen,
        [
          [x + side * size * 0.8, y - size * 0.9],
          [x + side * size * 3.2, y - size * 1.9],
        ],
        size * 0.6,
        line,
      );
};

/** Guests of the seasons by their names in the symbol tables. */
export const SEASON_FIGURES: Record<string, Figure> = {
  月兔: {
    Moon: {
      at: [0, 0],
      box: [-70, -70, 140, 140],
      paint: (pen) => {
        // The radius of 69 stays just inside the box, which ends 70 from the centre.
        glow(pen, 0, 0, 69, '#fff0a0', 0.5);
        volume(pen, oval(0, 0, 50, 50), '#ffe89a', {
          line: '#b88a2a',
          marks: (inner) => {
            for (const [x, y, size] of [
              [-26, -18, 9],
              [28, -24, 6],
              [32, 14, 10],
              [-34, 16, 6],
            ] as const)
              volume(inner, oval(x, y, size, size * 0.8), '#f2cf70', { lineWidth: 0.6, gloss: 0.1 });
          },
        });
      },
      move: breathe(0.02),
    },
    LeftEar: {
      at: [-12, -24],
      box: [-14, -50, 28, 58],
      paint: (pen) => {
        volume(pen, trace('-7,4 -10,-22 -3,-44 7,-24 8,4'), '#ffffff', { line: '#6a5a7a' });
        volume(pen, trace('-3,-2 -4,-22 -1,-34 3,-22 3,-2'), '#ffb8c8', { lineWidth: 0.8 });
      },
      move: swing(8),
    },
    RightEar: {
      at: [12, -24],
      box: [-14, -50, 28, 58],
      paint: (pen) => {
        // The left ear's outline with every x negated, so a change to one ear needs the same in
        // the other. The swing is negated too but comes 0.1 later, which keeps the pair from
        // moving as an exact mirror image.
        volume(pen, trace('7,4 10,-22 3,-44 -7,-24 -8,4'), '#ffffff', { line: '#6a5a7a' });
        volume(pen, trace('3,-2 4,-22 1,-34 -3,-22 -3,-2'), '#ffb8c8', { lineWidth: 0.8 });
      },
      move: swing(-8, { late: 0.1 }),
    },
    Body: {
      at: [0, 0],
      box: [-42, -36, 84, 86],
      paint: (pen) => {
        // Trunk, dress and head follow in this order: the dress stops at 28 and leaves the feet
        // free down to 44, and the head reaches down to 15 and covers the dress's upper edge at
        // 10.
        volume(pen, trace('-22,8 22,8 30,34 18,44 -18,44 -30,34'), '#ffffff', { line: '#6a5a7a' });
        volume(pen, trace('-22,10 22,10 26,28 -26,28'), '#e85a8a');
        volume(pen, trace('-32,-8 -22,-27 0,-32 22,-27 32,-8 22,11 0,15 -22,11'), '#ffffff', { line: '#6a5a7a' });
        face(pen, 0, -9, 6, '#4a2a4a', '#e83a5a');
        volume(pen, oval(0, 0, 2.6, 2), '#ff7a9a', { lineWidth: 1.2 });
        stroke(pen, trace('-5,4 0,7 5,4'), 2, '#6a3a5a');
        // A line of 0.1 and no gloss leave the cheeks as flat patches of colour without a visible
        // rim.
        for (const side of [-1, 1]) volume(pen, oval(side * 20, 2, 4.4, 3), '#ffb8c8', { lineWidth: 0.1, gloss: 0 });
      },
    },
    Cake: {
      at: [0, 32],
      box: [-24, -22, 48, 40],
      paint: (pen) => {
        volume(pen, oval(0, 0, 15, 13), '#e8a04a', { line: '#6a3a10' });
        caption(pen, '中', 0, 0, { size: 15, weight: 900, fill: ['#8f4a10'] });
        // The paws belong to the cake and not to the body, so they keep hold of it while it
        // drifts.
        for (const side of [-1, 1]) volume(pen, oval(side * 15, 2, 6, 5), '#ffffff', { line: '#6a5a7a' });
      },
      move: drift(0, 3, { times: 2 }),
    },
  },
  南瓜怪: {
    Halo: halo('#ff9a2a', 72),
    Stem: {
      at: [0, -38],
      box: [-16, -24, 36, 32],
      paint: (pen) => {
        tube(pen, trace('0,4 -1,-8 10,-17'), 9, '#4a9a3a');
        volume(pen, trace('0,-2 14,-10 18,0 8,4'), '#5ab83a');
      },
      move: swing(6),
    },
    Body: {
      at: [0, 0],
      box: [-60, -46, 120, 94],
      paint: (pen) => {
        // The ribs go from the outside in, so the middle one lies over its neighbours and those
        // over the outer pair. The outer edge is at 38 + 18 = 56, within the box's 60.
        for (const [x, w, tone] of [
          [-38, 18, '#e87a10'],
          [38, 18, '#e87a10'],
          [-20, 22, '#f58a18'],
          [20, 22, '#f58a18'],
          [0, 22, '#ff9a26'],
        ] as const)
          volume(pen, oval(x, 2, w, 40), tone, { line: '#5a2400' });
        // The dark hollow comes first, then the glow, then the bright core, so the light seems to
        // come from inside. The mouth below is built the same way.
        for (const side of [-1, 1]) {
          volume(pen, flip(side, '8,-6 34,-22 32,0 20,4'), '#2a0a00', { hard: true, gloss: 0, lineWidth: 2 });
          glow(pen, side * 22, -7, 15, '#ffe14a', 1);
          volume(pen, oval(side * 21, -6, 4.4, 5), '#fff6a0', { lineWidth: 0.6 });
        }
        volume(
          pen,
          trace('-38,10 -24,15 -18,10 -8,17 0,12 8,17 18,10 24,15 38,10 28,28 16,24 8,32 0,26 -8,32 -16,24 -28,28'),
          '#2a0a00',
          { hard: true, gloss: 0, lineWidth: 2 },
        );
        glow(pen, 0, 20, 26, '#ffb52a', 0.8);
      },
      move: breathe(0.03, { times: 2, alongX: -1 }),
    },
    Hat: {
      at: [-8, -38],
      box: [-46, -52, 90, 66],
      paint: (pen) => {
        volume(pen, trace('-20,2 -10,-24 4,-44 18,-40 8,-30 16,-2'), '#5a2a9a');
        // The brim follows the cone to hide its foot, and the band goes on top of both.
        volume(pen, trace('-38,4 -20,-2 16,-4 36,0 20,9 -20,10'), '#6a36b0');
        stroke(pen, trace('-18,-3 0,-1 15,-6'), 5, '#ffb52a');
        glint(pen, 18, -40, 7, '#fff6b0');
      },
      move: swing(4, { late: 0.1 }),
    },
    Lamp: {
      at: [50, 22],
      box: [-28, -30, 60, 62],
      paint: (pen) => {
        stroke(pen, trace('-8,-20 2,-22 2,-12'), 3, '#5a3a1a');
        lamp(pen, 2, 0, 8, '#ffb52a');
        // Stroked last to close the joint between the hook, which ends at -12, and the top of the
        // lamp at about -8.
        stroke(pen, trace('-6,-10 10,-10'), 3, '#5a3a1a');
      },
      move: swing(12, { times: 2 }),
    },
  },
};
