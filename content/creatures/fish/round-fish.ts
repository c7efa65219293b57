/*
 * Describes five round or high-backed fish as plain data for a painter that lives elsewhere.
 * Shapes share one coordinate space: the nose lies near x 0, the body ends at x 100, the tail
 * carries on from about 106, and y is negative towards the back. Outlines and profiles are parsed
 * once, when the module loads, while marks and the lantern hook are functions that wait for a pen.
 * Fins, eyes and marks are placed by hand against their own body, so a changed profile means
 * checking them again.
 */
import { lamp } from './fish-paint';
import { all, bands, patch, spots } from '../marks';
import type { Fin, FishLook } from './fish-look';
import { profile, trace } from '../curve';

/** High and round fish by their names in the symbol tables. */
export const ROUND_FISH: Record<string, FishLook> = {
  灯笼鱼: {
    body: profile('0,-4,14 5,-14,24 20,-28,32 44,-32,33 68,-22,23 88,-10,10 100,-8,8'),
    colours: {
      back: '#2b1748',
      flank: '#6a3fa6',
      belly: '#b89be6',
      fin: '#7d4fd0',
      finEdge: '#7ff6ff',
      line: '#12082a',
    },
    tail: trace('106,-12 118,-24 126,-13 122,0 126,13 118,24 106,12'),
    fins: [
      {
        outline: trace('56,-27 66,-44 80,-38 90,-25 90,-9'),
      },
      {
        outline: trace('60,26 72,42 86,30 90,9'),
      },
    ],
    side: {
      at: [46, 9],
      outline: trace('0,-6 13,-7 23,1 20,12 8,14 0,6'),
    },
    eye: { at: [24, -11], size: 7, iris: '#4dffd0', angry: true },
    mouth: {
      line: trace('-1,4 8,14 20,17 31,9'),
      teeth: 9,
    },
    marks: spots('#6ff3ff90', 12, 1.8, { from: 44, low: 0.1, high: 0.9 }),
    room: { left: 14, top: 22 },
    // The stalk springs from the back at 28,-30 and arches forward over the head to -5,-42.
    // Halfway along it stands at y -54, which is 22 above the highest back point of -32, the same
    // figure that room gives for the top.
    extra: (pen) => {
      pen.beginPath();
      pen.moveTo(28, -30);
      pen.bezierCurveTo(20, -58, 2, -62, -5, -42);
      // The wide dark stroke has to come before the narrow violet one, or it would cover it.
      // Widths of 4 and 2 leave a dark rim of 1 on either side.
      pen.lineWidth = 4;
      pen.strokeStyle = '#12082a';
      pen.stroke();
      // The path is still current after a stroke, so the same curve is drawn again without being
      // rebuilt.
      pen.lineWidth = 2;
      pen.strokeStyle = '#8f64d8';
      pen.stroke();
      // Comes last so that the light sits over the open end of the stalk, its centre 3 below that
      // end.
      lamp(pen, -5, -39, 5.5, '#ffe14a');
    },
  },
  小河豚: {
    body: profile('0,1,6 4,-8,14 17,-26,32 42,-34,42 68,-25,32 88,-10,11 100,-7,7'),
    colours: { back: '#8c7a16', flank: '#f0cf3c', belly: '#ffffff', fin: '#ffc12e', line: '#43350a' },
    tail: trace('106,-10 117,-16 122,-7 122,7 117,16 106,10'),
    fins: [
      {
        outline: trace('64,-24 72,-42 84,-34 84,-12'),
      },
      {
        outline: trace('66,28 76,42 86,32 86,12'),
      },
    ],
    side: {
      at: [43, 4],
      outline: trace('0,-6 12,-9 21,-1 18,9 7,11 0,5'),
    },
    eye: { at: [19, -9], size: 8, iris: '#3fb6e8' },
    mouth: {
      line: trace('0,5 4,8 9,7'),
    },
    marks: all(spots('#5c4a10c0', 13, 3.4, { high: 0.42 }), patch('#ffb0a0a0', trace('20,8 26,5 31,9 26,14'))),
  },
  刺豚: {
    body: profile('0,1,6 4,-9,15 17,-28,33 42,-37,42 68,-28,33 88,-11,12 100,-7,7'),
    colours: { back: '#236a86', flank: '#58c6d8', belly: '#fdfff4', fin: '#ffb13d', line: '#0a2a3d' },
    tail: trace('106,-10 118,-17 123,-7 123,7 118,17 106,10'),
    fins: Array.from({ length: 17 }, (_, i): Fin => {
      // Seventeen spines stand 20 degrees apart, from -160 for the first through 0 for the ninth
      // to 160 for the last. The one direction left out is 180 degrees, straight ahead, where the
      // mouth is.
      const angle = (-160 + i * 20) * (Math.PI / 180);
      const [cos, sin] = [Math.cos(angle), Math.sin(angle)];
      // Gives a point on an ellipse around 44,2 with radii 44 and 39, where r scales the distance
      // and turn shifts the point sideways. The ellipse spans y -37 to 41, close to the body's own
      // -37 and 42 at its highest.
      const out = (r: number, turn: number) =>
        [44 + r * 44 * (cos - sin * turn), 2 + r * 39 * (sin + cos * turn)] as const;
      // Feet at 0.9 start inside the flank and the tip at 1.32 stands clear of it. For angle 0
      // this gives about 83.6,-1.5, then 102.1,2 and 83.6,5.5.
      return { outline: [out(0.9, -0.1), out(1.32, 0), out(0.9, 0.1)], colour: '#e6d9a0', rays: false };
    }),
    side: {
      at: [44, 4],
      outline: trace('0,-6 12,-9 21,-1 18,9 7,11 0,5'),
    },
    eye: { at: [19, -10], size: 7.6, iris: '#ffa51f', angry: true },
    mouth: {
      line: trace('0,5 4,8 9,7'),
    },
    marks: spots('#12475fc0', 16, 3, { high: 0.5 }),
  },
  金鱼: {
    body: profile('0,1,4 5,-9,9 17,-23,22 38,-29,29 62,-22,22 86,-9,9 100,-6,6'),
    colours: {
      back: '#d8210c',
      flank: '#ff6a1f',
      belly: '#ffe39a',
      fin: '#ff7b2e',
      finEdge: '#ffe6c4',
      line: '#5b0c02',
    },
    tail: trace('110,-16 132,-30 152,-24 148,-8 134,0 150,12 150,30 128,30 108,12'),
    fins: [
      {
        outline: trace('28,-25 36,-46 56,-46 74,-34 78,-12'),
      },
      {
        outline: trace('60,20 74,40 90,38 84,10'),
      },
    ],
    side: {
      at: [34, 8],
      outline: trace('0,-4 12,-2 22,10 14,17 4,11 0,4'),
    },
    eye: { at: [15, -7], size: 6.2, iris: '#2a1206' },
    mouth: {
      line: trace('0,3 4,5.4 7,4.4'),
    },
    gill: 27,
    scales: 7,
    marks: patch('#fff6e6', trace('40,8 60,4 80,12 62,34 40,36')),
  },
  神仙鱼: {
    body: profile('0,2,5 7,-7,10 20,-25,24 40,-39,36 60,-35,33 84,-13,13 100,-7,7'),
    colours: {
      back: '#3178b8',
      flank: '#a9def5',
      belly: '#fdf7d8',
      fin: '#8fd6f2',
      finEdge: '#ffffff',
      line: '#0b2b4c',
    },
    tail: trace('108,-11 122,-20 119,0 122,20 108,11'),
    fins: [
      {
        outline: trace('34,-34 48,-58 84,-88 74,-56 86,-32 84,-12'),
      },
      {
        outline: trace('34,32 48,56 84,86 74,54 86,30 84,12'),
      },
      {
        outline: trace('26,26 30,50 40,66 38,46 36,32'),
      },
    ],
    side: {
      at: [34, 4],
      outline: trace('0,-4 12,-4 20,3 14,9 4,8 0,4'),
    },
    eye: { at: [16, -5], size: 5.4, iris: '#ff8a1a' },
    mouth: {
      line: trace('0,3.4 4,5.2 8,4.4'),
    },
    marks: bands('#13263f', trace('17,4.4 42,8 72,8 95,4')),
  },
};
