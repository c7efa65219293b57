/*
 * Holds the looks of lucky figures, keyed by name. Each figure is a record of parts with a joint,
 * a box, a painter that works around that joint and, for those that move, a motion. The parts are
 * written from back to front, and an object keeps its string keys in the order written, so moving
 * an entry changes what covers what. Inside a painter later calls cover earlier ones in the same
 * way.
 */
import { caption, type Colour, type Pen } from '../../kit';
import { both, breathe, drift, swing } from '../../rig/motion';
import { flip, trace } from '../curve';
import { coin, gold } from '../gold';
import { jewel } from './turtle';
import { oval, stroke, tube, volume } from '../volume';
import { halo, type Figure } from '../figure';

/**
 * A sheet 24 wide and 40 high with a rod beyond each end. The rods reach 30 up and down, which a
 * box around it has to allow for.
 */
const scroll = (pen: Pen, colour: Colour) => {
  volume(pen, trace('-12,-20 12,-20 12,20 -12,20'), colour, { hard: true, line: '#5a0a0a' });
  for (const y of [-26, 26])
    volume(
      pen,
      [
        [-17, y - 4],
        [17, y - 4],
        [17, y + 4],
        [-17, y + 4],
      ],
      '#ffc83a',
      { hard: true },
    );
  // Both characters read the same in a mirror, one above the other.
  caption(pen, '大', 0, -9, { size: 17, weight: 900, fill: ['#ffe27a'] });
  // The two characters stand at -9 and 9, one on each side of the middle of the sheet.
  caption(pen, '吉', 0, 9, { size: 17, weight: 900, fill: ['#ffe27a'] });
};

