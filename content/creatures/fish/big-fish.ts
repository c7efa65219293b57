/*
 * Describes large fish as plain data: a body profile, colours, outlines of tail and fins, the
 * face, markings and a way of swimming. The text outlines are parsed once, when the module loads,
 * while the functions under `marks` and `extra` paint with the pen they are given. Measures run
 * from the head near x 0 to the root of the tail near 100, and smaller y is higher. Sharks and
 * whales are spread in first, so an entry below with one of their names would replace theirs.
 */
import { profile, trace } from '../curve';
import { all, along, patch, spots } from '../marks';
import type { FishLook } from './fish-look';
import { SHARKS } from './sharks';
import { WHALES } from '../animals/whales';

/** Large fish by their names in the symbol tables. */
export const BIG_FISH: Record<string, FishLook> = {
  ...SHARKS,
  ...WHALES,
  剑鱼: {
    body: profile('-44,-1.6,-0.4 -20,-2.4,0 0,-5,2 8,-9,7 22,-14,11 42,-14,12 66,-10,9 88,-4.5,4 100,-3,3'),
    colours: {
      back: '#132b73',
      flank: '#3f7ddb',
      belly: '#f4fbff',
      fin: '#23479e',
      finEdge: '#6fb2f2',
      line: '#071236',
    },
    tail: trace('104,-9 118,-31 123,-33 114,-9 111,0 114,9 123,33 118,31 104,9'),
    fins: [
      {
        outline: trace('20,-12 24,-34 32,-42 44,-30 62,-24 78,-17 80,-6'),
      },
      {
        outline: trace('64,8 72,20 78,19 78,6'),
        rays: false,
      },
    ],
    side: {
      at: [24, 6],
      outline: trace('0,-3 12,4 24,18 23,22 10,15 0,4'),
    },
    eye: { at: [9, -2.5], size: 3.6, iris: '#ffce3a' },
    mouth: {
      line: trace('-18,-0.6 -4,1 8,3.4'),
    },
    gill: 20,
    marks: all(along('#8fd8ff', 0.42, 2.2, 14), spots('#0d1f5a70', 9, 2.4, { high: 0.3 })),
    swim: { reach: 0.12, waves: 0.7, tilt: 0.3 },
  },
  电鳗: {
    body: profile('0,-1,2 4,-5,5.5 12,-7.5,8 30,-8,8.5 56,-7,7.5 80,-5,5.5 100,-2.6,3'),
    colours: {
      back: '#173d2c',
      flank: '#2f8f5a',
      belly: '#f6e35c',
      fin: '#3fd07a',
      finEdge: '#e9ff8a',
      line: '#06180f',
    },
    tail: trace('104,-4 111,-3 114,0 111,4 104,5'),
    fins: [
      {
        outline: trace('18,8 30,15 48,15.5 70,14 92,11 104,5'),
      },
      {
        outline: trace('40,-7 60,-12 84,-10 104,-3'),
      },
    ],
    side: {
      at: [15, 3],
      outline: trace('0,-2 5,-2.4 9,1 7,5 2,4 0,2'),
    },
    eye: { at: [6, -1.6], size: 2.2, iris: '#fff04a', angry: true },
    mouth: {
      line: trace('0,1.4 4,3 9,2.4'),
      teeth: 4,
    },
    // Six lightning bolts along the flank, 13 apart. The first starts at x 22 and the last at 87;
    // that one ends at 93.6, still short of the body's end at 100.
    marks: (pen) => {
      for (let i = 0; i < 6; i++) {
        const x = 22 + i * 13;
        // A new path for each bolt; otherwise every stroke would draw the earlier bolts again and
        // thicken them.
        pen.beginPath();
        pen.moveTo(x, -4);
        pen.lineTo(x + 4, -0.6);
        // The short step back, from x + 4 to x + 1.6, makes the kink of the bolt.
        pen.lineTo(x + 1.6, 0.4);
        pen.lineTo(x + 6.6, 4.4);
        pen.lineWidth = 1.5;
        pen.strokeStyle = '#fbff8f';
        pen.stroke();
      }
    },
    swim: { reach: 0.12, waves: 1.4, tilt: 0.85, head: 0.25 },
  },
  锦鲤: {
    body: profile('0,0,3 5,-8,7 18,-16,14 40,-20,18 66,-15,14 88,-7,7 100,-5.5,5.5'),
    colours: {
      back: '#e9e4da',
      flank: '#ffffff',
      belly: '#fff4e6',
      fin: '#ffe9d6',
      finEdge: '#ffffff',
      line: '#4a1a10',
    },
    tail: trace('108,-13 124,-27 134,-24 124,-6 120,0 126,8 134,25 122,27 107,13'),
    fins: [
      {
        outline: trace('32,-19 42,-34 60,-31 78,-22 80,-11'),
      },
      {
        outline: trace('62,14 72,27 84,23 86,7'),
      },
    ],
    side: {
      at: [30, 6],
      outline: trace('0,-4 12,-2 23,7 20,15 8,12 0,4'),
    },
    eye: { at: [13, -4], size: 3.8, iris: '#2b1a10' },
    mouth: {
      line: trace('0,2 4,4.6 7,4'),
    },
    gill: 25,
    scales: 6,
    marks: all(
      patch('#f0321a', trace('4,-10 18,-18 26,-10 20,0 8,-3')),
      patch('#f0321a', trace('34,-24 56,-22 62,-8 50,4 38,-2')),
      patch('#f0321a', trace('72,-18 90,-10 94,2 80,4')),
      patch('#1c1a22', trace('54,-4 62,-2 60,6 53,4')),
      patch('#1c1a22', trace('27,-16 33,-18 33,-10')),
    ),
    // Two barbels from one root at 4, 5.4. The first ends at x -4, ahead of the body's start at 0,
    // and `room` below allows just that much on the left. Lengthen it and `room` has to grow too.
    extra: (pen) => {
      for (const [x, y] of [
        [-4, 10],
        [1, 12],
      ] as const) {
        pen.beginPath();
        pen.moveTo(4, 5.4);
        // Both curves share this control point, so they leave the mouth together and part towards
        // their ends.
        pen.quadraticCurveTo(1, 8, x, y);
        pen.lineWidth = 1.1;
        pen.strokeStyle = '#8c3a1c';
        pen.stroke();
      }
    },
    room: { left: 4 },
  },
  金龙鱼: {
    body: profile('0,-7,0 4,-10,6 16,-13,14 40,-15,19 68,-14,16 88,-9,8 100,-6,6'),
    colours: {
      back: '#b04a00',
      flank: '#ffb31a',
      belly: '#ffeaa0',
      fin: '#ff7a1a',
      finEdge: '#ffe27a',
      line: '#4a1a00',
    },
    tail: trace('106,-12 119,-19 127,-10 128,0 127,10 119,19 106,12'),
    fins: [
      {
        outline: trace('68,-13 80,-27 94,-21 96,-7'),
      },
      {
        outline: trace('58,17 74,33 92,26 96,7'),
      },
    ],
    side: {
      at: [24, 8],
      outline: trace('0,-3 14,2 29,15 31,22 15,17 1,5'),
    },
    eye: { at: [11, -4], size: 4, iris: '#e01b1b' },
    mouth: {
      line: trace('0,-2 5,3 11,6'),
    },
    gill: 22,
    scales: 8.4,
    marks: along('#fff7c8a0', 0.3, 2, 26),
    // Two barbels that spread as they go: `dy` counts once at the root and twice at the tip, so
    // they start 3 apart, at y -4 and -1, and end 6 apart, at -4 and 2. Both reach x -13, and the
    // 14 of `room` leaves space for that and for half the line's width.
    extra: (pen) => {
      for (const dy of [0, 3]) {
        pen.beginPath();
        pen.moveTo(1, -4 + dy);
        pen.quadraticCurveTo(-8, -10 + dy, -13, -4 + dy * 2);
        pen.lineWidth = 1.3;
        pen.strokeStyle = '#b85200';
        pen.stroke();
      }
    },
    room: { left: 14 },
  },
};
