/*
 * Collects the looks of middle-sized fish, starting from `ROUND_FISH`; because that table is
 * spread first, an entry here with the same key replaces it. Each look is data in the shared fish
 * measure. Fins are painted in list order and before the body, so their roots may lie inside the
 * body, which covers them. The lionfish builds two of its fin groups with `spines`; the other fins
 * are fixed outlines. Where a look gives no `gill` or `scales`, the painter skips that step, and
 * `marks` are drawn under the body's clip, so bands and patches may run past the edge.
 */
import { darker, glow } from '../../kit';
import { all, along, bands, patch, rear, spots } from '../marks';
import type { Fin, FishLook } from './fish-look';
import { profile, trace } from '../curve';
import { ROUND_FISH } from './round-fish';

/** Long thin rays with a membrane between them, as a lionfish spreads. */
const spines = (
  count: number,
  from: number,
  to: number,
  root: (x: number) => number,
  tip: (share: number) => readonly [number, number],
): Fin[] =>
  Array.from({ length: count }, (_, i) => {
    // Runs from 0 at the first spine to 1 at the last, both included, so 8 spines divide the row
    // into 7 steps. `count` must be at least 2: with 1 this would be 0 / 0, and NaN would spread
    // into each point of the outline.
    const share = i / (count - 1);
    // The lionfish's upper row goes from 24 to 68, a step of about 6.3, and its lower row from 28
    // to 52, a step of 6. Both are less than the 8 units that each foot is wide, so neighbouring
    // spines overlap at the root and look like one fin. Fewer spines over the same stretch would
    // open gaps between them.
    const x = from + (to - from) * share;
    // The tip is an offset from the spine's root, not a place on the fish, and the sign of `dy`
    // decides whether the spine points up or down. In the upper row it goes from 8,-34 to 15,-26,
    // so the front spines are the tallest and the rear ones lean back more. With its root at
    // 24,-15 the first one ends at 32,-49.
    const [dx, dy] = tip(share);
    // Goes from the front of the foot up to the tip and down to the rear, the order in which fins
    // are listed. The first upper spine becomes 21,-15 then 27.8,-35.4 then 32,-49 then 32.8,-32
    // then 29,-15. The rear edge is set 4 units back at half height, against 1 unit forward on the
    // front edge, and this leaves a strip of membrane behind the ray. With `rays` false,
    // `paintFin` stops after the fill, since each spine is itself a ray.
    return {
      outline: [
        [x - 3, root(x)],
        [x + dx * 0.6 - 1, root(x) + dy * 0.6],
        [x + dx, root(x) + dy],
        [x + dx * 0.6 + 4, root(x) + dy * 0.5],
        [x + 5, root(x)],
      ],
      rays: false,
    };
  });

