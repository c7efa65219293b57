/*
 * Paints five sea creatures with ship's parts, each as a box size paired with a function that
 * draws into it. The drawing waits until somebody calls `paint` with a pen, and the file keeps no
 * state between calls. Within a painting the order of the calls is the depth: limbs, tails and
 * pipes that belong behind come first, then the body over their roots, then the mouth, eyes and
 * lights. To move a call up or down is therefore to move the part backwards or forwards. The
 * record at the end gathers the five under their names.
 */
import { trace, type Spot } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { spikes, teeth } from '../../creatures/animals/beast-parts';
import { glint, oval, stroke, tube, volume } from '../../creatures/volume';
import { darker, glow, lighter } from '../../kit';
import { band, dome } from '../../weapons/metal';
import { anchorSign, BRASS, chain, cog, COPPER, EMBER, IRON, LAMP, porthole, rivet, seam, SPARK, STEEL } from '../look';
import { nozzle } from './fittings';

import { legs, machine, type Machine } from './machine';
/** An octopus that has kept the helmet of the diver who lent it to him. */
const bellOctopus = machine(100, 110, (pen) => {
  // Odd and even arms swing to opposite sides, so that neighbours cross: the first runs from x 70
  // to 90, the second from 58 only to 60. They also thin out, from 8 down to 6. Being first, they
  // leave their roots to be covered by the helmet and its collar.
  for (const [i, x] of [70, 58, 46, 34, 22].entries())
    tube(
      pen,
      [
        [x, 68],
        [x + (i % 2 ? 9 : -5), 82],
        [x + 12, 92],
        [x + (i % 2 ? 2 : 20), 104 - i],
      ],
      8 - i * 0.5,
      i % 2 ? '#c8506a' : '#e8708a',
    );
  volume(pen, trace('70,18 84,10 92,16 90,28 78,30'), IRON, { gloss: 0.8 });
  nozzle(pen, 90, 48, 15);
  volume(pen, oval(47, 38, 36, 34), COPPER, {
    gloss: 1,
    // Marks are given in the same coordinates as the body they lie on. The two lines bend
    // outwards, 24 to 17 and 72 to 79, which makes the helmet look round.
    marks: (inner) => {
      for (const x of [24, 72])
        stroke(
          inner,
          [
            [x, 4],
            [x + (x < 40 ? -7 : 7), 38],
            [x, 74],
          ],
          2,
          darker(COPPER, 0.55),
        );
    },
  });
  seam(pen, [18, 62], [78, 62], 7, 2.4);
  band(pen, 48, 68, 66, 10, BRASS);
  tube(pen, trace('50,5 52,-2 64,-3 76,4'), 5, STEEL);
  // What is drawn behind the glass counts from the porthole's own middle, not from the corner of
  // the box: the eyes sit at -7 and 6 around zero.
  porthole(pen, 33, 37, 21, (inner) => {
    volume(inner, oval(-1, 4, 17, 14), '#f08aa0', { lineWidth: 1.6 });
    for (const x of [-7, 6]) paintEye(inner, { at: [x, 0], size: 5, iris: LAMP }, { line: '#4a0c20' });
    stroke(inner, trace('-5,10 0,12 5,10'), 1.6, '#4a0c20');
  });
  porthole(pen, 67, 40, 10);
  glint(pen, 30, 12, 6);
});

/** Its shell is a gearbox that nobody has oiled for years. */
const gearCrab = machine(120, 96, (pen) => {
  cog(pen, 66, 34, 33, 14, COPPER);
  cog(pen, 94, 22, 15, 9, BRASS);
  // The feet spread because each leg leans further than the one before: the first goes from 58,58
  // to 67,94, the third from 86,56 to 105,92.
  legs(pen, trace('58,58 72,58 86,56'), 36, 7.5, '#c8402a');
  volume(pen, trace('20,54 30,40 52,34 80,36 98,50 94,64 74,72 42,72 26,66'), '#d8482a', {
    gloss: 0.9,
    marks: (inner) => {
      for (const x of [42, 60, 78])
        stroke(
          inner,
          [
            [x, 34],
            [x + 4, 54],
            [x, 74],
          ],
          1.8,
          '#7a1a10',
        );
    },
  });
  seam(pen, [34, 62], [88, 60], 7, 2);
  nozzle(pen, 100, 53, 12);
  // Each place is the top of a stalk, which starts 4 to the right and 14 below it, on the shell.
  // The eye goes on after its stalk and hides the tip.
  for (const [x, y] of trace('32,30 46,26')) {
    tube(
      pen,
      [
        [x + 4, y + 14],
        [x, y],
      ],
      4.5,
      '#d8482a',
    );
    paintEye(pen, { at: [x, y - 2], size: 6.4, iris: SPARK }, { line: '#3a0a06' });
  }
  tube(pen, trace('36,62 22,76 10,66'), 9, '#d8482a');
  // The claw's outline is moved right by 5 as a whole, which brings its leftmost point from -4 to
  // 1, inside the box. Its rivets have a shift of their own, 3.
  volume(
    pen,
    trace('14,72 0,62 -4,44 6,30 10,48 18,52 22,34 30,46 28,62 20,72').map(([x, y]) => [x + 5, y]),
    '#ee6a3a',
    { gloss: 1 },
  );
  for (const [x, y] of trace('8,58 14,64 24,62')) rivet(pen, x + 3, y, 1.9);
});

