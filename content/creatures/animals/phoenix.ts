/*
 * Builds a bird from painted parts and a map of motions, joined by part name. The art is drawn in
 * fixed units for a width of 190 and brought to size through `scale`, while the bends and drifts
 * have to be multiplied by it separately. One wing painter serves both wings, with the far one
 * darkened, and the body and wings share the same drift so that they stay together.
 */
import { darker, glow, lighter, type Colour, type Pen } from '../../kit';
import { both, breathe, drift, swing } from '../../rig/motion';
import type { Part } from '../../rig/rig';
import { at, scaledArt, type Creature } from '../creature';
import { trace, type Spot } from '../curve';
import { paintEye } from '../fish/fish-paint';
import { oval, stroke, tube, volume } from '../volume';

const ICE: Colour = '#6ad0ff';

/** A phoenix of ice, flying left with its long tail behind. */
export function phoenix(width: number): Creature {
  const scale = width / 190;
  const draw = scaledArt(scale);
  /** Three rows of feathers, spread backwards from the shoulder: the long ones below, the short ones on top. */
  const wing = (shade: number) => (pen: Pen) => {
    // `width` in these rows is half the breadth of a feather and hides the creature's own `width`
    // inside the loop.
    for (const [row, count, reach, width] of [
      [0, 9, 82, 7.5],
      [1, 8, 54, 6.5],
      [2, 6, 31, 6],
    ] as const) {
      // Counts down so that the feather at share 0, the longest and foremost, is painted last and
      // lies over its neighbours. `count` must be above 1, or the share would be 0 / 0.
      for (let i = count - 1; i >= 0; i--) {
        const share = i / (count - 1);
        // Goes from -112 degrees, up and slightly forward, to -14, almost straight back. The
        // middle one of nine has share 0.5, so it points at -63 degrees and is 82 * 0.83, about
        // 68, long.
        const turn = (-112 + share * 98) * (Math.PI / 180);
        const long = reach * (1 - share * 0.34);
        // Turns a distance out from the shoulder and one sideways into wing coordinates, so the
        // outline below is written as if the feather lay flat.
        const along = (far: number, aside: number): Spot => [
          Math.cos(turn) * far - Math.sin(turn) * aside,
          Math.sin(turn) * far + Math.cos(turn) * aside,
        ];
        const colour = lighter(ICE, [0, 0.34, 0.62][row]! + (i % 2) * 0.08);
        volume(
          pen,
          [
            along(0, -2),
            along(long * 0.6, -width),
            along(long * 0.94, -width * 0.5),
            along(long, 0),
            along(long * 0.6, width),
            along(0, 3),
          ],
          darker(colour, shade),
          { gloss: 0.7, lineWidth: 1.8, line: '#1a5a9e' },
        );
        stroke(pen, [along(long * 0.2, 0), along(long * 0.86, 0)], 1, '#ffffff90');
      }
    }
  };
  // `i` runs from 1 to 3, so `i - 2` fans the plumes to -11, 0 and 11 degrees. The bend ends at
  // 84, the tip of the art.
  const plume = (i: number): Part => ({
    name: `Plume${i}`,
    at: at(scale, 26, (i - 2) * 5),
    turn: (i - 2) * 11,
    art: draw(-6, -16, 92, 32, (pen) => {
      tube(pen, trace('0,0 24,3 50,-3 70,0'), 5, ICE);
      glow(pen, 74, 0, 12, '#d0f8ff', 0.7);
      volume(pen, trace('62,0 72,-9 84,0 72,9'), '#b0f0ff', { gloss: 1, line: '#124a8a' });
      volume(pen, oval(73, 0, 3.6, 3.6), '#ffd24a', { lineWidth: 1.4 });
    }),
    bend: { from: 0, to: 84 * scale, joints: 5 },
  });
  const plumes = [1, 2, 3].map(plume);
  // The keys of `swim` must match the part names. The plumes get delays of 0.2, 0.32 and 0.44, so
  // they swing one after another.
  return {
    parts: [
      { name: 'Glow', add: true, art: draw(-90, -90, 180, 180, (pen) => glow(pen, 0, 0, 88, ICE, 0.5)) },
      ...plumes,
      { name: 'FarWing', at: at(scale, -14, -8), turn: -24, art: draw(-44, -92, 130, 110, wing(0.24)) },
      {
        name: 'Body',
        art: draw(-78, -44, 116, 70, (pen) => {
          for (const [x, y] of [
            [-50, -24],
            [-44, -28],
            [-38, -30],
          ] as const) {
            stroke(
              pen,
              [
                [x, y],
                [x + 6, y - 11],
              ],
              2.4,
              '#124a8a',
            );
            volume(pen, oval(x + 7, y - 12, 3, 3), '#ffd24a', { lineWidth: 1.4 });
          }
          volume(
            pen,
            trace(
              '-72,-12 -60,-16 -56,-25 -44,-27 -36,-18 -30,-6 -10,-14 18,-10 34,0 16,11 -14,14 -36,8 -48,-6 -58,-8',
            ),
            '#a8e8ff',
            { line: '#124a8a', gloss: 1 },
          );
          volume(pen, trace('-73,-13 -58,-18 -56,-10'), '#ffc83a');
          paintEye(pen, { at: [-48, -18], size: 4, iris: '#e83a5a', angry: true }, { line: '#0c3060' });
          for (let i = 0; i < 4; i++)
            stroke(
              pen,
              [
                [-24 + i * 10, -4],
                [-20 + i * 10, 2],
                [-16 + i * 10, -4],
              ],
              1.8,
              darker(ICE, 0.4),
            );
        }),
      },
      { name: 'NearWing', at: at(scale, -6, -2), art: draw(-44, -92, 130, 110, wing(0)) },
    ],
    swim: {
      Body: drift(0, 4 * scale, { late: 0.25 }),
      FarWing: both(swing(17, { lean: 6 }), drift(0, 4 * scale, { late: 0.25 })),
      NearWing: both(swing(19, { late: 0.03, lean: 6 }), drift(0, 4 * scale, { late: 0.25 })),
      Glow: breathe(0.08),
      ...Object.fromEntries(plumes.map(({ name }, i) => [name, swing(7, { late: 0.2 + i * 0.12 })])),
    },
  };
}
