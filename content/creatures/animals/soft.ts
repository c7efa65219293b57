/*
 * Builds five sea creatures, each from painted parts and motions joined by part name. Each builder
 * divides the wanted size by the size its art is drawn for, passes the result to `draw`, and
 * multiplies drifts and bends by the same `scale`. Four of them give their parts motions one by
 * one, with delays that let limbs trail or take turns, and parts that must stay together share one
 * drift. The last hands a single bending body to `swimming` instead.
 */
import { darker, fade, glow, lighter, radial, type Colour, type Pen } from '../../kit';
import { both, breathe, drift, swimming, swing } from '../../rig/motion';
import type { Motion, Part } from '../../rig/rig';
import { at, scaledArt, type Creature } from '../creature';
import { type Spot, trace } from '../curve';
import { lamp, paintEye } from '../fish/fish-paint';
import { oval, stroke, tube, volume } from '../volume';

export interface JellyLook {
  bell: Colour;
  /**
   * Colours the glow behind the bell, the shine within it, the lantern and the core of the thin
   * arms.
   */
  light: Colour;
  /** A lantern glows inside. */
  lantern?: boolean;
}

export const JELLIES: Record<string, JellyLook> = {
  水母: { bell: '#ff8ad0', light: '#ffd0f0' },
  灯笼水母: { bell: '#5a7af0', light: '#ffe14a', lantern: true },
};

/** Beats its bell and trails its arms behind. */
export function jellyfish({ bell, light, lantern }: JellyLook, width: number): Creature {
  const scale = width / 84;
  const draw = scaledArt(scale);
  // Even indexes become thick tubes and odd ones thin strands, so three thick arms alternate with
  // two thin ones along the same curve.
  const arms: Part[] = [-26, -13, 0, 13, 26].map((x, i) => ({
    name: `Arm${i + 1}`,
    at: at(scale, x, 0),
    art: draw(-12, -4, 24, 68, (pen) => {
      const wave: Spot[] = trace('0,0 5,14 -5,30 4,44 0,58');
      if (i % 2 === 0) tube(pen, wave, 5, lighter(bell, 0.25));
      else {
        // The dark stroke is 4 wide and the light one over it 2, which leaves a dark edge of 1 on
        // both sides.
        stroke(pen, wave, 4, fade(darker(bell, 0.5), 0.7));
        stroke(pen, wave, 2, light);
      }
    }),
  }));
  // The bell comes after the arms and covers their tops. It shares its drift with the lantern, so
  // the lantern stays in place inside. The bell's opposite signs for x and y flatten it as it
  // widens, and the arms' delays grow from 0.2 to 0.48, so the beat reaches them one by one.
  return {
    parts: [
      {
        name: 'Light',
        at: at(scale, 0, -16),
        add: true,
        art: draw(-60, -60, 120, 120, (pen) => glow(pen, 0, 0, 58, light, 0.55)),
      },
      ...arms,
      ...(lantern
        ? [
            {
              name: 'Lantern',
              at: at(scale, 0, -8),
              art: draw(-30, -30, 60, 60, (pen: Pen) => lamp(pen, 0, 0, 9, light)),
            },
          ]
        : []),
      {
        name: 'Bell',
        at: at(scale, 0, 4),
        art: draw(-46, -56, 92, 70, (pen) => {
          // Slightly see-through, so that what lies behind the bell still shows. The pen keeps
          // this setting, which is why it goes back to 1 before the face is painted.
          pen.globalAlpha = 0.9;
          volume(
            pen,
            trace('-40,-2 -39,-24 -22,-46 0,-52 22,-46 39,-24 40,-2 30,6 20,-1 10,7 0,0 -10,7 -20,-1 -30,6'),
            bell,
            {
              gloss: 0.95,
              marks: (inner) => {
                // The ribs spread out from near the top: the one for 24 starts at x 4.8, passes
                // 21.6 and ends at 26.4.
                for (const x of [-24, -8, 8, 24])
                  stroke(
                    inner,
                    [
                      [x * 0.2, -50],
                      [x * 0.9, -26],
                      [x * 1.1, 4],
                    ],
                    2.4,
                    fade(lighter(bell, 0.7), 0.6),
                  );
                // The shine fades to nothing 30 from its centre. With a lantern it starts at 0.95
                // instead of 0.55.
                inner.fillStyle = radial(inner, 0, -14, 30, [fade(light, lantern ? 0.95 : 0.55), fade(light, 0)]);
                inner.fillRect(-40, -50, 80, 60);
              },
            },
          );
          pen.globalAlpha = 1;
          for (const side of [-1, 1])
            paintEye(pen, { at: [side * 12, -17], size: 6, iris: '#5a2a90' }, { line: darker(bell, 0.75) });
          stroke(pen, trace('-5,-7 0,-4 5,-7'), 2, darker(bell, 0.75));
        }),
      },
    ],
    swim: {
      Bell: both(breathe(0.09, { alongX: 1, alongY: -0.8 }), drift(0, 2.4 * scale, { late: 0.2 })),
      Light: breathe(0.1),
      Lantern: both(breathe(0.1, { times: 2 }), drift(0, 2.4 * scale, { late: 0.2 })),
      ...Object.fromEntries(
        arms.map(({ name }, i) => [
          name,
          both(swing(9, { late: 0.2 + i * 0.07 }), breathe(0.08, { alongX: 0, late: 0.4 })),
        ]),
      ),
    },
  };
}

