/*
 * Builds a manta from four painted parts and gives each its own motion. One wing outline and one
 * list of light spots serve both sides by mirroring y, and the swing of the two wings has opposite
 * signs so that they beat as mirror images. Body and tail follow with growing delays, the tail's
 * later joint last of all, which sends the movement backwards through the animal.
 */
import { glow, type Colour } from '../../kit';
import { breathe, both, swing, drift } from '../../rig/motion';
import { at, scaledArt, type Creature } from '../creature';
import { type Spot, trace } from '../curve';
import { paintEye } from './fish-paint';
import { stroke, tube, volume } from '../volume';

/** A manta seen from above, swimming left; the wings beat by growing narrow and wide. */
export function manta(length: number): Creature {
  const scale = length / 150;
  const draw = scaledArt(scale);
  const skin: Colour = '#3b3f9c';
  const wing: Spot[] = trace('-42,4 -32,-14 -10,-26 12,-46 26,-66 33,-68 33,-50 36,-28 50,-6 48,4');
  // Only y changes sign, so the point order stays the same while the outline runs round the other
  // way.
  const near = wing.map(([x, y]): Spot => [x, -y]);
  // `side` must agree with the outline: 1 for positive y, -1 for negative. The canvas spans y -74
  // to 74 and therefore holds either wing.
  const stars = (outline: readonly Spot[], side: number) =>
    draw(-42, -74, 100, 148, (pen) =>
      volume(pen, outline, skin, {
        marks: (inner) => {
          for (const [x, y, size] of [
            [4, 20, 3],
            [16, 30, 2.4],
            [12, 42, 2],
            [24, 18, 3.4],
            [20, 54, 1.8],
            [-10, 14, 2.4],
          ] as const) {
            // The spots are listed for the near wing; a `side` of -1 moves the one at 4,20 to
            // 4,-20.
            glow(inner, x, y * side, size * 3, '#6fd8ff', 0.7);
            inner.beginPath();
            inner.arc(x, y * side, size, 0, 7);
            inner.fillStyle = '#b8f1ff';
            inner.fill();
          }
        },
      }),
    );
  return {
    parts: [
      {
        name: 'Tail',
        at: at(scale, 40, 0),
        art: draw(-6, -10, 70, 20, (pen) => tube(pen, trace('0,0 20,1 40,-1 60,0'), 4, skin)),
        bend: { from: 0, to: 60 * scale, joints: 5 },
      },
      { name: 'FarWing', art: stars(wing, -1) },
      { name: 'NearWing', art: stars(near, 1) },
      {
        name: 'Body',
        art: draw(-66, -30, 124, 60, (pen) => {
          // One horn on each side of the head, drawn before the trunk so that the trunk covers
          // their roots.
          for (const side of [-1, 1]) {
            volume(
              pen,
              [
                [-38, side * 8],
                [-50, side * 9],
                [-61, side * 15],
                [-58, side * 20],
                [-46, side * 18],
                [-34, side * 16],
              ],
              '#4b50b5',
            );
          }
          volume(pen, trace('-46,-8 -34,-14 -8,-12 24,-8 48,-3 48,3 24,8 -8,12 -34,14 -46,8'), '#4a4fb8', {
            marks: (inner) => {
              // Four slits on each side, 6 units apart, starting at x -22 to -4 and slanting
              // outwards to the rear.
              for (let i = 0; i < 4; i++) {
                for (const side of [-1, 1])
                  stroke(
                    inner,
                    [
                      [-22 + i * 6, side * 8],
                      [-19 + i * 6, side * 12],
                    ],
                    1.6,
                    '#1c1f58',
                  );
              }
            },
          });
          stroke(pen, trace('-45,-5 -48,0 -45,5'), 2, '#141642');
          // `paintEye` needs only the line colour, so no full set of fish colours has to be made
          // up.
          paintEye(pen, { at: [-34, -14], size: 4.4, iris: '#ffd24a' }, { line: '#14163a' });
          paintEye(pen, { at: [-34, 14], size: 4.4, iris: '#ffd24a' }, { line: '#14163a' });
        }),
      },
    ],
    swim: {
      FarWing: both(breathe(0.2, { alongX: 0 }), swing(5, { late: 0.2 })),
      NearWing: both(breathe(0.2, { alongX: 0 }), swing(-5, { late: 0.2 })),
      Body: drift(1.5 * scale, 0, { late: 0.25 }),
      Tail: swing(7, { late: 0.3 }),
      'Tail~3': swing(12, { late: 0.5 }),
    },
  };
}
