/*
 * Paints four large figures, each given to `machine` as the width and height of a box and a
 * function that draws into it. No depth is kept: what is painted later covers what was painted
 * earlier, so the order of statements runs from back to front and cannot be shuffled freely.
 * Coordinates are units of the box, with y growing downward; the fleet scales them to pixels. The
 * finished machines leave through BOSSES, where the fleet picks them by key.
 */
import { trace } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { teeth } from '../../creatures/animals/beast-parts';
import { oval, stroke, tube, volume } from '../../creatures/volume';
import { darker, glow } from '../../kit';
import { band, barrel } from '../../weapons/metal';
import { anchorSign, BRASS, EMBER, IRON, LAMP, porthole, rivet, RUST, seam, STEEL } from '../look';
import { nozzle } from './fittings';

import { legs, machine, type Machine } from './machine';
/** A hermit who moved from a snail's shell into a ship's engine. */
const engineCrab = machine(190, 150, (pen) => {
  // Each pair is the x of a pipe and how far it rises. For h = 40 the pipe starts at y = 36 - 40 =
  // -4 and its glow sits at -8, above the box; the edge of 16 units that `built` adds leaves room
  // for that. The hull comes next and hides the feet of both pipes.
  for (const [x, h] of [
    [118, 40],
    [144, 30],
  ] as const) {
    barrel(pen, x, 36 - h, 46, 15, 19, IRON);
    band(pen, x, 36 - h, 24, 9, BRASS);
    glow(pen, x, 32 - h, 13, EMBER, 0.7);
  }
  volume(pen, trace('72,96 70,58 92,36 130,32 164,46 178,76 168,104 130,116 92,114'), RUST, {
    gloss: 0.7,
    marks: (inner) => {
      for (let x = 76; x < 180; x += 24)
        stroke(
          inner,
          [
            [x, 20],
            [x + 10, 74],
            [x, 130],
          ],
          7,
          darker(IRON, 0.2),
        );
    },
  });
  // Steps by 24 like the dark stripes inside the hull, so that the rivets stay on them: the first
  // stripe bends to x = 86 at half height and the first seam runs at x = 84. Change both loops
  // together.
  for (let x = 78; x < 170; x += 24) seam(pen, [x + 6, 52], [x + 6, 102], 5, 2.2);
  nozzle(pen, 180, 76, 26);
  // The window's own drawing is placed around 0,0 and not around 122,72, unlike the marks of the
  // hull, which use the coordinates of the box.
  porthole(pen, 122, 72, 19, (inner) => {
    glow(inner, 0, 4, 18, EMBER, 1);
    glow(inner, 0, 8, 9, LAMP, 1);
  });
  // Painted between hull and head: the first root at 74,98 disappears under the soft body that
  // follows, while the others stay in view.
  legs(pen, trace('74,98 92,104 112,106'), 44, 12, '#8a2a4a');
  volume(pen, trace('28,84 40,64 66,58 88,70 90,96 70,108 42,106'), '#b83a5a', { gloss: 0.9 });
  // A stalk leans from 6 right and 20 below up to the given spot, and the eye is set 3 above that.
  // For 36,48 the stalk starts at 42,68 and the eye lies at 36,45, covering the stalk's tip.
  for (const [x, y] of trace('36,48 56,42')) {
    tube(
      pen,
      [
        [x + 6, y + 20],
        [x, y],
      ],
      7,
      '#b83a5a',
    );
    paintEye(pen, { at: [x, y - 3], size: 9, iris: LAMP, angry: true }, { line: '#2a0614' });
  }
  teeth(pen, [34, 92], [58, 96], 5, 5);
  tube(pen, trace('52,100 34,122 14,116'), 15, '#a83050');
  // The claw covers the wrist of the arm painted just before. Its points are moved 4 to the right,
  // which brings the leftmost from -2 to 2; the rivets after it are already given in the moved
  // position.
  volume(
    pen,
    trace('24,130 2,112 -2,82 12,58 20,88 32,92 36,62 54,82 50,112 38,128').map(([x, y]) => [x + 4, y]),
    '#d84a6a',
    { gloss: 1 },
  );
  for (const [x, y] of trace('12,104 24,112 40,104')) rivet(pen, x, y, 3.2);
});