/** Eats coal, and is never full. */
const boilerFish = machine(122, 88, (pen) => {
  // The chimney's foot at y 20 lies lower than the boiler's back, so the boiler, painted later,
  // closes the joint.
  tube(pen, trace('62,20 62,4'), 12, IRON);
  band(pen, 62, 4, 20, 6, BRASS);
  volume(pen, trace('92,30 112,12 118,20 110,40 118,62 110,70 92,52'), COPPER, { gloss: 0.9 });
  nozzle(pen, 104, 41, 15);
  volume(pen, trace('8,40 14,20 36,10 70,12 94,24 100,42 92,60 66,72 34,72 14,60'), IRON, {
    gloss: 0.95,
    marks: (inner) => {
      for (const x of [44, 66, 86])
        stroke(
          inner,
          [
            [x, 6],
            [x + 7, 42],
            [x, 78],
          ],
          6,
          darker(BRASS, 0.1),
        );
    },
  });
  // These follow the first two hoops, which bend from 44 to 51 and from 66 to 73: the seams stand
  // at 47 and 69. They have to come after the body, or it would cover them.
  for (const x of [45, 67]) seam(pen, [x + 2, 18], [x + 2, 66], 6, 1.6, lighter(BRASS, 0.3));
  // The mouth is built in layers: a dark hollow, a wide glow, a smaller and brighter one within
  // it, and the teeth last, so that they stand out against the fire.
  volume(pen, trace('4,50 10,40 34,42 38,54 28,64 12,62'), '#2a1008', { line: BRASS, lineWidth: 4, gloss: 0.2 });
  glow(pen, 20, 53, 18, EMBER, 1);
  glow(pen, 20, 53, 10, LAMP, 0.9);
  teeth(pen, [8, 43], [34, 44], 5, 5);
  teeth(pen, [10, 62], [32, 62], 4, 5, -1);
  paintEye(pen, { at: [28, 26], size: 8.6, iris: EMBER, angry: true }, { line: '#0c141a' });
  porthole(pen, 58, 30, 9, (inner) => {
    stroke(inner, trace('-4,4 3,-3'), 1.8, '#ff4a2a');
  });
  volume(pen, trace('52,56 72,58 84,76 66,80 54,70'), COPPER, { gloss: 0.9 });
});

