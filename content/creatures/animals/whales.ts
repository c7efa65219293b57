/*
 * Holds the drawing data for four swimmers, each entry giving outlines, colours, face, markings
 * and swim settings in one shared coordinate frame. Bodies run from x = 0 at the head to 100 at
 * the tail, negative y is up, and tail outlines continue past 100. Most shapes are plain data, but
 * some marks and extra entries are functions that draw straight on the pen they are given. Three
 * entries share one tail outline, so editing it changes all three.
 */
import { GOLD } from '../fish/fish-colours';
import { fade, linear, type Colour } from '../../kit';
import { profile, type Spot, trace } from '../curve';
import { all, patch, spots } from '../marks';
import type { FishLook } from '../fish/fish-look';

/** Flukes lie flat: from the side they are seen at a slant. */
const FLUKES: readonly Spot[] = trace('106,-5 118,-15 130,-16 122,-4 118,1 126,9 124,15 112,11 105,5');

/**
 * Shared by the small patch near the eye and the large belly patch, so both stay the same white.
 */
const orca: Colour = '#f7fbff';

/** Whales and seals by their names in the symbol tables. */
export const WHALES: Record<string, FishLook> = {
  虎鲸: {
    body: profile('0,0,3 4,-8,9 16,-17,17 38,-22,21 62,-16,15 86,-6,5.5 100,-4,4'),
    colours: {
      back: '#10131f',
      flank: '#232a3d',
      belly: '#ffffff',
      fin: '#151a29',
      finEdge: '#4a5878',
      line: '#04060c',
    },
    tail: FLUKES,
    fins: [
      {
        outline: trace('38,-20 46,-36 54,-52 57,-51 57,-34 62,-15'),
        rays: false,
      },
      {
        outline: trace('38,16 48,32 57,35 55,24 50,14'),
        rays: false,
      },
    ],
    side: {
      at: [31, 10],
      outline: trace('0,-5 10,0 20,14 21,24 12,22 3,11 -2,3'),
      rays: false,
    },
    eye: { at: [12, -1.5], size: 2.6, iris: '#6ecbff' },
    mouth: {
      line: trace('0,3.4 8,7 16,5'),
    },
    marks: all(
      patch(orca, trace('15,-9 22,-12 29,-8 23,-4')),
      patch(orca, trace('-2,7 14,8 34,11 52,10 66,2 74,2 64,13 46,26 16,26 0,16')),
      patch('#9fb4cc', trace('56,-14 64,-15 74,-8 66,-6')),
    ),
    swim: { reach: 0.1, waves: 0.6, tilt: 1 },
  },
  黄金鲸: {
    body: profile('0,-4,6 4,-16,16 18,-24,25 42,-25,26 66,-16,15 88,-6,5.5 100,-4,4'),
    colours: { ...GOLD, belly: '#fffbe2' },
    tail: FLUKES,
    fins: [
      {
        outline: trace('64,-15 72,-24 78,-22 78,-8'),
        rays: false,
      },
      {
        outline: trace('38,20 50,35 60,36 54,20'),
        rays: false,
      },
    ],
    side: {
      at: [34, 12],
      outline: trace('0,-5 14,0 30,12 33,21 20,20 5,11 -2,3'),
      rays: false,
    },
    eye: { at: [20, 1], size: 3, iris: '#7a1c00' },
    mouth: {
      line: trace('0,4 10,6 20,7 27,4'),
    },
    marks: all(
      (pen) => {
        // Seven throat lines, each lower and shorter than the last: the first runs from x = 2 to
        // 54, the seventh from 8 to 42.
        for (let i = 0; i < 7; i++) {
          pen.beginPath();
          pen.moveTo(2 + i, 10 + i * 2.1);
          pen.quadraticCurveTo(28, 15 + i * 2.4, 54 - i * 2, 12 + i * 1.6);
          pen.lineWidth = 0.9;
          pen.strokeStyle = fade('#a85a00', 0.7);
          pen.stroke();
        }
      },
      spots('#fffde8d0', 10, 1.6, { high: 0.35 }),
    ),
    swim: { reach: 0.1, waves: 0.6, tilt: 1 },
  },
  独角鲸: {
    body: profile('0,-2,4 4,-10,10 16,-16,16 38,-18,18 64,-13,12 88,-5,5 100,-3.6,3.6'),
    colours: {
      back: '#51708f',
      flank: '#a9c6dd',
      belly: '#ffffff',
      fin: '#6f90ae',
      finEdge: '#c4d9ea',
      line: '#192c42',
    },
    tail: FLUKES,
    fins: [
      {
        outline: trace('50,-16 60,-21 72,-17 74,-9'),
        rays: false,
      },
    ],
    side: {
      at: [30, 11],
      outline: trace('0,-4 10,0 19,10 18,17 9,15 1,7 -2,2'),
      rays: false,
    },
    eye: { at: [13, -1], size: 2.8, iris: '#2a3f66' },
    mouth: {
      line: trace('0,5 7,7.6 12,6'),
    },
    marks: spots('#2c4763a0', 26, 1.9, { high: 0.55, from: 14 }),
    room: { left: 50, top: 6 },
    // The tip reaches x = -48, far in front of the body, which starts at 0. The left room of 50
    // covers that reach, so a longer tusk needs more room.
    extra: (pen) => {
      pen.beginPath();
      pen.moveTo(4, -9);
      pen.lineTo(-48, -17);
      pen.lineTo(3, -4.5);
      pen.closePath();
      pen.lineWidth = 2.6;
      pen.strokeStyle = '#3a2a12';
      // Stroked before filling, so the fill hides the inner half of the line and about 1.3 units
      // stay visible outside.
      pen.stroke();
      pen.fillStyle = linear(pen, 0, -18, 0, -4, ['#fffdf0', '#f0d9a2', '#b98f4a']);
      pen.fill();
      // Nine slanted grooves step 5 units towards the tip and shrink with the taper: the first is
      // 5.2 high, the last about 1.
      for (let i = 0; i < 9; i++) {
        const x = 1 - i * 5;
        pen.beginPath();
        pen.moveTo(x, -4.8 - i * 1.15);
        pen.lineTo(x - 2.6, -10 - i * 0.62);
        pen.lineWidth = 0.9;
        pen.strokeStyle = '#8a6426c0';
        pen.stroke();
      }
    },
    swim: { reach: 0.1, waves: 0.6, tilt: 1 },
  },
  海狮: {
    body: profile('0,-8,-2 4,-13,2 13,-17,6 24,-14,12 40,-16,17 64,-14,14 86,-7,7 100,-4,4'),
    colours: {
      back: '#4c2c17',
      flank: '#93602f',
      belly: '#e7c08a',
      fin: '#5d3a1e',
      finEdge: '#a87747',
      line: '#221005',
    },
    tail: trace('107,-7 120,-12 124,-7 114,0 125,6 121,12 106,7'),
    side: {
      at: [38, 10],
      outline: trace('0,-5 12,2 22,18 24,27 14,25 3,13 -2,3'),
      rays: false,
    },
    eye: { at: [11, -9], size: 3.4, iris: '#1b0e06' },
    mouth: {
      line: trace('0,-3.6 5,-1 10,-2'),
    },
    extra: (pen) => {
      pen.beginPath();
      // The end angle 7 is more than a full turn, which gives a whole ellipse.
      pen.ellipse(0, -7, 2.4, 2, 0, 0, 7);
      pen.fillStyle = '#160a04';
      pen.fill();
      // Each whisker starts at x = 4 and ends 11 units further left and 4 lower, so the three stay
      // evenly spaced.
      for (const y of [-5, -3.4, -1.8]) {
        pen.beginPath();
        pen.moveTo(4, y);
        pen.quadraticCurveTo(-3, y + 1, -7, y + 4);
        pen.lineWidth = 0.6;
        pen.strokeStyle = '#f6e6c8';
        pen.stroke();
      }
      pen.beginPath();
      // Turned by 0.7 radians, about 40 degrees, and placed 7 units behind the eye.
      pen.ellipse(18, -10, 1.5, 2.6, 0.7, 0, 7);
      pen.fillStyle = '#2a1508';
      pen.fill();
    },
    room: { left: 6 },
    swim: { reach: 0.13, waves: 0.7, tilt: 1 },
  },
};