/** Blows the harbour's horn at dawn, at noon, and whenever it likes. */
const hornWalrus = machine(178, 116, (pen) => {
  volume(pen, trace('134,74 158,58 174,60 164,74 174,92 156,94 134,88'), '#6a4a3a', { gloss: 0.6 });
  // The pipe of a nozzle reaches back 0.9 of its size, here from 152 to about 136, and the body
  // painted later hides that end.
  nozzle(pen, 152, 76, 18);
  barrel(pen, 112, 4, 34, 12, 16, IRON);
  band(pen, 112, 6, 22, 8, BRASS);
  volume(pen, trace('16,60 22,36 46,24 90,24 130,42 146,74 134,98 92,108 46,104 24,88'), '#8f6a52', {
    gloss: 0.7,
    marks: (inner) => {
      volume(inner, trace('58,10 128,14 150,60 120,66 70,56'), IRON, { lineWidth: 3, gloss: 0.9 });
      for (const [x, y] of trace('40,90 60,96 80,92 100,98'))
        stroke(
          inner,
          [
            [x, y],
            [x + 9, y + 3],
          ],
          2,
          '#5a3c2a',
        );
    },
  });
  seam(pen, [64, 50], [126, 60], 8, 2.6);
  // Two horns whose bells open to the left, from 6 high at x = 74 to 20 high at x = 40. The first
  // bell spans y 26 to 46 and the second 36 to 56, so the lower one overlaps the upper.
  for (const y of [38, 48]) {
    volume(
      pen,
      [
        [74, y - 3],
        [46, y - 10],
        [40, y - 12],
        [40, y + 8],
        [46, y + 6],
        [74, y + 3],
      ],
      BRASS,
      { hard: true, gloss: 1, lineWidth: 2 },
    );
  }
  volume(pen, trace('14,62 8,74 14,86 32,88 44,78 40,64 26,58'), '#c8a084', { gloss: 0.6 });
  for (const [x, y] of trace('18,74 24,78 30,74 34,80')) rivet(pen, x, y, 1.2, '#5a3c2a');
  for (const x of [18, 32])
    volume(
      pen,
      [
        [x - 4, 84],
        [x + 5, 84],
        [x + 1, 112],
        [x - 4, 114],
      ],
      '#fff4d8',
      { gloss: 1, lineWidth: 2 },
    );
  // Straps at the same x as the tusks, in a loop of their own so that they lie over both roots.
  // Move the two lists together.
  for (const x of [18, 32]) band(pen, x, 88, 11, 6, BRASS);
  volume(pen, oval(13, 63, 5, 3.6), '#2a1a14', { lineWidth: 1 });
  paintEye(pen, { at: [32, 50], size: 6.4, iris: '#3a2414', angry: true }, { line: '#2a160c' });
  volume(pen, trace('66,88 90,92 96,110 74,115 60,104'), '#7a5642', { gloss: 0.6 });
});

/** A whale in the armour of a battleship, with all of her guns. */
const warWhale = machine(240, 128, (pen) => {
  volume(pen, trace('196,72 214,46 236,36 228,62 222,74 236,98 214,96 196,84'), '#3a5260', { gloss: 0.8 });
  for (const [x, y] of trace('168,44 188,56')) nozzle(pen, x + 12, y, 15);
  tube(pen, trace('128,26 128,2'), 5, STEEL);
  for (const y of [6, 13])
    stroke(
      pen,
      [
        [116, y],
        [140, y],
      ],
      2.4,
      STEEL,
    );
  // The bridge hides the foot of the mast, and the hull painted after it hides the bottom of the
  // bridge.
  volume(pen, trace('100,34 104,18 146,18 154,38'), IRON, { hard: true, gloss: 0.8 });
  for (const x of [112, 124, 136]) porthole(pen, x, 27, 4.4);
  volume(pen, trace('6,72 12,46 40,30 96,28 152,36 198,62 206,76 186,92 128,108 60,108 20,94'), '#466272', {
    gloss: 0.85,
    marks: (inner) => {
      volume(inner, trace('-4,80 60,78 130,88 206,76 190,124 0,124'), '#c9b48a', { lineWidth: 1.4, gloss: 0.2 });
      for (let x = 60; x < 200; x += 26)
        stroke(
          inner,
          [
            [x, 20],
            [x + 8, 60],
            [x + 4, 112],
          ],
          2.2,
          '#1a2a34',
        );
      stroke(
        inner,
        [
          [0, 70],
          [60, 68],
          [130, 74],
          [210, 72],
        ],
        5,
        RUST,
      );
    },
  });
  // Starts 4 further right than the plate lines in the hull but keeps their step of 26, so each
  // seam runs close beside a line: the first line bends at x = 68, the first seam goes from 69 to
  // 70.
  for (let x = 64; x < 190; x += 26) seam(pen, [x + 5, 46], [x + 6, 66], 3, 2);
  for (const [x, y] of [
    [66, 30],
    [178, 48],
  ] as const) {
    // Both barrels come before the turret, which covers their right ends at x - 6. As y grows
    // downward, a lift of 7 sets the second barrel below the first. For the gun at 66 the muzzles
    // lie at x = 22.
    for (const lift of [0, 7])
      volume(
        pen,
        [
          [x - 6, y - 12 + lift],
          [x - 44, y - 18 + lift],
          [x - 44, y - 12 + lift],
          [x - 6, y - 6 + lift],
        ],
        STEEL,
        { hard: true, lineWidth: 2 },
      );
    volume(
      pen,
      [
        [x - 14, y + 4],
        [x - 10, y - 14],
        [x + 14, y - 14],
        [x + 20, y + 6],
      ],
      IRON,
      { hard: true, gloss: 0.9 },
    );
    seam(pen, [x - 7, y], [x + 13, y], 4, 1.7);
  }
  stroke(pen, trace('10,82 34,92 56,84'), 3.4, '#101c24');
  teeth(pen, [16, 84], [50, 87], 8, 5);
  glow(pen, 42, 62, 14, EMBER, 0.7);
  paintEye(pen, { at: [42, 62], size: 7, iris: EMBER, angry: true }, { line: '#0c161c' });
  volume(pen, trace('76,90 108,96 124,122 98,124 74,108'), '#3a5260', { gloss: 0.8 });
  anchorSign(pen, 88, 74, 30, BRASS);
});

