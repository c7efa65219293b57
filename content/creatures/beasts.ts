/*
 * Describes a walking beast as separate body, head, jaw, tail, leg and foot pieces, each painted
 * piece with its own position, box and paint function. Small helpers add rows of spikes, teeth and
 * claws in the coordinates of the piece that calls them. Within a piece the order of calls is the
 * layering: whatever must look rooted in the hide is painted before it, and whatever lies on top
 * comes after.
 */
import { darker, glow, lighter, type Colour, type Pen } from '../kit';
import type { BeastLook } from './beast';
import type { Spot } from './curve';
import { paintEye } from './fish-paint';
import { glint, oval, stroke, tube, volume } from './volume';

/**
 * Each place gives the base centre, the height and the sideways shift of the tip: [8, -25, 33, 10]
 * has its tip at (18, -58). The base goes 3 below y so that hide painted later can cover it.
 */
const spikes = (pen: Pen, places: readonly (readonly [x: number, y: number, size: number, lean: number])[], colour: Colour, glowing?: Colour) => {
  for (const [x, y, size, lean] of places) {
    // Painted before its spike, so the light lies behind it.
    if (glowing) glow(pen, x + lean * 0.5, y - size * 0.5, size * 1.2, glowing, 0.55);
    volume(pen, [[x - size * 0.42, y + 3], [x + lean * 0.6 - 1, y - size * 0.6], [x + lean, y - size], [x + lean * 0.5 + size * 0.2, y - size * 0.4], [x + size * 0.42, y + 3]], colour, { gloss: 0.95, lineWidth: 2 });
  }
};

const teeth = (pen: Pen, from: Spot, to: Spot, count: number, size: number, down = 1) => {
  for (let i = 0; i < count; i++) {
    // The half step centres each tooth in its own slot, so none sits on an end point: seven teeth
    // from -42 to -12 start near -39.9.
    const x = from[0] + ((to[0] - from[0]) * (i + 0.5)) / count;
    const y = from[1] + ((to[1] - from[1]) * (i + 0.5)) / count;
    // Passing -1 for down turns the tip upwards, as the lower jaw does.
    volume(pen, [[x - size * 0.5, y], [x, y + size * 1.7 * down], [x + size * 0.5, y]], '#fff8e4', { hard: true, lineWidth: 1, line: '#40222a' });
  }
};

/**
 * Takes the colour first and returns the painter, which is the form the foot's marks need.
 */
const claws = (colour: Colour, y = 16) => (pen: Pen) => {
  for (const x of [-13, -7, -1]) volume(pen, [[x - 2.4, y - 4], [x - 3.6, y + 3], [x + 2, y]], colour, { lineWidth: 1.2 });
};

const ABYSS: Colour = '#2f5068';

/** Walking animals by their names in the symbol tables. */
export const BEASTS: Record<string, BeastLook> = {
  深渊巨兽: {
    skin: ABYSS,
    farShade: darker(ABYSS, 0.45),
    body: {
      at: [8, -6],
      box: [-76, -96, 156, 136],
      paint: (pen) => {
        spikes(pen, [[-28, -16, 22, 6], [-12, -24, 30, 8], [8, -25, 33, 10], [26, -17, 26, 11], [40, -6, 18, 9]], '#49e6d2', '#2affe0');
        volume(pen, [[-42, -2], [-34, -20], [-12, -29], [14, -27], [36, -13], [46, 4], [38, 20], [14, 27], [-18, 26], [-38, 15]], ABYSS, {
          marks: (inner) => {
            // This belly shape reaches y = 34, below the hide's lowest point at 27, so its lower
            // edge never shows as a line across the belly.
            volume(inner, [[-40, 14], [-10, 12], [30, 16], [20, 34], [-24, 34]], '#9cb7a6', { lineWidth: 1, gloss: 0.1 });
            for (let i = 0; i < 5; i++) stroke(inner, [[-28 + i * 13, 14], [-26 + i * 13, 26]], 1.6, '#3b5549');
            for (const [x, y, size] of [[-22, -8, 5], [-4, -14, 6], [16, -11, 6.5], [30, 0, 5], [-10, 3, 4], [10, 5, 4.4]] as const) {
              volume(inner, oval(x, y, size, size * 0.8), lighter(ABYSS, 0.16), { lineWidth: 1.4 });
              glow(inner, x, y, size * 1.1, '#27ffe0', 0.3);
            }
          },
        });
      },
    },
    head: {
      at: [-30, -14],
      box: [-48, -42, 66, 62],
      paint: (pen) => {
        // Horns come before the skull, which then covers their bases.
        for (const [x, tip] of [[2, 12], [-8, 2]] as const) volume(pen, [[x - 4, -16], [x + 2, -32], [tip + 2, -40], [tip - 2, -26], [x + 6, -12]], '#e9dcb8');
        volume(pen, [[10, -10], [2, -20], [-14, -22], [-26, -13], [-42, -8], [-45, 0], [-36, 5], [-14, 5], [4, 12], [14, 6]], ABYSS, {
          marks: (inner) => {
            for (let i = 0; i < 4; i++) stroke(inner, [[-32 + i * 5, -11 - i * 2], [-30 + i * 5, -6 - i * 2]], 1.4, darker(ABYSS, 0.5));
          },
        });
        teeth(pen, [-42, 2], [-12, 4], 7, 4);
        // The halo must precede the eye, pupil and brow, or it would tint them.
        glow(pen, -14, -9, 13, '#ff4a1a', 0.9);
        volume(pen, [[-20, -8], [-13, -13], [-7, -9], [-13, -5]], '#ffd21f', { lineWidth: 1.8 });
        stroke(pen, [[-13.4, -12], [-13, -6]], 2.2, '#3a0600');
        stroke(pen, [[-24, -11], [-14, -17], [-4, -13]], 3.6, darker(ABYSS, 0.7));
        volume(pen, oval(-40, -5, 2.2, 1.5), '#0c1a24', { lineWidth: 1 });
      },
    },
    jaw: {
      at: [-32, -8],
      box: [-44, -14, 60, 36],
      paint: (pen) => {
        volume(pen, [[8, -4], [-8, -5], [-36, -4], [-38, 2], [-26, 9], [-6, 12], [9, 8]], darker(ABYSS, 0.12), {
          marks: (inner) => volume(inner, [[6, -6], [-32, -6], [-26, 2], [0, 4]], '#8f1d2c', { lineWidth: 1, gloss: 0.3 }),
        });
        // Painted after the mouth lining so the teeth stand in front of it.
        teeth(pen, [-36, -2], [-10, -2], 6, 3.6, -1);
      },
    },
    tail: {
      at: [48, 0],
      length: 44,
      box: [-14, -34, 74, 50],
      paint: (pen) => {
        spikes(pen, [[6, -7, 11, 5], [18, -5, 9, 5], [29, -3, 7, 4]], '#49e6d2', '#2affe0');
        volume(pen, [[-6, -11], [12, -8], [32, -4], [50, 1], [32, 6], [12, 10], [-6, 12]], ABYSS);
      },
    },
    legs: [[-14, 12], [32, 12]],
    thigh: [[-12, -10], [2, -15], [14, -6], [13, 10], [6, 24], [-6, 24], [-12, 8]],
    foot: { at: [0, 20], outline: [[-7, -6], [7, -6], [8, 8], [6, 17], [-14, 17], [-15, 11], [-7, 6]], marks: claws('#e9dcb8') },
    stride: 15,
  },
};
