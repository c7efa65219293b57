/*
 * Describes luck-bringing fish as plain data in the shared fish measure, with callbacks for what
 * outlines alone cannot say. The `marks` callback runs inside the body's clip and before the light
 * is laid on, so what it draws is cut at the edge and shaded with the skin. The `extra` callback
 * runs last and unclipped. The canvas is sized from the points of body, tail and fins, so anything
 * an `extra` draws beyond them needs matching `room`. Some entries share one body or one tail, so
 * a change there alters several fish.
 */
import { glow } from '../../kit';
import type { FishLook } from './fish-look';
import { all, bands, patch, spots } from '../marks';
import { coin } from '../gold';
import { glint, oval, stroke, volume } from '../volume';
import { profile, trace } from '../curve';

/**
 * Each triple is x, back, belly. The deepest place is x 42, where -35 and 35 give a depth of 70,
 * and that depth also sets the widths of the light on the body.
 */
const round = profile('0,0,5 5,-12,13 18,-28,28 42,-35,35 66,-26,27 88,-10,10 100,-7,7');
/**
 * Runs from the upper to the lower root, as `paintFish` adds its own points before and after it to
 * tuck the tail under the body.
 */
const fan = trace('106,-11 119,-21 126,-10 124,0 126,10 119,21 106,11');

