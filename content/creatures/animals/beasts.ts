/*
 * Holds the painted looks of walking animals, keyed by name, for `beast` to build from. Each look
 * gives its limbs as painters that work around their own joint, with the box each one needs.
 * Within a painter the order of calls is the depth: what is called later covers what came before,
 * so roots of horns, ears and hair go first and eyes near the end. The helpers here paint the hair
 * of the furred look, and the horns, teeth and claws come from the shared parts.
 */
import { darker, glow, lighter, type Colour, type Pen } from '../../kit';
import type { BeastLook } from './beast';
import { trace, type Spot } from '../curve';
import { paintEye } from '../fish/fish-paint';
import { oval, stroke, volume } from '../volume';
import { claws, spikes, teeth } from './beast-parts';
import { SEASON_BEASTS } from './season-beasts';

/**
 * The skin, far legs, ridges and scales are mixed from this one colour, so a change here recolours
 * them together.
 */
const ABYSS: Colour = '#2f5068';

/**
 * Used inside `locks` and `fur` as well, which therefore suit only an animal of this colour.
 */
const FUR: Colour = '#95592f';

/** A fringe of hanging hair between two places. */
function locks(pen: Pen, [x0, y0]: Spot, [x1, y1]: Spot, count: number, reach: number): void {
  for (let i = 0; i < count; i++) {
    // Both ends get a lock, so the count must be at least 2; a count of 1 would divide zero by
    // zero. With 15 locks from -44 to 40 they stand 6 apart.
    const share = i / (count - 1);
    const [x, y] = [x0 + (x1 - x0) * share, y0 + (y1 - y0) * share];
    // The remainder runs 0, 1, 2, 3 and round again, so a reach of 22 gives tips at about 17.6,
    // 19.6, 21.6 and 23.5.
    const tip = reach * (0.8 + ((i * 5) % 4) * 0.09);
    // Shades repeat after three locks and lengths after four, so the same pair returns only after
    // twelve.
    const shade = i % 3 ? darker(FUR, 0.1 * (i % 3)) : lighter(FUR, 0.08);
    volume(
      pen,
      trace(
        `${x - 5},${y - 6} ${x - 4},${y + tip * 0.5} ${x + 2},${y + tip} ${x + 5},${y + tip * 0.4} ${x + 5},${y - 6}`,
      ),
      shade,
      {
        lineWidth: 1.6,
        gloss: 0.12,
      },
    );
  }
}

