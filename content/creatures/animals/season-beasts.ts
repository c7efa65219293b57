/*
 * Holds the looks of two walking beasts as data: colours, places, outlines and paint functions in
 * the shape of `BeastLook`. Each part is painted around its own `at`, facing left, and the order
 * of calls inside a `paint` decides what lies on top. Front and hind legs have their own places
 * but share one thigh and one foot outline. The first look has its tail as a separate part, while
 * the second paints a small tuft at the hind end of the body.
 */
import type { BeastLook } from './beast';
import { type Spot, trace } from '../curve';
import { lamp, paintEye } from '../fish/fish-paint';
import { oval, stroke, tube, volume } from '../volume';
import { claws, teeth } from './beast-parts';

/** Walking guests of the seasons by their names in the symbol tables. */
export const SEASON_BEASTS: Record<string, BeastLook> = {
  年兽: {
    skin: '#e8402a',
    farShade: '#8a1a14',
    body: {
      at: [10, 0],
      box: [-46, -44, 92, 74],
      paint: (pen) => {
        // `Math.abs` makes the third plate stand highest: its tip is at -38, the first one's at
        // -32 and the last one's at -29. The body follows and covers their feet.
        for (let i = 0; i < 6; i++)
          volume(
            pen,
            [
              [-28 + i * 12, -20 + Math.abs(i - 2) * 2],
              [-18 + i * 12, -38 + Math.abs(i - 2) * 3],
              [-16 + i * 12, -18 + Math.abs(i - 2) * 2],
            ],
            '#ffc83a',
          );
        volume(pen, trace('-40,0 -32,-18 -8,-24 18,-22 36,-10 40,8 28,21 0,23 -28,20'), '#e8402a', {
          marks: (inner) => {
            volume(inner, trace('-34,14 0,10 32,14 20,30 -24,30'), '#ffe6a8', { lineWidth: 1, gloss: 0.1 });
            // The spots serve only as centres, with one small curl drawn around each.
            for (const [x, y] of trace('-18,-8 0,-12 18,-8 8,2 -10,2'))
              stroke(
                inner,
                [
                  [x - 4, y],
                  [x, y - 4],
                  [x + 4, y],
                  [x + 1, y + 2],
                ],
                2.2,
                '#ffc83a',
              );
          },
        });
      },
    },
    head: {
      at: [-24, -12],
      box: [-50, -48, 86, 88],
      paint: (pen) => {
        for (let i = 0; i < 11; i++) {
          // The tufts run from -2.4 to 2.2 radians, leaving a gap on the left where the muzzle
          // comes through. Each spreads 0.24 to both sides while the step is 0.46, so neighbours
          // just overlap at the foot.
          const angle = -2.4 + i * 0.46;
          volume(
            pen,
            [
              [Math.cos(angle - 0.24) * 20, Math.sin(angle - 0.24) * 20],
              [Math.cos(angle) * 35, Math.sin(angle) * 35],
              [Math.cos(angle + 0.24) * 20, Math.sin(angle + 0.24) * 20],
            ],
            i % 2 ? '#ffb52a' : '#ff7a1f',
            { lineWidth: 2 },
          );
        }
        // The horn goes in before the face, which covers its foot.
        volume(pen, trace('-2,-20 4,-38 10,-18'), '#fff2c4');
        volume(pen, trace('16,-2 12,-18 -6,-22 -22,-16 -30,-4 -30,8 -16,18 6,18'), '#f0503a');
        volume(pen, trace('-30,2 -22,-2 -10,2 -12,14 -26,14'), '#ffe6a8');
        volume(pen, oval(-27, -1, 4.6, 3.4), '#3a0a0a', { lineWidth: 1 });
        stroke(pen, trace('-28,8 -18,10 -6,6'), 2.6, '#5a0a0a');
        teeth(pen, [-27, 8], [-9, 8], 4, 4);
        paintEye(pen, { at: [-12, -8], size: 6, iris: '#2ad07a', angry: true }, { line: '#5a0a0a' });
      },
    },
    tail: {
      at: [44, -6],
      length: 30,
      box: [-8, -28, 54, 44],
      paint: (pen) => {
        // The tube ends at 22,-10, inside the tuft painted next, so its blunt end is hidden.
        tube(pen, trace('-2,2 12,-2 22,-10'), 8, '#e8402a');
        volume(pen, trace('18,-6 24,-24 32,-20 44,-22 40,-8 44,2 30,2'), '#ffb52a');
      },
    },
    legs: { front: [-12, 12], hind: [32, 12] },
    thigh: trace('-10,-8 2,-12 12,-4 10,10 5,18 -6,18 -10,6'),
    foot: {
      at: [0, 15],
      outline: trace('-7,-5 6,-5 7,7 5,13 -12,13 -13,7'),
      marks: claws('#fff2c4', 13),
    },
    stride: 22,
  },
  圣诞麋鹿: {
    skin: '#a5662e',
    farShade: '#6a3e18',
    body: {
      at: [10, -2],
      box: [-44, -34, 88, 62],
      paint: (pen) => {
        volume(pen, trace('-36,-6 -24,-18 4,-20 30,-17 38,-2 30,14 0,16 -28,13'), '#a5662e');
        // The blanket starts slightly above the line of the back, so no skin shows over its upper
        // edge.
        volume(pen, trace('-18,-20 14,-22 18,4 -16,6'), '#e0283a', { line: '#5a0a14' });
        stroke(pen, trace('-18,2 0,4 18,0'), 4, '#ffffff');
        volume(pen, trace('34,-12 44,-18 42,-6'), '#fff2dc');
      },
    },
    head: {
      at: [-20, -12],
      box: [-46, -66, 80, 92],
      paint: (pen) => {
        // Side -1 comes first and is narrowed to 0.8, so it reads as the farther antler behind the
        // nearer one.
        for (const side of [-1, 1]) {
          // An x of `side * 8` lands on -18.4 for the far antler and on 4 for the near one.
          const at = (x: number, y: number): Spot => [-8 + side * 4 + x * (side < 0 ? 0.8 : 1), y];
          tube(pen, [at(0, -26), at(side * 8, -40), at(side * 4 + 6, -58)], 4, '#e8c890', '#5a3a14');
          tube(pen, [at(side * 7, -40), at(side * 18, -46)], 3.4, '#e8c890', '#5a3a14');
          tube(pen, [at(side * 6 + 2, -49), at(side * 14 + 4, -56)], 3, '#e8c890', '#5a3a14');
        }
        volume(pen, trace('12,14 6,-8 8,-22 -4,-28 -18,-22 -32,-12 -34,-4 -26,1 -14,-2 -8,6 -2,18'), '#b07236');
        volume(pen, trace('6,-24 20,-28 14,-17'), '#a5662e');
        // The nose uses the same `lamp` helper as the lanterns of other creatures, so a change
        // there shows here too.
        lamp(pen, -33, -10, 5.4, '#ff3a2a');
        paintEye(pen, { at: [-12, -16], size: 4.6, iris: '#3a2010' }, { line: '#3a2008' });
        stroke(pen, trace('-10,8 0,12 12,6'), 5.4, '#e0283a');
        volume(pen, oval(1, 15, 4.4, 4.4), '#ffc83a');
      },
    },
    legs: { front: [-14, 10], hind: [32, 8] },
    thigh: trace('-7,-8 2,-11 9,-4 5,10 3,20 -4,20 -6,8'),
    foot: {
      at: [0, 18],
      outline: trace('-4,-4 4,-4 4,16 6,24 -7,24 -5,16'),
    },
    stride: 24,
  },
};