/** The captain went down with his ship, and has been in a bad mood ever since. */
const captain = machine(112, 184, (pen) => {
  // The tentacles alternate by i: odd ones are darker and curl the other way. They thin from 13 to
  // 9.5, and their tips end at 178, 173 or 168 in turn, so the feet don't form a straight line.
  // The coat hides the tops at y = 112.
  for (const [i, x] of [84, 72, 60, 48, 36, 26].entries())
    tube(
      pen,
      [
        [x, 112],
        [x + (i % 2 ? 14 : -8), 138],
        [x + (i % 2 ? -2 : 16), 156],
        [x + (i % 2 ? 16 : 2), 178 - (i % 3) * 5],
      ],
      13 - i * 0.7,
      i % 2 ? '#3f7a6a' : '#5aa88a',
    );
  volume(pen, trace('20,78 30,66 84,66 98,84 96,126 76,136 38,136 20,122'), '#7a1a24', {
    gloss: 0.6,
    marks: (inner) => {
      volume(inner, trace('40,60 60,60 62,140 36,140'), '#f0e2c0', { lineWidth: 1.6, gloss: 0.2 });
      stroke(inner, trace('36,62 34,140'), 4, BRASS);
      stroke(inner, trace('64,62 66,140'), 4, BRASS);
    },
  });
  seam(pen, [32, 80], [30, 124], 4, 3);
  seam(pen, [70, 80], [72, 124], 4, 3);
  band(pen, 58, 124, 80, 9, IRON);
  tube(pen, trace('28,84 8,96 4,70'), 14, '#7a1a24');
  tube(pen, trace('2,66 0,54'), 9, IRON);
  // The hook is moved by 3,-4 so that its shank starts at 3,50, just above the end of the iron
  // cuff at 0,54.
  tube(
    pen,
    trace('0,54 -4,42 8,34 18,42 14,50').map(([x, y]) => [x + 3, y - 4]),
    5,
    STEEL,
  );
  volume(pen, trace('24,60 20,38 34,24 74,22 92,38 90,62 74,74 38,74'), '#5aa88a', { gloss: 0.8 });
  for (const [i, x] of [30, 40, 50, 60, 70].entries())
    tube(
      pen,
      [
        [x, 66],
        [x - 3, 78],
        [x + (i % 2 ? 5 : -5), 90 - (i % 2) * 5],
      ],
      7,
      i % 2 ? '#4a9078' : '#6ab89a',
    );
  stroke(pen, trace('28,62 44,66 60,62'), 2.6, '#123a2e');
  glow(pen, 36, 48, 12, EMBER, 0.7);
  paintEye(pen, { at: [36, 48], size: 7.6, iris: EMBER, angry: true }, { line: '#0c2a20' });
  volume(pen, oval(62, 48, 10, 9), '#1a1214', { lineWidth: 2, gloss: 0.4 });
  // The strap of the eye patch goes on before the hat, whose brim covers both of its ends.
  stroke(pen, trace('20,36 62,46 92,40'), 2.6, '#1a1214');
  // Moved down by 8, which puts the highest point, drawn at -8, on the top edge of the box.
  volume(
    pen,
    trace('6,32 30,14 34,-2 58,-8 84,0 86,16 110,30 86,32 58,24 30,30').map(([x, y]) => [x, y + 8]),
    '#1d2838',
    { gloss: 0.5 },
  );
  stroke(pen, trace('10,38 32,30 58,26 86,32 104,36'), 3.4, BRASS);
  anchorSign(pen, 58, 14, 24, BRASS);
});

/**
 * `satisfies` checks each entry as a Machine yet keeps the exact keys, so a misspelt boss in the
 * fleet's table fails to compile.
 */
export const BOSSES = { engineCrab, hornWalrus, warWhale, captain } as const satisfies Record<string, Machine>;