export function octopus(width: number): Creature {
  const skin: Colour = '#d9403a';
  const scale = width / 96;
  const draw = scaledArt(scale);
  // `side` is -1 or 1 and mirrors the arm, and `i` counts from 1 inside to 3 outside. Outer arms
  // start farther out, reach farther and are thinner: arm 1 starts at 15 with a reach of 19 and a
  // thickness of 8, arm 3 at 33 with 37 and 6.
  const arm = (side: number, i: number): Part => ({
    name: `${side < 0 ? 'Left' : 'Right'}Arm${i}`,
    at: at(scale, side * (6 + i * 9), 12 - i * 2),
    art: draw(-60, -12, 120, 66, (pen) => {
      const reach = 10 + i * 9;
      // The last spot lies 10 higher than the one before it, which turns the tip upwards into a
      // hook.
      const curl: Spot[] = [
        [0, 0],
        [side * reach * 0.5, 18],
        [side * reach, 32 - i * 2],
        [side * (reach + 10), 38 - i * 5],
        [side * (reach + 12), 28 - i * 5],
      ];
      tube(pen, curl, 9 - i, skin);
      // Suckers sit on the three middle spots; the root and the tip go without.
      for (const [x, y] of curl.slice(1, 4))
        volume(pen, oval(x - side * 1.5, y + 2, 2, 1.7), '#ffc9b0', { lineWidth: 0.8 });
    }),
  });
  // Outer pairs come first, so the inner arms lie over them. The swing below relies on left and
  // right taking turns: even indexes are left arms and swing by 10, odd ones right arms by -10,
  // and both arms of a pair share a delay of 0.15, 0.31 or 0.47.
  const arms = [3, 2, 1].flatMap((i) => [arm(-1, i), arm(1, i)]);
  return {
    parts: [
      ...arms,
      {
        name: 'Head',
        at: at(scale, 0, 8),
        art: draw(-42, -66, 84, 88, (pen) => {
          volume(pen, trace('-24,14 -30,-4 -36,-30 -24,-54 0,-61 24,-54 36,-30 30,-4 24,14 0,18'), skin, {
            gloss: 0.9,
            marks: (inner) => {
              for (const [x, y, size] of [
                [-18, -44, 5],
                [-4, -52, 3.6],
                [14, -46, 4.6],
                [24, -32, 3.4],
                [-26, -28, 3.6],
              ] as const) {
                inner.beginPath();
                // The end angle of 7 is more than 2π, so the canvas draws the full ellipse.
                inner.ellipse(x, y, size, size * 0.8, 0, 0, 7);
                inner.fillStyle = '#ff9a7a';
                inner.fill();
              }
            },
          });
          for (const side of [-1, 1])
            paintEye(pen, { at: [side * 13, -10], size: 8.4, iris: '#ffc62a' }, { line: '#4d0a10' });
          stroke(pen, trace('-7,6 0,10 7,6'), 2.6, '#4d0a10');
        }),
      },
    ],
    swim: {
      Head: both(breathe(0.04, { alongX: -1 }), drift(0, 2 * scale)),
      ...Object.fromEntries(
        arms.map(({ name }, i) => [name, swing(i % 2 ? -10 : 10, { late: 0.15 + Math.floor(i / 2) * 0.16 })]),
      ),
    },
  };
}

