/*
 * Paints three more creatures and a storm mine, and can also show the mine as a round ball on a
 * flat canvas. The creatures are side views, layered from back to front. The mine is a flat
 * wrapper, 256 by 128: its width is one full turn and its height runs from pole to pole.
 * `stormBall` has that wrapper painted once, keeps its pixels for all later calls, and looks up
 * for each pixel of the ball which place of the wrapper faces the viewer. The wrapper's layout and
 * the angles in `stormBall` depend on each other and must change together.
 */
import { trace, type Spot } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { teeth } from '../../creatures/animals/beast-parts';
import { glint, oval, stroke, tube, volume } from '../../creatures/volume';
import { fade, glow, lighter, picture, random, type Pen } from '../../kit';
import { band } from '../../weapons/metal';
import { arc, BRASS, COPPER, EMBER, IRON, porthole, rivet, seam, SPARK } from '../look';
import { nozzle } from './fittings';

import { legs, machine, type Machine } from './machine';
/** Half lion, half fish, all engine. */
const merlion = machine(118, 104, (pen) => {
  tube(pen, trace('64,70 86,84 100,66 94,48'), 18, '#3f9aa8');
  volume(pen, trace('90,52 86,32 100,38 112,28 110,50 100,58'), '#5fd0d0', { gloss: 0.9 });
  nozzle(pen, 102, 74, 14);
  volume(pen, trace('40,60 64,56 84,74 74,96 48,98 34,84'), '#3f9aa8', {
    marks: (inner) => {
      // Rows of scales are offset by half a step. At y 58 the remainder is 1.25 and the shift 5,
      // at y 66 it is 0.25 and the shift 1: a difference of 4 in a step of 8.
      for (let x = 38; x < 90; x += 8)
        for (let y = 58; y < 100; y += 8) {
          // Without a new path each stroke would draw all the earlier scales again and join them
          // with lines.
          inner.beginPath();
          inner.arc(x + ((y / 8) % 2) * 4, y, 5, -1.4, 1.4);
          inner.lineWidth = 1.3;
          inner.strokeStyle = '#1a5a68';
          inner.stroke();
        }
    },
  });
  // Fifteen tufts stand in a ring around 40,42. Each has two corners 18 out from the middle and 9
  // to either side, and a tip about 42 out: the first points to 82,50. The face comes later and
  // covers their roots.
  for (let i = 0; i < 15; i++) {
    const angle = (i / 15) * 2 * Math.PI + 0.2;
    const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
    volume(
      pen,
      [
        [40 + cos * 18 - sin * 9, 42 + sin * 18 + cos * 9],
        [40 + cos * 43, 42 + sin * 41],
        [40 + cos * 18 + sin * 9, 42 + sin * 18 - cos * 9],
      ],
      i % 2 ? '#e8862a' : COPPER,
      { gloss: 0.7, lineWidth: 2 },
    );
  }
  volume(pen, trace('18,42 22,24 42,18 60,26 64,44 56,60 38,66 22,58'), '#ffbe4a', { gloss: 0.9 });
  for (const x of [27, 52]) volume(pen, oval(x, 21, 6, 6), '#ffbe4a', { lineWidth: 2 });
  volume(pen, trace('16,46 30,42 42,48 40,62 26,66 14,58'), '#ffe6b0', { gloss: 0.5 });
  volume(pen, trace('14,44 24,42 22,50 16,50'), '#5a2410', { lineWidth: 1 });
  stroke(pen, trace('18,54 26,58 36,55'), 2.4, '#5a2410');
  teeth(pen, [20, 55], [34, 56], 3, 4);
  for (const x of [28, 48])
    paintEye(pen, { at: [x, 35], size: 5.4, iris: '#e03a1a', angry: true }, { line: '#4a2000' });
  band(pen, 50, 80, 34, 8, BRASS);
});