/** An old dragon that has carried the expedition's anchor since it was lost. */
const anchorDragon = machine(178, 122, (pen) => {
  // One outline serves all four legs. A `far` of 1 moves it 12 right and 4 up and darkens it, and
  // the far pair comes first so that the near one overlaps it. The near leg at 116,92 already
  // reaches y 122, the full height of the box.
  for (const [x, y, far] of [
    [58, 88, 1],
    [124, 88, 1],
    [50, 90, 0],
    [116, 92, 0],
  ] as const)
    volume(
      pen,
      trace('-8,-10 10,-12 20,2 8,20 -14,30 -22,24 -10,10').map(([dx, dy]) => [x + dx + far * 12, y + dy - far * 4]),
      far ? '#2a5a50' : '#4f9a7a',
      { gloss: 0.7 },
    );
  volume(pen, trace('146,70 164,64 176,70 164,82 146,82'), '#4f9a7a');
  nozzle(pen, 160, 72, 17);
  anchorSign(pen, 96, 28, 64, STEEL);
  chain(pen, trace('70,46 78,38 88,34 98,36'), 5);
  volume(pen, trace('40,80 44,56 66,38 98,34 130,44 150,66 150,82 120,92 70,92'), '#5a4632', {
    gloss: 0.8,
    marks: (inner) => {
      // Each plate is a hexagon with corners 60 degrees apart, flattened by the unequal radii:
      // from its middle the first corner lies 13 to the right, the second 6.5 right and 8.7 down.
      for (const [x, y] of trace('58,66 82,56 108,56 132,68 70,84 96,78 120,82'))
        volume(
          inner,
          Array.from({ length: 6 }, (_, i): Spot => [
            x + Math.cos((i * Math.PI) / 3) * 13,
            y + Math.sin((i * Math.PI) / 3) * 10,
          ]),
          IRON,
          { hard: true, lineWidth: 1.8, gloss: 0.9 },
        );
    },
  });
  seam(pen, [48, 84], [146, 84], 12, 2.4);
  // The neck comes after the shell and before the head, whose outline then covers the neck's upper
  // end at 34,56.
  tube(pen, trace('54,78 40,70 34,56'), 20, '#4f9a7a');
  spikes(
    pen,
    [
      [36, 40, 16, 12],
      [46, 48, 14, 12],
    ],
    BRASS,
  );
  volume(pen, trace('50,52 46,38 30,28 16,32 4,42 0,52 10,58 26,60 40,64'), '#5cb08a', { gloss: 0.9 });
  teeth(pen, [4, 56], [26, 59], 5, 4.4);
  for (const y of [24, 30])
    tube(
      pen,
      [
        [34, y + 8],
        [48, y - 4],
        [62, y - 6],
      ],
      6,
      '#f4e2b0',
      '#5a4014',
    );
  volume(pen, oval(8, 44, 3, 2.4), '#1a3a30', { lineWidth: 1 });
  glow(pen, 26, 42, 12, LAMP, 0.7);
  paintEye(pen, { at: [26, 42], size: 6, iris: LAMP, angry: true }, { line: '#0a241c' });
});

/** Drawn to every shine. It has grown around the finest submarine of the fleet. */
const goldSubmarine = machine(168, 140, (pen) => {
  volume(pen, trace('126,66 148,34 164,30 154,64 164,104 148,100 126,82'), '#f0a024', { gloss: 1 });
  nozzle(pen, 148, 70, 18, BRASS);
  volume(pen, trace('66,30 72,8 104,6 110,30'), '#f5b83a', { gloss: 1 });
  band(pen, 88, 10, 46, 8, COPPER);
  tube(pen, trace('94,8 94,-6 82,-7'), 6, IRON);
  porthole(pen, 82, 22, 7);
  porthole(pen, 98, 22, 7);
  volume(pen, trace('6,72 14,46 40,28 84,24 122,38 142,66 134,94 104,116 60,120 24,108 10,92'), '#ffc53a', {
    gloss: 1,
    marks: (inner) => {
      // The pale belly is drawn down to y 130, past the hull's lowest point at 120, so that no
      // strip of gold is left under it. The hull's lines follow, since they cross the belly too.
      volume(inner, trace('0,96 40,92 100,98 140,84 140,130 0,130'), '#fff0b0', { lineWidth: 1, gloss: 0.2 });
      for (const x of [74, 104, 124])
        stroke(
          inner,
          [
            [x, 18],
            [x + 9, 70],
            [x, 124],
          ],
          2.4,
          '#a8600a',
        );
    },
  });
  // The radius serves twice, for the porthole and for the light in it, so a window that changes
  // size stays filled.
  for (const [x, y, r] of [
    [62, 62, 13],
    [90, 62, 13],
    [116, 64, 11],
  ] as const)
    porthole(pen, x, y, r, (inner) => glow(inner, 0, 0, r, LAMP, 1), COPPER);
  volume(pen, trace('2,84 12,76 40,84 50,96 38,110 18,106'), '#5a1408', { line: '#7a4008', lineWidth: 3 });
  teeth(pen, [6, 80], [46, 90], 7, 7);
  teeth(pen, [14, 107], [42, 107], 5, 6.4, -1);
  paintEye(pen, { at: [32, 56], size: 12, iris: '#ff5a2a', angry: true }, { line: '#4a2600' });
  // The rod ends above the lamp at 6,26. The glow must precede the dome, or it would wash over the
  // glass and its mount.
  tube(pen, trace('44,32 34,4 12,6 6,20'), 5, '#d88a1a');
  glow(pen, 6, 26, 24, SPARK, 1);
  dome(pen, 6, 26, 7, SPARK, BRASS);
  volume(pen, trace('76,96 100,100 112,126 90,132 74,116'), '#f0a024', { gloss: 1 });
  glint(pen, 54, 38, 8);
});

/**
 * `satisfies` checks that each entry is a `Machine` yet keeps the exact names as keys, so a
 * misspelt one fails to compile.
 */
export const MACHINES = { bellOctopus, gearCrab, boilerFish, anchorDragon, goldSubmarine } as const satisfies Record<
  string,
  Machine
>;