export function seahorse(width: number): Creature {
  const skin: Colour = '#ffb52a';
  const scale = width / 60;
  const draw = scaledArt(scale);
  // The body comes last and covers the roots of fin and tail. All three have the same drift, as
  // they would otherwise slide apart. The fin's `alongY: 0` limits its fast beat to its width.
  return {
    parts: [
      {
        name: 'Fin',
        at: at(scale, 13, -2),
        art: draw(-4, -14, 24, 30, (pen) =>
          volume(pen, trace('0,-10 9,-12 16,-3 14,9 5,12 0,8'), '#ff7a4a', {
            marks: (inner) => {
              // The rays are 4 apart at the root and 6 apart at the edge, so they open like a fan.
              for (let i = 0; i < 4; i++)
                stroke(
                  inner,
                  [
                    [0, -6 + i * 4],
                    [16, -10 + i * 6],
                  ],
                  1.2,
                  '#ffe0b0',
                );
            },
          }),
        ),
      },
      {
        name: 'Tail',
        at: at(scale, 4, 20),
        art: draw(-26, -10, 44, 52, (pen) => tube(pen, trace('0,-4 4,12 -2,26 -14,29 -18,20 -11,16'), 9, skin)),
      },
      {
        name: 'Body',
        art: draw(-34, -60, 62, 92, (pen) => {
          // The spines go in before the body, which hides their inner corners.
          for (const [x, y] of trace('6,-50 12,-42 15,-32 17,-20'))
            volume(
              pen,
              [
                [x - 4, y + 3],
                [x + 5, y - 6],
                [x + 4, y + 6],
              ],
              '#ff7a4a',
              { lineWidth: 1.8 },
            );
          volume(
            pen,
            trace(
              '-6,-46 4,-50 12,-40 11,-28 16,-12 15,8 9,25 -3,24 -10,8 -9,-8 -3,-22 -8,-28 -26,-26 -28,-32 -12,-36',
            ),
            skin,
            {
              marks: (inner) => {
                // Each ring sags in the middle, which makes the flat body look round.
                for (let i = 0; i < 7; i++)
                  stroke(
                    inner,
                    [
                      [-12, -14 + i * 6],
                      [2, -11 + i * 6],
                      [18, -15 + i * 6],
                    ],
                    1.6,
                    '#c06a00',
                  );
                // The last two digits are the alpha, and 80 is about half, so the rings painted
                // before still show through.
                inner.fillStyle = '#fff0b880';
                inner.beginPath();
                inner.ellipse(-5, 4, 6, 18, 0, 0, 7);
                inner.fill();
              },
            },
          );
          paintEye(pen, { at: [-3, -37], size: 4.6, iris: '#2a6ad0' }, { line: '#5a2a00' });
        }),
      },
    ],
    swim: {
      Body: drift(0, 2.4 * scale),
      Tail: both(swing(8, { late: 0.2 }), drift(0, 2.4 * scale)),
      Fin: both(breathe(0.22, { times: 5, alongY: 0 }), drift(0, 2.4 * scale)),
    },
  };
}