/** Loves bombs, and has never been told what they do. */
const bombBear = machine(152, 100, (pen) => {
  legs(pen, trace('100,68 122,64'), 28, 14, '#5a3a2a');
  volume(pen, trace('112,36 130,28 142,36 140,52 124,56'), IRON, { gloss: 0.8 });
  for (const y of [34, 50]) nozzle(pen, 138, y, 13);
  volume(pen, trace('34,50 48,30 84,24 118,34 128,56 116,74 72,80 42,72'), '#8a5a3a', {
    gloss: 0.5,
    marks: (inner) => {
      stroke(inner, trace('66,18 74,50 66,84'), 8, IRON);
      stroke(inner, trace('98,18 106,50 98,84'), 8, IRON);
    },
  });
  seam(pen, [72, 34], [72, 72], 5, 2);
  seam(pen, [104, 36], [104, 72], 5, 2);
  // The ears precede the head, which hides their lower part.
  for (const x of [26, 52]) volume(pen, oval(x, 14, 8, 8), '#8a5a3a');
  volume(pen, trace('12,40 16,20 38,10 60,18 66,40 54,58 34,62 18,56'), '#9c6a46', { gloss: 0.6 });
  volume(pen, trace('8,44 20,38 34,42 34,56 20,60 10,54'), '#e0b890', { gloss: 0.5 });
  volume(pen, oval(13, 42, 5, 4), '#1a100a', { lineWidth: 1 });
  stroke(pen, trace('13,50 20,54 28,51'), 2.2, '#3a2010');
  for (const [x, size] of [
    [26, 7],
    [46, 7],
  ] as const) {
    // Rim and eye share a middle but not a size: 9 for the rim, 5 for the eye. The strap after the
    // loop spans the gap between the rims, from 26 + 9 = 35 to 46 - 9 = 37.
    porthole(pen, x, 28, size + 2);
    paintEye(pen, { at: [x, 28], size: size - 2, iris: '#3a2414' }, { line: '#1a0c04' });
  }
  stroke(pen, trace('35,28 38,28'), 4, BRASS);
  volume(pen, oval(46, 80, 18, 17), '#262e36', { gloss: 1 });
  tube(pen, trace('58,68 66,58 72,62'), 3.4, '#d8b070');
  glow(pen, 73, 62, 11, EMBER, 1);
  glint(pen, 73, 62, 8, '#fff0a0');
  // The paw is last because it has to lie over the bomb it holds.
  volume(pen, trace('24,66 36,60 44,70 36,82 24,80'), '#9c6a46');
});

/** Where it turns, the sea turns with it. */
const vortexWhale = machine(122, 106, (pen) => {
  volume(pen, trace('88,44 98,16 116,10 110,32 120,44 106,56 90,58'), '#3fa0d8', { gloss: 0.9 });
  nozzle(pen, 103, 62, 15);
  volume(pen, trace('4,56 8,30 32,14 62,16 88,36 98,58 86,82 56,94 24,88 8,74'), '#48b0e8', {
    gloss: 0.95,
    marks: (inner) => {
      volume(inner, trace('-4,68 30,64 70,72 100,60 90,104 0,104'), '#eafaff', { lineWidth: 1, gloss: 0.2 });
      for (let i = 0; i < 6; i++)
        stroke(
          inner,
          [
            [14 + i * 12, 70],
            [18 + i * 12, 92],
          ],
          1.6,
          '#8ac8e0',
        );
    },
  });
  // The radius is also the starting angle in radians, so the gaps of the three rings point
  // different ways. Each arc sweeps 4.6 of the 6.28 of a full circle.
  for (const [r, width] of [
    [17, 4],
    [10, 3.4],
    [4, 3],
  ] as const) {
    pen.beginPath();
    pen.arc(62, 46, r, r, r + 4.6);
    pen.lineWidth = width;
    pen.strokeStyle = '#eaffff';
    pen.stroke();
  }
  tube(pen, trace('36,16 34,4'), 9, BRASS);
  // The jets share the way out of the pipe up to 34,-2 and part there, the outer two towards 24,-6
  // and 44,-6.
  for (const [x, y] of trace('34,0 24,-8 44,-8'))
    stroke(
      pen,
      [
        [34, 4],
        [34, -2],
        [x, y + 2],
      ],
      4,
      '#d8f8ff',
    );
  stroke(pen, trace('6,66 18,72 30,68'), 2.6, '#0c3a5a');
  paintEye(pen, { at: [24, 50], size: 7, iris: '#0c3a5a' }, { line: '#06243a' });
  volume(pen, trace('46,78 66,82 72,100 52,103 40,92'), '#3fa0d8', { gloss: 0.9 });
  seam(pen, [60, 26], [86, 44], 5, 2);
});

