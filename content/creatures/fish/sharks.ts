/*
 * Builds three sharks from one common look, each replacing just the entries in which it differs.
 * Gill slits are painted as marks at fixed heights, and the hammer-shaped head is painted by a
 * hook of its own over the shared layout. The looks are made when the module loads, and the
 * painting functions in them wait for a pen.
 */
import { apart, linear, type Pen } from '../../kit';
import { blob, profile, type Spot, through, trace } from '../curve';
import { paintEye } from './fish-paint';
import { all, along, plates } from '../marks';
import type { FishColours, FishLook } from './fish-look';
import { GOLD, STEEL } from './fish-colours';

/**
 * Ignores the body's shape, so back and belly must be chosen to fit it. Slits stand 2.3 apart:
 * five from x 26 end at 35.2. The control point bows each towards the tail.
 */
const slits =
  (x: number, back: number, belly: number, count = 5) =>
  (pen: Pen) => {
    for (let i = 0; i < count; i++) {
      pen.beginPath();
      pen.moveTo(x + i * 2.3, back);
      pen.quadraticCurveTo(x + 2.6 + i * 2.3, (back + belly) / 2, x - 0.4 + i * 2.3, belly);
      pen.lineWidth = 1;
      pen.strokeStyle = '#0b1c30b0';
      pen.stroke();
    }
  };

/**
 * The spread comes last and works on whole entries, without merging inside them. An eye given in
 * extra therefore drops the default iris and angry flag unless it repeats them.
 */
const shark = (colours: FishColours, extra: Partial<FishLook> = {}): FishLook => ({
  body: profile('0,-3,0 5,-8,4 18,-14.5,11 38,-18,15 62,-13,11 86,-5,4.5 100,-3.6,3.4'),
  colours,
  tail: trace('105,-9 120,-31 124,-32 118,-12 113,-1 118,13 119,20 107,9'),
  fins: [
    {
      outline: trace('36,-16 46,-27 55,-42 58,-42 57,-30 63,-12'),
      rays: false,
    },
    {
      outline: trace('80,-6 86,-14 90,-13 90,-4'),
      rays: false,
    },
    {
      outline: trace('72,8 80,17 84,16 83,5'),
      rays: false,
    },
    {
      outline: trace('42,12 56,29 62,31 58,20 56,11'),
      rays: false,
    },
  ],
  side: {
    at: [34, 8],
    outline: trace('0,-4 10,3 24,24 28,30 17,25 5,12 -1,3'),
    rays: false,
  },
  eye: { at: [15, -4.5], size: 3.1, iris: '#0e141c', angry: true },
  mouth: {
    line: trace('4,4 10,7.6 17,6.4 21,2.6'),
    teeth: 9,
  },
  marks: slits(26, -6, 6),
  swim: { reach: 0.13, waves: 0.7, tilt: 0.3 },
  ...extra,
});

function hammer(pen: Pen): void {
  const head: Spot[] = trace('2,-21 8,-21 10,-15 9,-4 7,6 3,16 -3,19 -7,15 -3,5 0,-6');
  // The line is stroked before the fill, which covers its inner half and leaves 1.5 showing
  // outside the head.
  blob(pen, head);
  pen.lineWidth = 3;
  pen.strokeStyle = STEEL.line;
  pen.stroke();
  pen.fillStyle = linear(pen, -5, 0, 11, 0, ['#9cc3dd', '#5d8cb0', '#35597c']);
  pen.fill();
  apart(pen, () => {
    blob(pen, head);
    // Keeps the blurred streak from spilling over the edge of the head.
    pen.clip();
    pen.filter = 'blur(1.2px)';
    // Starts a new path, since otherwise the head's outline would be stroked in white as well.
    pen.beginPath();
    pen.moveTo(4, -17);
    through(pen, trace('4,-17 3,-4 -3,13'), 1);
    pen.lineWidth = 2.4;
    pen.strokeStyle = '#ffffffb0';
    pen.stroke();
  });
  // The eyes sit near the two ends of the head and follow the shine, so that it cannot veil them.
  paintEye(pen, { at: [5, -17], size: 2.8, iris: '#ffd24a' }, STEEL);
  paintEye(pen, { at: [-2.5, 14.5], size: 2.8, iris: '#ffd24a' }, STEEL);
}

/** Sharks by their names in the symbol tables. */
export const SHARKS: Record<string, FishLook> = {
  大白鲨: shark(STEEL),
  黄金鲨: shark(GOLD, {
    eye: { at: [15, -4.5], size: 3.3, iris: '#e01b1b', angry: true },
    marks: all(plates('#b35c00', [36, 46, 56, 66, 76, 86]), slits(26, -6, 6, 3), along('#fffbe0a0', 0.35, 2, 30)),
  }),
  锤头鲨: shark(STEEL, {
    body: profile('4,-6,4 8,-8,7 20,-13,11 38,-17,14 62,-12,10.5 86,-5,4.5 100,-3.6,3.4'),
    eye: { at: [5, -17], size: 2.8 },
    mouth: {
      line: trace('10,5 15,8 21,6'),
      teeth: 5,
    },
    marks: slits(27, -6, 6),
    room: { left: 14 },
    extra: hammer,
  }),
};