/** Spins slowly as it drifts; its arms curl a little. */
export function starfish(width: number): Creature {
  const scale = width / 104;
  const draw = scaledArt(scale);
  const skin: Colour = '#ff6a3a';
  // 1.2566 is a fifth of a full turn in radians, the same 72 degrees as in `turn`, and taking off
  // a quarter turn puts the first arm straight up, the way the art points. Place and turn must
  // change together: the second arm sits at about 11.4,-3.7 and is turned by 72 degrees.
  const arms: Part[] = [0, 1, 2, 3, 4].map((i) => ({
    name: `Arm${i + 1}`,
    at: at(scale, Math.cos(i * 1.2566 - Math.PI / 2) * 12, Math.sin(i * 1.2566 - Math.PI / 2) * 12),
    turn: i * 72,
    art: draw(-16, -42, 32, 52, (pen) =>
      volume(pen, trace('-12,4 -8,-20 0,-38 8,-20 12,4 0,8'), skin, {
        marks: (inner) => {
          // The dots grow from 1.4 near the tip to 2.6 near the root, following the width of the
          // arm.
          for (let k = 0; k < 5; k++)
            volume(inner, oval(0, -30 + k * 7, 1.4 + k * 0.3, 1.4 + k * 0.3), '#ffe0a0', { lineWidth: 0.8 });
        },
      }),
    ),
  }));
  // Only the arms have a motion here. Their delays of `i / 5` are evenly spaced, so the swing
  // travels round the star.
  return {
    parts: [
      ...arms,
      {
        name: 'Middle',
        art: draw(-20, -20, 40, 40, (pen) => {
          // Covers the inner ends of the arms. The line is only 0.1 wide, so no ring shows where
          // the disc meets them in the same colour.
          volume(pen, oval(0, 0, 16, 16), skin, { lineWidth: 0.1 });
          for (const side of [-1, 1])
            paintEye(pen, { at: [side * 6, -3], size: 4.6, iris: '#3a2a12' }, { line: '#5a1400' });
          stroke(pen, trace('-4,5 0,8 4,5'), 2, '#5a1400');
        }),
      },
    ],
    swim: Object.fromEntries(arms.map(({ name }, i) => [name, swing(7, { late: i / 5 })] as [string, Motion])),
  };
}

export function krill(length: number): Creature {
  const scale = length / 116;
  const draw = scaledArt(scale);
  const skin: Colour = '#ff8a6a';
  // The whole animal is one part that bends along its length. The bend starts at 30, so the head
  // with its eye at 8 stays stiff, and ends at 108, the tip of the tail fan. Both ends are in
  // finished size and need `scale`, unlike the numbers in the art.
  const body: Part = {
    name: 'Body',
    at: at(scale, -52, 0),
    art: draw(-34, -34, 146, 66, (pen) => {
      // Two feelers from one root, each stroked dark at 2.6 and then light at 1.2, which leaves a
      // rim of 0.7.
      for (const y of [-8, -2]) {
        stroke(
          pen,
          [
            [6, -6],
            [-14, -20 + y],
            [-26, -10 + y * 2],
          ],
          2.6,
          '#7a1f10',
        );
        stroke(
          pen,
          [
            [6, -6],
            [-14, -20 + y],
            [-26, -10 + y * 2],
          ],
          1.2,
          '#ffb8a0',
        );
      }
      // Each leg ends 1 higher than the one before, so they shorten towards the tail. The shell is
      // painted later, over the place where they join.
      for (let i = 0; i < 8; i++)
        stroke(
          pen,
          [
            [22 + i * 8, 8],
            [18 + i * 8, 18],
            [22 + i * 8, 26 - i],
          ],
          2.6,
          i % 2 ? '#d85a3a' : '#ffb090',
        );
      // The fan starts at x 88 and the shell ends at 90, so the shell painted next covers the
      // seam.
      volume(pen, trace('88,-6 102,-14 108,-3 100,1 108,8 100,14 86,6'), '#ff6a4a');
      volume(pen, trace('-4,-1 6,-12 30,-16 60,-14 90,-6 90,6 60,11 30,12 8,8'), skin, {
        gloss: 0.95,
        marks: (inner) => {
          for (let i = 0; i < 6; i++)
            stroke(
              inner,
              [
                [34 + i * 9, -18],
                [38 + i * 9, -2],
                [34 + i * 9, 14],
              ],
              1.8,
              '#b8402a',
            );
        },
      });
      paintEye(pen, { at: [8, -5], size: 5.4, iris: '#1a1a2a' }, { line: '#5a1408' });
    }),
    bend: { from: 30 * scale, to: 108 * scale, joints: 6 },
  };
  // `swimming` gets the same `body` object that is listed as a part, so the motions and the bend
  // come from one description.
  return { parts: [body], swim: swimming(body, { reach: 0.16, waves: 0.6, tilt: 1 }) };
}