/** Round fish that carry luck, by their names in the symbol tables. */
export const FESTIVE_FISH: Record<string, FishLook> = {
  红包鱼: {
    body: round,
    colours: {
      back: '#b8101c',
      flank: '#f0303a',
      belly: '#ffb09a',
      fin: '#ffb52a',
      finEdge: '#fff0b0',
      line: '#5a0408',
    },
    tail: fan,
    fins: [
      {
        outline: trace('30,-32 40,-50 58,-48 74,-36 80,-14'),
      },
      {
        outline: trace('58,30 70,46 84,34 86,10'),
      },
    ],
    side: {
      at: [70, 8],
      outline: trace('0,-5 11,-6 19,1 16,10 6,11 0,5'),
    },
    eye: { at: [17, -9], size: 6.6, iris: '#ffb52a' },
    mouth: {
      line: trace('0,4 5,8 11,6'),
    },
    marks: (pen) => {
      // The rectangle from x 30 to 60 and y -20 to 24 stays within the round body, so its corners
      // are not cut by the clip.
      volume(pen, trace('30,-20 60,-20 60,24 30,24'), '#ff4a3a', { hard: true, line: '#7a0810', lineWidth: 2 });
      pen.beginPath();
      pen.moveTo(30, -20);
      // The flap hangs from the two upper corners. Its control point is at y 2, but the curve
      // itself only dips to -9 in the middle, which leaves the space below for the coin.
      pen.quadraticCurveTo(45, 2, 60, -20);
      pen.lineWidth = 2;
      pen.strokeStyle = '#ffd24a';
      pen.stroke();
      coin(pen, 45, 4, 9);
    },
  },
  鞭炮鱼: {
    body: profile('0,-1,3 5,-9,9 18,-18,18 42,-21,21 68,-18,18 88,-9,9 100,-6,6'),
    colours: {
      back: '#c01420',
      flank: '#ff3a2a',
      belly: '#ff9a6a',
      fin: '#ffc83a',
      finEdge: '#fff4b0',
      line: '#5a0408',
    },
    tail: fan,
    fins: [
      {
        outline: trace('34,-20 44,-36 60,-32 76,-24 80,-10'),
      },
      {
        outline: trace('54,19 66,33 80,26 84,8'),
      },
    ],
    side: {
      at: [31, 5],
      outline: trace('0,-4 12,-4 20,3 14,10 4,9 0,4'),
    },
    eye: { at: [14, -5], size: 5, iris: '#ffe14a', angry: true },
    mouth: {
      line: trace('0,2.6 5,5.4 10,4'),
    },
    marks: all(bands('#ffc83a', trace('28,4 90,4'), '#7a3a00'), (pen) => {
      for (let i = 0; i < 4; i++) {
        // Gives x 38, 50, 62 and 74. Each section is 9 wide, so gaps of 3 show the body between
        // them, and the last one ends at x 83.
        const x = 38 + i * 12;
        volume(
          pen,
          [
            [x, -13],
            [x + 9, -13],
            [x + 9, 13],
            [x, 13],
          ],
          '#e8202a',
          { hard: true, line: '#6a0408', lineWidth: 1.8 },
        );
        // This stripe and its mirror at y 9 lie 4 units inside the section's ends at -13 and 13.
        stroke(
          pen,
          [
            [x, -9],
            [x + 9, -9],
          ],
          2.4,
          '#ffd24a',
        );
        stroke(
          pen,
          [
            [x, 9],
            [x + 9, 9],
          ],
          2.4,
          '#ffd24a',
        );
      }
    }),
    extra: (pen) => {
      // The fuse starts at the back's edge and climbs away from the body, which is why it is an
      // `extra`: as a mark it would be clipped off.
      stroke(pen, trace('56,-20 62,-38 74,-42'), 2.4, '#7a5a2a');
      // The spark lies above the highest fin point, y -36. With the margin of 5 and `room.top` of
      // 22 the canvas reaches up to -63.
      glow(pen, 76, -43, 15, '#ffb52a', 0.9);
      glint(pen, 76, -43, 10, '#fff6b0');
    },
    room: { top: 22 },
  },
  闪电鱼: {
    body: profile('0,-1,2 5,-7,7 18,-16,15 40,-21,19 64,-16,14 88,-6,6 100,-4.6,4.6'),
    colours: {
      back: '#1a2a9a',
      flank: '#3a7aff',
      belly: '#d0f4ff',
      fin: '#ffe14a',
      finEdge: '#ffffff',
      line: '#080e4a',
    },
    tail: trace('106,-9 120,-30 116,-12 130,-14 118,0 128,16 114,12 118,28 106,9'),
    fins: [
      {
        outline: trace('30,-19 40,-40 46,-28 60,-42 64,-28 82,-32 82,-9'),
      },
      {
        outline: trace('54,16 70,32 72,20 84,22 84,6'),
      },
    ],
    side: {
      at: [31, 4],
      outline: trace('0,-4 14,-6 24,4 12,5 16,12 4,9 0,4'),
    },
    eye: { at: [13, -4], size: 4.8, iris: '#ffe14a', angry: true },
    mouth: {
      line: trace('0,1.6 6,4.4 11,3'),
      teeth: 4,
    },
    marks: (pen) => {
      volume(pen, trace('60,-16 42,1 54,2 44,17 72,-3 60,-4 70,-16'), '#ffe83a', {
        hard: true,
        line: '#7a4a00',
        lineWidth: 2,
      });
      // Laid over the bolt, and still cut at the body's edge because marks are drawn under the
      // clip.
      glow(pen, 56, 0, 24, '#fff04a', 0.4);
    },
  },
  泡泡鱼: {
    body: round,
    colours: {
      back: '#2aa8c8',
      flank: '#7ae8f0',
      belly: '#ffffff',
      fin: '#ff9ad0',
      finEdge: '#ffe8f6',
      line: '#0a4a66',
    },
    tail: fan,
    fins: [
      {
        outline: trace('34,-32 44,-48 60,-46 76,-34 82,-14'),
      },
      {
        outline: trace('56,31 68,46 84,34 86,11'),
      },
    ],
    side: {
      at: [42, 6],
      outline: trace('0,-6 12,-9 21,-1 18,9 7,11 0,5'),
    },
    eye: { at: [18, -9], size: 7.6, iris: '#e84a9a' },
    mouth: {
      line: trace('0,6 3,9 7,7.6'),
    },
    marks: all(spots('#ffffff90', 12, 3.4, { high: 0.9 }), patch('#ffb0d080', trace('22,7 28,4 32,9 27,13'))),
    room: { left: 26, top: 4 },
    extra: (pen) => {
      // The centres have negative x, so they lie before the snout at x 0. `room.left` moves the
      // canvas edge to 0 - 5 - 26 = -31 to hold them.
      for (const [x, y, size] of [
        [-9, 2, 5.4],
        [-18, -10, 7.4],
        [-7, -20, 4],
      ] as const) {
        volume(pen, oval(x, y, size, size), '#d0f8ff', { gloss: 1, lineWidth: 1.4, line: '#2a8ab0' });
      }
    },
  },
};
