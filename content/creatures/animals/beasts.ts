import { darker, glow, lighter, type Colour } from '../../kit';
import type { BeastLook } from './beast';
import { trace } from '../curve';
import { paintEye } from '../fish/fish-paint';
import { oval, stroke, tube, volume } from '../volume';
import { claws, spikes, teeth } from './beast-parts';
import { SEASON_BEASTS } from './season-beasts';

const ABYSS: Colour = '#2f5068';

/** Walking animals by their names in the symbol tables. */
export const BEASTS: Record<string, BeastLook> = {
  ...SEASON_BEASTS,
  深渊巨兽: {
    skin: ABYSS,
    farShade: darker(ABYSS, 0.45),
    body: {
      at: [8, -6],
      box: [-76, -96, 156, 136],
      paint: (pen) => {
        spikes(
          pen,
          [
            [-28, -16, 22, 6],
            [-12, -24, 30, 8],
            [8, -25, 33, 10],
            [26, -17, 26, 11],
            [40, -6, 18, 9],
          ],
          '#49e6d2',
          '#2affe0',
        );
        volume(pen, trace('-42,-2 -34,-20 -12,-29 14,-27 36,-13 46,4 38,20 14,27 -18,26 -38,15'), ABYSS, {
          marks: (inner) => {
            volume(inner, trace('-40,14 -10,12 30,16 20,34 -24,34'), '#9cb7a6', { lineWidth: 1, gloss: 0.1 });
            for (let i = 0; i < 5; i++)
              stroke(
                inner,
                [
                  [-28 + i * 13, 14],
                  [-26 + i * 13, 26],
                ],
                1.6,
                '#3b5549',
              );
            for (const [x, y, size] of [
              [-22, -8, 5],
              [-4, -14, 6],
              [16, -11, 6.5],
              [30, 0, 5],
              [-10, 3, 4],
              [10, 5, 4.4],
            ] as const) {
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
        for (const [x, tip] of trace('2,12 -8,2'))
          volume(
            pen,
            [
              [x - 4, -16],
              [x + 2, -32],
              [tip + 2, -40],
              [tip - 2, -26],
              [x + 6, -12],
            ],
            '#e9dcb8',
          );
        volume(pen, trace('10,-10 2,-20 -14,-22 -26,-13 -42,-8 -45,0 -36,5 -14,5 4,12 14,6'), ABYSS, {
          marks: (inner) => {
            for (let i = 0; i < 4; i++)
              stroke(
                inner,
                [
                  [-32 + i * 5, -11 - i * 2],
                  [-30 + i * 5, -6 - i * 2],
                ],
                1.4,
                darker(ABYSS, 0.5),
              );
          },
        });
        teeth(pen, [-42, 2], [-12, 4], 7, 4);
        glow(pen, -14, -9, 13, '#ff4a1a', 0.9);
        volume(pen, trace('-20,-8 -13,-13 -7,-9 -13,-5'), '#ffd21f', { lineWidth: 1.8 });
        stroke(pen, trace('-13.4,-12 -13,-6'), 2.2, '#3a0600');
        stroke(pen, trace('-24,-11 -14,-17 -4,-13'), 3.6, darker(ABYSS, 0.7));
        volume(pen, oval(-40, -5, 2.2, 1.5), '#0c1a24', { lineWidth: 1 });
      },
    },
    jaw: {
      at: [-32, -8],
      box: [-44, -14, 60, 36],
      paint: (pen) => {
        volume(pen, trace('8,-4 -8,-5 -36,-4 -38,2 -26,9 -6,12 9,8'), darker(ABYSS, 0.12), {
          marks: (inner) => volume(inner, trace('6,-6 -32,-6 -26,2 0,4'), '#8f1d2c', { lineWidth: 1, gloss: 0.3 }),
        });
        teeth(pen, [-36, -2], [-10, -2], 6, 3.6, -1);
      },
    },
    tail: {
      at: [48, 0],
      length: 44,
      box: [-14, -34, 74, 50],
      paint: (pen) => {
        spikes(
          pen,
          [
            [6, -7, 11, 5],
            [18, -5, 9, 5],
            [29, -3, 7, 4],
          ],
          '#49e6d2',
          '#2affe0',
        );
        volume(pen, trace('-6,-11 12,-8 32,-4 50,1 32,6 12,10 -6,12'), ABYSS);
      },
    },
    legs: { front: [-14, 12], hind: [32, 12] },
    thigh: trace('-12,-10 2,-15 14,-6 13,10 6,24 -6,24 -12,8'),
    foot: {
      at: [0, 20],
      outline: trace('-7,-6 7,-6 8,8 6,17 -14,17 -15,11 -7,6'),
      marks: claws('#e9dcb8'),
    },
    stride: 15,
  },
  北极熊: {
    skin: '#eef6fc',
    farShade: '#b9cbdc',
    body: {
      at: [8, 0],
      box: [-48, -36, 96, 66],
      paint: (pen) => {
        volume(pen, trace('-42,0 -34,-18 -10,-26 18,-25 38,-12 43,8 32,21 0,23 -30,20'), '#eef6fc', {
          line: '#2c4560',
        });
        for (const [x, y] of trace('-10,-8 8,-14 22,-4 4,4 -22,6'))
          stroke(
            pen,
            [
              [x, y],
              [x + 4, y + 5],
              [x + 10, y + 6],
            ],
            1.8,
            '#b9cfe0',
          );
      },
    },
    head: {
      at: [-28, -8],
      box: [-42, -34, 58, 52],
      paint: (pen) => {
        for (const x of [-2, 9]) volume(pen, oval(x, -21, 5, 5), '#eef6fc', { line: '#2c4560' });
        volume(pen, trace('12,-2 10,-16 -4,-23 -17,-17 -24,-8 -36,-4 -38,3 -30,9 -12,11 6,12'), '#f6fbff', {
          line: '#2c4560',
        });
        volume(pen, oval(-36, -2, 4, 3), '#1a2430', { lineWidth: 1 });
        stroke(pen, trace('-33,5 -26,7 -19,4'), 2, '#2c4560');
        paintEye(pen, { at: [-14, -7], size: 4, iris: '#2a4a7a' }, { line: '#2c4560' });
      },
    },
    legs: { front: [-16, 12], hind: [32, 11] },
    thigh: trace('-11,-8 2,-12 13,-4 11,10 6,20 -7,20 -11,6'),
    foot: {
      at: [0, 17],
      outline: trace('-8,-5 7,-5 8,7 5,13 -12,13 -14,7'),
      marks: claws('#3a4a5a', 13),
    },
  },
  雪山猛犸: {
    skin: '#8a5230',
    farShade: '#55301a',
    body: {
      at: [8, -6],
      box: [-54, -52, 108, 98],
      paint: (pen) => {
        volume(pen, trace('-46,4 -40,-24 -18,-42 6,-40 32,-28 46,-6 44,18 24,28 -24,28'), '#8a5230');
        for (let i = 0; i < 13; i++) {
          const x = -40 + i * 6.6;
          volume(
            pen,
            [
              [x - 5, 12],
              [x - 2, 34 + (i % 3) * 4],
              [x + 5, 12],
            ],
            i % 2 ? '#7a4526' : '#9a6038',
            { lineWidth: 1.4, gloss: 0.2 },
          );
        }
        for (let i = 0; i < 6; i++)
          stroke(
            pen,
            [
              [-30 + i * 11, -24 + (i % 2) * 8],
              [-27 + i * 11, -12 + (i % 2) * 8],
            ],
            2,
            '#5c341c',
          );
        volume(pen, trace('-30,-36 -12,-46 10,-44 30,-31 10,-33 -14,-33'), '#f2fbff', { line: '#7a9ab8' });
      },
    },
    head: {
      at: [-34, -18],
      box: [-48, -44, 70, 92],
      paint: (pen) => {
        volume(pen, trace('6,-8 18,-12 20,8 10,18 2,10'), '#7a4526');
        tube(pen, trace('-16,2 -24,14 -24,28 -32,38 -40,32'), 12, '#8a5230');
        for (let i = 0; i < 4; i++)
          stroke(
            pen,
            [
              [-28, 10 + i * 6],
              [-19, 12 + i * 6],
            ],
            1.6,
            '#5c341c',
          );
        volume(pen, trace('14,8 14,-14 2,-30 -14,-30 -25,-14 -25,4 -14,14 4,16'), '#93582f');
        volume(pen, trace('-10,-28 0,-40 8,-30 4,-22'), '#6b3c20');
        tube(pen, trace('-12,8 -22,26 -38,26 -44,12'), 6, '#fff4d8', '#5a4020');
        paintEye(pen, { at: [-13, -9], size: 4.4, iris: '#ffb02a', angry: true }, { line: '#3a1c0a' });
      },
    },
    legs: { front: [-18, 14], hind: [30, 14] },
    thigh: trace('-12,-10 4,-13 14,-4 12,12 10,24 -9,24 -12,6'),
    foot: {
      at: [0, 20],
      outline: trace('-9,-6 9,-6 11,12 -11,12'),
      marks: claws('#e8dcc0', 12),
    },
    stride: 13,
  },
};