/** Bringers of luck by their names in the symbol tables. */
export const LUCKY_FIGURES: Record<string, Figure> = {
  聚宝盆: {
    Halo: halo('#ffc83a'),
    Gold: {
      at: [0, -4],
      box: [-48, -58, 96, 66],
      // The heap is listed before the bowl, which hides its lower edge. With alongX at 0 it swells
      // only in height and does not slide out at the sides.
      paint: (pen) => gold(pen, 84, 46),
      move: breathe(0.03, { alongX: 0 }),
    },
    Bowl: {
      at: [0, 0],
      box: [-72, -18, 144, 74],
      paint: (pen) => {
        // The handles come first, so that the bowl covers both of their ends.
        for (const side of [-1, 1]) tube(pen, flip(side, '44,4 56,2 54,18 42,18'), 6, '#ffc83a');
        volume(pen, trace('-50,-6 50,-6 47,14 34,34 18,41 -18,41 -34,34 -47,14'), '#c8202a', {
          marks: (inner) => {
            // The same curl three times, 30 apart; the jewel painted later sits on the middle one.
            for (const x of [-30, 0, 30]) {
              stroke(
                inner,
                [
                  [x - 8, 20],
                  [x, 12],
                  [x + 8, 20],
                  [x, 28],
                  [x - 6, 22],
                ],
                2.4,
                '#ffc83a',
              );
            }
          },
        });
        // The rim runs from -11 to -1 and so covers the bowl's top edge at -6.
        volume(pen, trace('-54,-11 54,-11 54,-1 -54,-1'), '#ffc83a', { gloss: 0.95 });
        // Starts at 39, a little above the bowl's bottom at 41, so that no gap shows between them.
        volume(pen, trace('-22,39 22,39 28,50 -28,50'), '#ffc83a');
        jewel(pen, 0, 14, 8, '#3ad0ff');
      },
    },
    Coin: {
      at: [26, -44],
      box: [-14, -14, 28, 28],
      // A radius of 11 in a box of 28 leaves 3 units free on each side. The breathing works on the
      // width alone, which makes the coin look as if it were turning while it floats.
      paint: (pen) => coin(pen, 0, 0, 11),
      move: both(drift(0, 7, { times: 2 }), breathe(0.5, { times: 2, alongY: 0 })),
    },
  },
  招财猫: {
    Halo: halo('#ffd24a'),
    Tail: {
      at: [30, 34],
      box: [-6, -26, 36, 32],
      // Painted from the joint outwards, so the swing moves the tip and leaves the root where the
      // body covers it.
      paint: (pen) => tube(pen, trace('0,0 16,-2 22,-14 14,-20'), 9, '#ffffff', '#5a3a2a'),
      move: swing(14),
    },
    Body: {
      at: [0, 24],
      box: [-44, -30, 88, 66],
      paint: (pen) => {
        volume(pen, trace('-30,-22 30,-22 40,10 30,30 -30,30 -40,10'), '#ffffff', {
          line: '#5a3a2a',
          // The patch is centred on the body's left edge and is drawn as a mark of the body, under
          // the feet and the gold plate.
          marks: (inner) => volume(inner, oval(-30, 4, 14, 16), '#ff9a3a', { lineWidth: 1 }),
        });
        for (const side of [-1, 1]) volume(pen, oval(side * 20, 27, 12, 7), '#ffffff', { line: '#5a3a2a' });
        // The plate spans -12 to 28 and has to come before the two characters written on it.
        volume(pen, oval(0, 8, 17, 20), '#ffc83a', { gloss: 0.95 });
        caption(pen, '大', 0, 1, { size: 14, weight: 900, fill: ['#8f3a00'] });
        caption(pen, '吉', 0, 16, { size: 14, weight: 900, fill: ['#8f3a00'] });
      },
    },
    Head: {
      at: [0, -14],
      box: [-50, -46, 100, 84],
      paint: (pen) => {
        for (const side of [-1, 1]) {
          // Only the right ear is orange. The ears are painted before the face, which covers their
          // roots.
          volume(pen, flip(side, '10,-20 30,-42 38,-12'), side > 0 ? '#ff9a3a' : '#ffffff', { line: '#5a3a2a' });
          volume(pen, flip(side, '18,-21 29,-34 33,-16'), '#ffb0b0', { lineWidth: 1, gloss: 0.2 });
        }
        volume(pen, trace('-42,0 -32,-22 0,-29 32,-22 42,0 30,20 0,25 -30,20'), '#ffffff', { line: '#5a3a2a' });
        for (const side of [-1, 1]) {
          stroke(pen, flip(side, '11,-3 18,-9 25,-3'), 3.4, '#3a2018');
          // Two whiskers on each side: the upper one rises by 2 towards its end and the lower one
          // drops by 0.5, so they spread apart.
          for (const dy of [0, 5])
            stroke(
              pen,
              [
                [side * 27, 5 + dy],
                [side * 46, 3 + dy * 1.5],
              ],
              1.4,
              '#5a3a2a',
            );
          // The cheek follows the whiskers and hides their inner ends.
          volume(pen, oval(side * 27, 7, 5, 3.4), '#ffb8b8', { lineWidth: 0.1, gloss: 0 });
        }
        volume(pen, oval(0, 3, 3.4, 2.4), '#ff6a7a', { lineWidth: 1.4 });
        stroke(pen, trace('-9,9 -4,12 0,7 4,12 9,9'), 2.2, '#3a2018');
        // The collar covers the lower edge of the face, and the bell after it hangs at its middle.
        volume(pen, trace('-26,19 0,25 26,19 24,26 0,31 -24,26'), '#e8202a');
        volume(pen, oval(0, 28, 5.4, 5.4), '#ffc83a');
      },
      move: swing(3, { times: 2 }),
    },
    Paw: {
      at: [32, 8],
      box: [-14, -48, 32, 62],
      paint: (pen) => {
        // The joint lies near the lower end of the arm, so the swing waves the whole paw. As the
        // last part it passes in front of the head.
        volume(pen, trace('-8,6 -7,-22 -9,-36 2,-42 13,-36 10,-22 8,6'), '#ffffff', { line: '#5a3a2a' });
        // Three lines between the toes, 5 apart.
        for (const x of [-3, 2, 7])
          stroke(
            pen,
            [
              [x, -39],
              [x, -34],
            ],
            1.6,
            '#5a3a2a',
          );
      },
      move: swing(20, { times: 3, lean: 8 }),
    },
  },
  财神: {
    Halo: halo('#ffd24a', 78),
    Robe: {
      at: [0, 26],
      box: [-64, -36, 128, 88],
      paint: (pen) => {
        volume(pen, trace('-24,-26 24,-26 40,10 46,40 -46,40 -40,10'), '#d8202a', {
          marks: (inner) => {
            // Painted as a mark of the robe, so the belt and the hem can still cross over it.
            volume(inner, trace('-9,-28 9,-28 12,44 -12,44'), '#ffc83a', { hard: true, lineWidth: 1.4 });
            // Two sides and two heights make four curls; the side mirrors the points, so both
            // halves match.
            for (const side of [-1, 1])
              for (const y of [4, 22])
                stroke(
                  inner,
                  [
                    [side * 20, y],
                    [side * 26, y - 5],
                    [side * 32, y],
                    [side * 26, y + 5],
                    [side * 22, y + 2],
                  ],
                  2.2,
                  '#ffc83a',
                );
          },
        });
        // The belt comes after the panel and before the jewel that closes it.
        volume(pen, trace('-30,-2 30,-2 31,7 -31,7'), '#2a8a5a');
        jewel(pen, 0, 2, 6, '#ff3a4a');
        // The hem reaches from 34 to 43 and covers the robe's lower edge at 40.
        volume(pen, trace('-46,34 46,34 47,43 -47,43'), '#ffc83a');
      },
    },
    Head: {
      at: [0, -16],
      box: [-62, -48, 124, 82],
      paint: (pen) => {
        for (const side of [-1, 1]) {
          // The wings of the hat start at 16, well inside its crown, which is painted later and
          // hides their inner ends.
          volume(pen, flip(side, '16,-24 40,-30 58,-26 56,-20 38,-20 16,-16'), '#1f2a3a');
          volume(pen, oval(side * 50, -24, 4, 4), '#ffc83a');
        }
        volume(pen, trace('-24,-2 -22,-18 22,-18 24,-2 16,14 -16,14'), '#ffd8b0', { line: '#6a3a1a' });
        volume(pen, trace('-25,-14 -20,-34 -8,-43 8,-43 20,-34 25,-14'), '#d8202a');
        // The band spans -18 to -10. The crown ends at -14, so the band hides the seam between hat
        // and face.
        volume(pen, trace('-27,-18 27,-18 27,-10 -27,-10'), '#ffc83a');
        jewel(pen, 0, -26, 6, '#3ad07a');
        for (const side of [-1, 1]) {
          stroke(pen, flip(side, '5,-1 10,-4 15,-1'), 2.6, '#3a2018');
          volume(pen, oval(side * 15, 5, 4, 2.8), '#ff9a8a', { lineWidth: 0.1, gloss: 0 });
        }
        // Beard, moustache and mouth have to stay in this order: the mouth lies at 11 to 13,
        // inside the beard that starts at 7, and would disappear under it.
        volume(pen, trace('-12,7 0,10 12,7 8,20 0,29 -8,20'), '#2a2018');
        stroke(pen, trace('-14,9 -4,6 0,8 4,6 14,9'), 3, '#2a2018');
        stroke(pen, trace('-4,11 0,13 4,11'), 2, '#ff6a6a');
      },
      move: swing(2.4, { times: 2 }),
    },
    Scroll: {
      at: [0, 38],
      box: [-26, -36, 52, 72],
      // Listed between the robe and the hands, so that the sleeves overlap the ends of the upper
      // rod and the figure seems to hold it.
      paint: (pen) => scroll(pen, '#e8303a'),
      move: drift(0, 2, { times: 2 }),
    },
    LeftHand: {
      at: [-27, 26],
      box: [-16, -18, 34, 36],
      paint: (pen) => {
        // The sleeve goes first and the hand on top of it. The other arm repeats these points with
        // the sign of x turned, so a change here has to be made there too.
        volume(pen, trace('12,-14 -8,-10 -12,4 2,12 12,8'), '#d8202a');
        volume(pen, oval(-1, 6, 6, 5), '#ffd8b0', { line: '#6a3a1a', lineWidth: 2 });
      },
      move: swing(6),
    },
    RightHand: {
      at: [27, 26],
      box: [-18, -18, 34, 36],
      paint: (pen) => {
        // The swing of -6 against 6 on the other arm makes both arms open and close together.
        volume(pen, trace('-12,-14 8,-10 12,4 -2,12 -12,8'), '#d8202a');
        volume(pen, oval(1, 6, 6, 5), '#ffd8b0', { line: '#6a3a1a', lineWidth: 2 });
      },
      move: swing(-6),
    },
  },
};