/** Wrapped around a ball: a mine that has drunk the power of a storm. The same face looks out on every side. */
export const stormMine: Machine = machine(256, 128, (pen) => {
  pen.fillStyle = '#2c3c4a';
  pen.fillRect(0, 0, 256, 128);
  for (const [y, height, colour] of [
    [0, 20, '#182530'],
    [44, 40, '#101a24'],
    [108, 20, '#182530'],
  ] as const) {
    pen.fillStyle = colour;
    pen.fillRect(0, y, 256, height);
  }
  // The brass hoops sit on the edges between the painted zones and hide them.
  for (const y of [20, 44, 84, 108]) {
    pen.fillStyle = BRASS;
    pen.fillRect(0, y - 2.5, 256, 5);
    pen.fillStyle = lighter(BRASS, 0.6);
    pen.fillRect(0, y - 2.5, 256, 1.5);
  }
  const chance = random('storm');
  // A bolt has 33 points, 8 apart, from x 0 to 256. The remainder is zero at the first and the
  // last, which both stay at y 64, so the bolt meets itself where the wrapper closes.
  for (let i = 0; i < 3; i++)
    arc(
      pen,
      Array.from({ length: 33 }, (_, x): Spot => [x * 8, 64 + (x % 32 ? chance.between(-14, 14) : 0)]),
      2,
    );
  // Four faces a quarter turn apart, at 32, 96, 160 and 224. The first lies at 32 / 256 = 0.125 of
  // the turn, the number that `stormBall` counts from.
  for (let i = 0; i < 4; i++) {
    const x = 32 + i * 64;
    seam(pen, [x - 24, 32], [x + 24, 32], 5, 2.6);
    seam(pen, [x - 24, 97], [x + 24, 97], 5, 2.6);
    glow(pen, x, 64, 30, SPARK, 0.8);
    porthole(pen, x, 64, 17, (inner) => {
      paintEye(inner, { at: [0, 0], size: 11, iris: SPARK, angry: true }, { line: '#04202c' });
    });
    rivet(pen, x, 12, 5, '#e0482a');
    rivet(pen, x, 117, 5, '#e0482a');
  }
  pen.fillStyle = fade('#000814', 0.28);
  pen.fillRect(0, 92, 256, 36);
  pen.fillStyle = fade('#ffffff', 0.12);
  pen.fillRect(0, 4, 256, 26);
});

/** Sharp enough for the largest ball that is drawn. */
const WRAPPER_DETAIL = 4;
/**
 * Filled by the first `stormBall` and only read after that. At 1024 by 512 pixels it takes about 2
 * MB.
 */
let wrapper: ImageData | undefined;

function wrapperPixels(): ImageData {
  const [w, h] = stormMine.box.map((side) => side * WRAPPER_DETAIL) as [number, number];
  const canvas = picture(w, h, (pen) => {
    pen.scale(WRAPPER_DETAIL, WRAPPER_DETAIL);
    stormMine.paint(pen);
  });
  return canvas.getContext('2d').getImageData(0, 0, w, h) as unknown as ImageData;
}

/** The same mine as one sees it, where it isn't a model: its wrapper on a ball, with one of the faces in front. */
export function stormBall(pen: Pen, r: number): void {
  const { data, width, height } = (wrapper ??= wrapperPixels());
  // Four pixels to a unit of the radius, drawn over a width of `2 * r`: two pixels to a unit.
  const side = Math.ceil(r * 4);
  const ball = picture(side, side, (inner) => {
    const image = inner.createImageData(side, side);
    for (let i = 0; i < side * side; i++) {
      // Measured at the pixel's middle and scaled so that the ball reaches from -1 to 1 both ways.
      const x = ((i % side) + 0.5) / (side / 2) - 1;
      const y = (Math.floor(i / side) + 0.5) / (side / 2) - 1;
      const far = Math.hypot(x, y);
      // Pixels off the ball stay clear. The check also keeps the root below from a negative number
      // and the row within the wrapper.
      if (far >= 1) continue;
      const down = Math.acos(-y) / Math.PI;
      // The middle of the ball gives 0.125, the first face. The rims lie a quarter turn to either
      // side, from -0.125 to 0.375, so the next line wraps negatives: -0.1 becomes 0.9.
      const turn = 0.125 + Math.atan2(x, Math.sqrt(1 - far * far)) / (2 * Math.PI);
      const from = (Math.floor(down * height) * width + Math.floor(((turn + 1) % 1) * width)) * 4;
      image.data.set(data.subarray(from, from + 3), i * 4);
      // The distance to the rim in pixels, capped at one, softens the edge: half a pixel inside
      // gives half the opacity.
      image.data[i * 4 + 3] = 255 * Math.min(1, (1 - far) * (side / 2));
    }
    // `putImageData` overwrites pixels and ignores the pen's transform, hence the separate
    // picture, which `drawImage` then blends in at the right place.
    inner.putImageData(image, 0, 0);
  });
  pen.drawImage(ball, -r, -r, 2 * r, 2 * r);
}

/**
 * The mine is left out and exported by itself, for its painting is a wrapper and not a side view.
 */
export const SPECIALS = { merlion, bombBear, vortexWhale } as const satisfies Record<string, Machine>;
