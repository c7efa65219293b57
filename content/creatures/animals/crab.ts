/*
 * Builds a crab from a shell colour, optional spikes and optional loads, as parts with their
 * walking motions. Parts are added from back to front: load, legs, body, claws. Left and right
 * come from the same code with a side of -1 or 1 that mirrors both the drawing and the turn. The
 * body, load and claws share one bobbing motion, so they rise and fall together while the legs
 * only swing.
 */
import { darker, type Colour, type Pen } from '../../kit';
import { both, breathe, drift, swing } from '../../rig/motion';
import type { Art, Motion, Part } from '../../rig/rig';
import { at, scaledArt, type Creature } from '../creature';
import { flip, type Spot, trace } from '../curve';
import { paintEye } from '../fish/fish-paint';
import { glint, stroke, tube, volume } from '../volume';

export interface CrabLook {
  /**
   * Also the base for the creases and outlines, which are darker shades of it.
   */
  shell: Colour;
  /** What it carries on its back, drawn upwards from its foot; several for a crab that is armed in steps. */
  load?: Readonly<Record<string, (pen: Pen) => void>>;
  /**
   * Colour of the spikes on the back; without one none are painted.
   */
  spikes?: Colour;
}

/** A crab that faces the viewer and walks sideways, 100 units wide. */
export function crab({ shell, load = {}, spikes }: CrabLook, width: number): Creature {
  // A width of 236 doubles the design measures.
  const scale = width / 118;
  const draw = scaledArt(scale);
  const parts: Part[] = [];
  const swim: Record<string, Motion> = {};
  // Takes places in design units and scales them here, so callers must not scale them first. A
  // part without a motion is left out of the walk.
  const add = (name: string, x: number, y: number, worn: Art | Record<string, Art>, motion?: Motion) => {
    parts.push({ name, at: at(scale, x, y), art: worn });
    if (motion) swim[name] = motion;
  };

  // All loads share one box and one joint, so one can take the place of another without a shift.
  // The box reaches 72 up and only 12 down from the foot of the load.
  const loads = Object.entries(load).map(([name, paint]) => [name, draw(-36, -72, 72, 84, paint)] as const);
  // With no loads the part is left out altogether.
  if (loads.length > 0)
    add('Load', 0, -14, Object.fromEntries(loads), both(swing(3, { late: 0.1 }), drift(0, 1.6 * scale, { times: 2 })));

  for (const side of [-1, 1]) {
    const word = side < 0 ? 'Left' : 'Right';
    for (let i = 0; i < 3; i++) {
      // For the first right leg the joints are [0, 0], [17, -7], [25, 6] and [28, 18]; later legs
      // fold in closer and reach lower.
      const leg: Spot[] = [
        [0, 0],
        [side * (17 + i), -7 + i * 5],
        [side * (25 - i * 2), 6 + i * 5],
        [side * (28 - i * 5), 18 + i * 3],
      ];
      const limb = draw(-34, -14, 68, 48, (pen) => tube(pen, leg, 5.4 - i * 0.4, shell));
      // Legs of one side follow each other by a third of a cycle, and the right side runs half a
      // cycle behind the left.
      add(
        `${word}Leg${i + 1}`,
        side * (30 - i * 7),
        4 + i * 5,
        limb,
        swing(11 * side, { late: i / 3 + (side < 0 ? 0 : 0.5), times: 2 }),
      );
    }
  }
  add(
    'Body',
    0,
    0,
    draw(-46, -44, 92, 76, (pen) => body(pen, shell, spikes)),
    drift(0, 1.6 * scale, { times: 2 }),
  );
  // A second loop over the sides, because the claws must come after the body to lie in front of
  // it.
  for (const side of [-1, 1]) {
    const word = side < 0 ? 'Left' : 'Right';
    const claw = draw(-34, -40, 68, 58, (pen) => {
      tube(
        pen,
        [
          [0, 4],
          [side * 8, 8],
          [side * 13, 0],
        ],
        8,
        shell,
      );
      volume(pen, flip(side, '6,-2 4,-16 10,-32 17,-34 13,-20 18,-14 25,-28 29,-14 25,0 14,5'), shell, { gloss: 0.9 });
      // Three short notches, stepping 5 outwards.
      for (let i = 0; i < 3; i++)
        stroke(
          pen,
          [
            [side * (10 + i * 5), -4 + i],
            [side * (11 + i * 5), -2 + i],
          ],
          2,
          darker(shell, 0.5),
        );
    });
    add(
      `${word}Claw`,
      side * 33,
      0,
      claw,
      both(swing(9 * side, { late: 0.2 }), drift(0, 1.6 * scale, { times: 2, late: 0.1 })),
    );
  }
  return { parts, swim: { ...swim, Eyes: breathe(0.03) } };
}

function body(pen: Pen, shell: Colour, spikes?: Colour): void {
  // Spikes are painted before the shell, which covers their bases.
  if (spikes) {
    // The third number is where the tip stands, not how far it leans: the outer spikes go from 30
    // to 42.
    for (const [x, y, tip] of [
      [-30, -16, -42],
      [-14, -24, -20],
      [14, -24, 20],
      [30, -16, 42],
    ] as const) {
      volume(
        pen,
        [
          [x - 7, y + 6],
          [tip, y - 17],
          [x + 7, y + 6],
        ],
        spikes,
        { gloss: 0.95 },
      );
    }
  }
  // The stalks end at a height of -25, and the eyes painted last are centred just above, at -27.
  for (const side of [-1, 1]) tube(pen, flip(side, '12,-14 14,-25'), 5, shell);
  volume(pen, trace('-38,0 -32,-15 -12,-21 12,-21 32,-15 38,0 30,16 12,23 -12,23 -30,16'), shell, {
    gloss: 0.85,
    marks: (inner) => {
      volume(inner, trace('-26,12 0,5 26,12 16,26 -16,26'), '#ffe3b8', {
        lineWidth: 1,
        line: darker(shell, 0.3),
        gloss: 0.2,
      });
      for (const [x, y] of [
        [-24, -8],
        [-12, -14],
        [24, -8],
        [12, -14],
      ] as const) {
        inner.beginPath();
        // An end angle of 7 is past a full turn of about 6.28, so the circle closes.
        inner.arc(x, y, 2.6, 0, 7);
        inner.fillStyle = darker(shell, 0.4);
        inner.fill();
      }
    },
  });
  stroke(pen, trace('-9,9 0,13 9,9'), 2.6, darker(shell, 0.8));
  for (const side of [-1, 1])
    paintEye(pen, { at: [side * 14, -27], size: 6.6, iris: '#2f8fe0' }, { line: darker(shell, 0.8) });
  glint(pen, -22, -12, 4);
}