/** Middle-sized fish by their names in the symbol tables. */
export const REEF_FISH: Record<string, FishLook> = {
  ...ROUND_FISH,
  石斑鱼: {
    body: profile('0,2,5 5,-5,11 16,-15,18 36,-22,20 62,-18,16 86,-8,7 100,-6.5,6'),
    colours: {
      back: '#6b3513',
      flank: '#c97a2c',
      belly: '#f7dca6',
      fin: '#b5651d',
      finEdge: '#ffe2a0',
      line: '#2c1204',
    },
    tail: trace('106,-10 117,-17 123,-10 124,0 123,10 117,17 106,10'),
    fins: [
      {
        outline: trace('24,-18 30,-33 42,-30 54,-32 68,-31 82,-22 84,-8'),
      },
      {
        outline: trace('58,16 68,28 80,21 84,7'),
      },
      {
        outline: trace('32,18 38,31 48,27 46,18'),
      },
    ],
    side: {
      at: [32, 7],
      outline: trace('0,-4 12,-5 21,3 17,11 6,10 0,4'),
    },
    eye: { at: [17, -6.5], size: 5, iris: '#ffb01f', angry: true },
    mouth: {
      line: trace('1,5 7,8.5 15,8'),
    },
    gill: 29,
    scales: 5,
    marks: all(
      bands('#5d2b0c80', trace('36,9 54,9 72,8')),
      spots('#ffefb8d0', 22, 1.9, { high: 0.8 }),
      spots('#4a1f08', 16, 1.7, { high: 0.8, seed: 'dark' }),
    ),
  },
  飞鱼: {
    body: profile('0,0,2 5,-5,6 18,-10,10 40,-12,12 66,-9,10 88,-4.5,5 100,-3.5,4'),
    colours: {
      back: '#12336e',
      flank: '#3f8fe0',
      belly: '#f2fbff',
      fin: '#5cc6f5',
      finEdge: '#e6fbff',
      line: '#071a40',
    },
    tail: trace('108,-8 121,-16 114,-2 112,2 118,14 126,27 106,9'),
    fins: [
      {
        outline: trace('66,-9 74,-21 84,-15 88,-5'),
      },
      {
        outline: trace('60,9 66,22 80,28 76,12 72,7'),
      },
      {
        outline: trace('26,-9 36,-26 62,-42 84,-44 66,-28 46,-10'),
      },
    ],
    side: {
      at: [30, 1],
      outline: trace('0,-4 18,-18 44,-30 62,-30 50,-16 28,-2 4,5'),
    },
    eye: { at: [12, -1], size: 4.6, iris: '#ffd24a' },
    mouth: {
      line: trace('0,1.6 5,3.4 8,2.8'),
    },
    gill: 24,
    scales: 4.4,
    marks: along('#bff0ff', 0.4, 2.4, 22),
  },
  狮子鱼: {
    body: profile('0,2,5 5,-5,9 17,-16,15 38,-21,18 62,-16,14 86,-7,7 100,-5.5,5.5'),
    colours: {
      back: '#8e1620',
      flank: '#e0442e',
      belly: '#ffe3cf',
      fin: '#e8512f',
      finEdge: '#fff3e0',
      line: '#3a0710',
    },
    tail: trace('106,-11 118,-21 126,-12 128,0 126,12 118,21 106,11'),
    fins: [
      ...spines(
        8,
        24,
        68,
        () => -15,
        (share) => [8 + share * 7, -34 + share * 8],
      ),
      {
        outline: trace('68,-13 80,-29 92,-21 90,-6'),
      },
      {
        outline: trace('62,12 74,29 88,22 88,6'),
      },
      ...spines(
        5,
        28,
        52,
        () => 14,
        (share) => [12 + share * 8, 26 - share * 4],
      ),
    ],
    side: {
      at: [32, 3],
      outline: trace('0,-5 16,-15 30,-17 27,-7 38,-3 29,3 36,12 23,12 23,22 12,15 0,6'),
    },
    eye: { at: [16, -5], size: 4.8, iris: '#ffcf3a' },
    mouth: {
      line: trace('0,4 6,7 11,6'),
    },
    marks: bands('#fff4e6', trace('9,3 25,3.4 35,4.4 47,4 58,5 70,4 81,4 92,4'), '#6b0f16'),
  },
  霓虹鱼: {
    body: profile('0,-1,1 5,-6,5 16,-12,11 36,-16,15 62,-12,12 86,-5.5,5 100,-4.5,4'),
    colours: {
      back: '#14244f',
      flank: '#2c6fd0',
      belly: '#ffd9e6',
      fin: '#ff5c8a',
      finEdge: '#ffe0ec',
      line: '#0a0f2c',
    },
    tail: trace('108,-9 122,-20 117,-6 113,0 117,6 122,20 108,9'),
    fins: [
      {
        outline: trace('36,-15 46,-29 58,-21 64,-12'),
      },
      {
        outline: trace('54,12 68,23 82,15 84,5'),
      },
    ],
    side: {
      at: [30, 4],
      outline: trace('0,-3 9,-1 14,5 10,8 3,6 0,3'),
    },
    eye: { at: [13, -2.5], size: 5, iris: '#53f0ff' },
    mouth: {
      line: trace('0,1 4,2.4 6,1.8'),
    },
    marks: all(
      patch('#ff2658', trace('46,2 70,1 98,0 98,6 66,14 46,12')),
      along('#4dfff0', 0.36, 5, 8, 90),
      along('#ffffff', 0.34, 1.6, 10, 84),
    ),
  },
  银鳕鱼: {
    body: profile('0,1,3 5,-5,7 18,-11,13 40,-14,15 66,-10,11 88,-5,5 100,-4,4'),
    colours: { back: '#47647e', flank: '#b6cfe0', belly: '#ffffff', fin: '#8fb1c9', line: '#1b2f42' },
    tail: trace('108,-9 120,-17 117,0 120,17 108,9'),
    fins: [
      {
        outline: trace('26,-12 33,-26 44,-13'),
      },
      {
        outline: trace('47,-13 56,-24 68,-11'),
      },
      {
        outline: trace('72,-9 80,-18 90,-5'),
      },
      {
        outline: trace('50,14 60,24 72,11'),
      },
    ],
    side: {
      at: [30, 5],
      outline: trace('0,-3 10,-1 17,6 12,9 4,7 0,3'),
    },
    eye: { at: [13, -1.5], size: 4.8, iris: '#ffd24a' },
    mouth: {
      line: trace('0,2.4 6,5 10,4.4'),
    },
    gill: 25,
    scales: 4.4,
    marks: spots('#33506a80', 18, 1.6, { high: 0.4 }),
  },
  冰灯鱼: {
    body: profile('0,-1,2 5,-8,7 17,-17,16 38,-23,21 62,-17,17 86,-7,7 100,-5,5'),
    colours: {
      back: '#2a6fd6',
      flank: '#8ee6ff',
      belly: '#ffffff',
      fin: '#a8f0ff',
      finEdge: '#ffffff',
      line: '#123a7a',
    },
    tail: trace('108,-11 122,-22 118,-7 113,0 118,7 122,22 108,11'),
    fins: [
      {
        outline: trace('28,-20 44,-40 58,-28 76,-26 80,-9'),
      },
      {
        outline: trace('52,18 66,34 78,24 84,8'),
      },
    ],
    side: {
      at: [32, 5],
      outline: trace('0,-4 11,-4 18,3 13,10 4,8 0,4'),
    },
    eye: { at: [14, -4], size: 5.4, iris: '#4a6bff' },
    mouth: {
      line: trace('0,1.6 4,3.6 7,2.8'),
    },
    marks: all(patch('#ffffffb0', trace('44,-14 56,-6 50,4 38,-4')), (pen) => glow(pen, 58, 2, 26, '#7ff6ff', 0.6)),
  },
  蓝倒吊: {
    body: profile('0,1,4 6,-6,8 18,-19,18 40,-26,24 64,-21,20 88,-8,8 100,-6,6'),
    colours: {
      back: '#0b3fd0',
      flank: '#1f78ff',
      belly: '#6fc0ff',
      fin: '#1c62ee',
      finEdge: '#0a1030',
      line: '#04103c',
    },
    tail: trace('106,-12 124,-22 117,0 124,22 106,12'),
    fins: [
      {
        outline: trace('20,-19 30,-33 56,-33 80,-25 88,-9'),
      },
      {
        outline: trace('46,23 64,32 82,24 88,9'),
      },
    ],
    side: {
      at: [33, 5],
      outline: trace('0,-4 11,-5 19,2 14,10 4,9 0,4'),
      colour: '#ffd21f',
    },
    eye: { at: [15, -6], size: 5, iris: '#2a2a44' },
    mouth: {
      line: trace('0,3 4,4.8 7,4'),
    },
    marks: all(
      patch('#0a0f2e', trace('18,-14 40,-24 70,-18 98,-4 98,3 76,6 64,-6 48,-10 44,2 56,10 44,14 32,4 30,-8')),
      rear(darker('#ffd21f', 0), 93, 103),
    ),
  },
};