/** A row of short hairs on the coat. */
function fur(pen: Pen, y: number, shift: number): void {
  // The row has a fixed width: without a shift it holds nine tufts, from -44 to 36.
  for (let x = -44 + shift; x < 46; x += 10) {
    stroke(pen, trace(`${x},${y} ${x + 1},${y + 5} ${x + 4},${y + 9}`), 2, darker(FUR, 0.38));
    stroke(pen, trace(`${x + 3},${y - 1} ${x + 4},${y + 3} ${x + 6},${y + 6}`), 1.4, lighter(FUR, 0.2));
  }
}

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
        // The horns come before the body, whose outline then hides their roots. The tallest has
        // its tip at -58, but its glow reaches up to about -81, which is why the box is so much
        // higher than the animal.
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
            // Five creases across the belly, 13 apart, from -28 to 24.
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
              // Painted over the scale it belongs to, so that the scale itself seems to shine.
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
        // Each pair is the root and the tip of a horn. Both lean back by 10, and the skull painted
        // next covers where they start.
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
            // Each ridge moves 5 to the right and 2 up, following the slope of the snout.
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
        // Seven teeth share 30 units, so they stand about 4.3 apart and, being 4 wide, almost
        // touch.
        teeth(pen, [-42, 2], [-12, 4], 7, 4);
        // The eye is built up in layers: glow, yellow iris, slit, then the brow that cuts off its
        // top.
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
        // A direction of -1 turns the teeth upwards, against those of the upper jaw. They belong
        // to this part and so move with it when it opens.
        teeth(pen, [-36, -2], [-10, -2], 6, 3.6, -1);
      },
    },
    tail: {
      at: [48, 0],
      length: 44,
      box: [-14, -34, 74, 50],
      paint: (pen) => {
        // Sizes fall from 11 to 7 towards the tip, to match the narrowing tail.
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
        // The outline starts 6 units before the joint, so that the root stays tucked behind the
        // body while the tail bends.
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
        // Each point starts one short stroke of fur; the strokes share one shape and differ only
        // in place.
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
        // The ears go under the skull, which cuts off their lower halves.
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
    skin: FUR,
    farShade: darker(FUR, 0.42),
    body: {
      at: [8, -6],
      box: [-58, -54, 116, 104],
      paint: (pen) => {
        // These longer locks lie behind the coat and show only below the belly; a shorter row
        // follows on top of the coat.
        locks(pen, [-44, 16], [40, 20], 15, 22);
        volume(pen, trace('-48,4 -44,-24 -26,-42 -4,-39 16,-36 36,-24 47,-2 45,18 30,24 -20,26 -38,20'), FUR, {
          gloss: 0.3,
          marks: (inner) => {
            // Each pair is the height of a row and its shift. Every other row moves by 5, half the
            // distance between tufts, so that the hairs do not line up in columns.
            for (const [row, shift] of trace('-26,0 -14,5 -2,0 10,5')) fur(inner, row, shift);
          },
        });
        locks(pen, [-36, 12], [36, 14], 12, 15);
        // The snow lies over the finished coat, so it has to stay after the locks.
        volume(
          pen,
          trace('-30,-37 -18,-45 -4,-42 12,-41 28,-31 34,-23 25,-25 18,-20 8,-30 -2,-25 -10,-33 -20,-29'),
          '#f4fbff',
          {
            line: '#6a8cae',
            lineWidth: 2,
          },
        );
      },
    },
    head: {
      at: [-34, -18],
      box: [-62, -56, 92, 112],
      paint: (pen) => {
        // Tusks sweep down, forwards and up again, the far one a little ahead.
        const tusk = (x: number, y: number, colour: Colour) =>
          volume(
            pen,
            trace('-8,6 -12,22 -24,34 -38,33 -48,22 -50,4 -43,18 -34,25 -25,24 -18,16 -16,4').map(
              ([dx, dy]) => [dx + x, dy + y] as const,
            ),
            colour,
            { line: '#5a4020', lineWidth: 2.4 },
          );
        // The far tusk is the same outline moved by -7 and -2, in a duller colour. It comes first
        // so that the trunk passes in front of it.
        tusk(-7, -2, '#d8c8a0');
        volume(pen, trace('-30,-12 -14,-8 -13,8 -16,22 -14,34 -18,44 -30,47 -36,41 -28,38 -25,30 -28,16 -32,2'), FUR, {
          gloss: 0.4,
          marks: (inner) => {
            // Six wrinkles, at heights from 4 to 34.
            for (let y = 4; y < 40; y += 6)
              stroke(inner, trace(`-33,${y} -22,${y + 3} -12,${y}`), 1.6, darker(FUR, 0.45));
          },
        });
        // Hair under the chin, placed before the skull so that its roots are covered.
        locks(pen, [-8, 8], [14, 10], 5, 14);
        volume(pen, trace('17,10 19,-14 10,-32 -5,-40 -18,-33 -25,-18 -31,-6 -26,7 -12,13 4,16'), lighter(FUR, 0.06), {
          gloss: 0.45,
          marks: (inner) => {
            fur(inner, -22, 4);
            fur(inner, 0, 8);
          },
        });
        // Pairs of place and lean: the lean grows from -3 to 3, which fans the tips of the tuft
        // apart.
        for (const [x, lean] of trace('-17,-3 -11,-1 -5,1 1,3'))
          volume(
            pen,
            [
              [x - 4, -32],
              [x + lean * 0.4 + 5, -43],
              [x + 5, -31],
            ],
            darker(FUR, 0.22),
            { lineWidth: 1.8, gloss: 0.2 },
          );
        // The near tusk has to follow both the trunk and the skull, or it would vanish behind
        // them.
        tusk(0, 0, '#fff4d8');
        // The ear lies on top of the skull and hides the hairs behind it.
        volume(pen, trace('2,-15 14,-17 21,-6 17,8 9,13 4,2'), darker(FUR, 0.2), { gloss: 0.35 });
        paintEye(pen, { at: [-14, -13], size: 4, iris: '#ffb02a', angry: true }, { line: '#3a1c0a' });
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
