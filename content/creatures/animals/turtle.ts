/*
 * Builds a turtle as seven separately drawn parts and a table of motions keyed by the same part
 * names. One length becomes one scale, which feeds the artwork, the joint positions and the drift
 * distances, so these must change together. The look supplies colours and two optional extras,
 * while the outlines are the same for every palette. Painting goes from large shapes to small
 * ones: rim, plates, seams, highlights, then jewels and glints.
 */
import { apart, darker, fade, lighter, radial, type Colour, type Pen } from '../../kit';
import { both, breathe, drift, swing } from '../../rig/motion';
import { blob, type Spot, trace } from '../curve';
import { at, scaledArt, type Creature } from '../creature';
import { paintEye } from '../fish/fish-paint';
import { glint, oval, volume } from '../volume';

export interface TurtleLook {
  shell: Colour;
  plate: Colour;
  skin: Colour;
  /** Jewels sit on the plates. */
  gem?: Colour;
  shine?: boolean;
}

export const TURTLES: Record<string, TurtleLook> = {
  海龟: { shell: '#2f7a3d', plate: '#8a5a24', skin: '#7cc35a' },
  黄金龟: { shell: '#c77800', plate: '#ffc533', skin: '#ffd867', shine: true },
  宝石神龟: { shell: '#2b3f9e', plate: '#5f86f2', skin: '#77d5e8', gem: '#ff4fa0', shine: true },
};

const RING: readonly Spot[] = trace('-44,-4 -30,-26 -4,-33 24,-29 43,-10 46,3 36,19 10,27 -18,25 -38,13');

/** Seen a little from above, swimming left, 100 units long without its flippers. */
export function turtle(look: TurtleLook, length: number): Creature {
  // The artwork is planned on 128 units, so a length of 64 gives a scale of 0.5.
  const scale = length / 128;
  const draw = scaledArt(scale);
  // The box is centred on the joint, so one size holds front and back flippers, mirrored or not.
  const flipper = (outline: readonly Spot[]) =>
    draw(-42, -42, 84, 84, (pen) =>
      volume(pen, outline, look.skin, {
        marks: (inner) => scutes(inner, look.skin),
      }),
    );
  const front: Spot[] = trace('-5,-3 4,-7 16,4 25,20 29,35 20,33 8,22 -4,9');
  const back: Spot[] = trace('-4,-4 6,-5 18,4 22,14 14,15 3,9 -4,4');
  // Flips the flipper upwards and flattens it to 80%: (29, 35) becomes (29, -28).
  const mirrored = (outline: readonly Spot[]) => outline.map(([x, y]): Spot => [x, -y * 0.8]);

  // The swim keys must match the part names exactly, so rename both. Drift distances are
  // multiplied by scale; swing amounts and delays are not.
  return {
    parts: [
      { name: 'FarFront', at: at(scale, -24, -20), art: flipper(mirrored(front)) },
      { name: 'FarBack', at: at(scale, 32, -14), art: flipper(mirrored(back)) },
      {
        name: 'Tail',
        at: at(scale, 44, 4),
        art: draw(-6, -8, 24, 16, (pen) => volume(pen, trace('-4,-4 6,-3 15,1 5,4 -4,5'), look.skin)),
      },
      { name: 'Head', at: at(scale, -40, -2), art: draw(-40, -24, 54, 46, (pen) => head(pen, look)) },
      { name: 'Shell', art: draw(-52, -42, 108, 78, (pen) => shell(pen, look)) },
      { name: 'NearFront', at: at(scale, -24, 15), art: flipper(front) },
      { name: 'NearBack', at: at(scale, 30, 15), art: flipper(back) },
    ],
    swim: {
      FarFront: swing(24, { late: 0.05 }),
      NearFront: both(swing(-26), breathe(0.08, { late: 0.25, alongX: 0 })),
      FarBack: swing(-14, { late: 0.4 }),
      NearBack: swing(16, { late: 0.4 }),
      Tail: swing(10, { late: 0.5 }),
      Head: both(swing(4, { late: 0.2 }), drift(2 * scale, 0, { late: 0.25 })),
      Shell: drift(0, 0.8 * scale, { late: 0.3 }),
    },
  };
}

function scutes(pen: Pen, skin: Colour): void {
  pen.strokeStyle = fade(darker(skin, 0.6), 0.55);
  pen.lineWidth = 1;
  for (let x = -40; x < 44; x += 8) {
    for (let y = -40; y < 44; y += 8) {
      pen.beginPath();
      // Odd rows move 4 across to stagger the pattern. For y = -40 the remainder is -1, which
      // still counts as true. The end angle 7 exceeds a full turn, so the ellipse closes.
      pen.ellipse(x + ((y / 8) % 2 ? 4 : 0), y, 3.2, 2.6, 0, 0, 7);
      pen.stroke();
    }
  }
}

function head(pen: Pen, { skin }: TurtleLook): void {
  volume(pen, trace('8,-9 -8,-14 -22,-15 -34,-6 -34,5 -22,12 -6,11 8,9'), skin, {
    marks: (inner) => scutes(inner, skin),
  });
  pen.beginPath();
  pen.moveTo(-35, 3);
  pen.quadraticCurveTo(-27, 8, -19, 4);
  pen.lineWidth = 1.6;
  pen.strokeStyle = darker(skin, 0.7);
  pen.stroke();
  paintEye(pen, { at: [-22, -4], size: 5.4, iris: '#3a2a12' }, { line: darker(skin, 0.8) });
}

function shell(pen: Pen, { shell: rim, plate, gem, shine }: TurtleLook): void {
  volume(pen, RING, rim, { gloss: 0.5 });
  // Shrinks the ring and lifts it by 2.4, leaving a thicker rim below: the top goes from -33 to
  // -28.8, the bottom from 27 to 19.2.
  const inner = RING.map(([x, y]): Spot => [x * 0.84, y * 0.8 - 2.4]);
  volume(pen, inner, plate, {
    marks: (surface) => {
      surface.lineWidth = 2.2;
      surface.strokeStyle = fade(darker(plate, 0.65), 0.85);
      const cells: Spot[][] = [
        trace('-12,-13 6,-14 13,-3 5,8 -12,9 -20,-2'),
        trace('13,-3 28,-4 35,-2 28,6 5,8'),
        trace('-20,-2 -36,-4'),
        trace('-12,-13 -18,-30'),
        trace('6,-14 12,-30'),
        trace('5,8 10,26'),
        trace('-12,9 -16,26'),
        trace('28,-4 36,-18'),
        trace('28,6 34,18'),
      ];
      for (const cell of cells) {
        surface.beginPath();
        // On an empty path the first lineTo only sets the starting point, so no moveTo is needed.
        for (const spot of cell) surface.lineTo(...spot);
        // Closes the six-point and five-point plates; the two-point seams stay open.
        if (cell.length > 4) surface.closePath();
        surface.stroke();
      }
      for (const [x, y] of [
        [-4, -5],
        [18, 0],
        [-24, -8],
        [-2, -22],
        [20, -15],
        [-24, 10],
        [-4, 16],
        [18, 14],
      ] as const) {
        // The colour fades to nothing at radius 9, so the 18 by 18 square shows no edges.
        surface.fillStyle = radial(surface, x, y, 9, [fade(lighter(plate, 0.7), 0.8), fade(plate, 0)]);
        surface.fillRect(x - 9, y - 9, 18, 18);
      }
    },
  });
  if (gem) {
    for (const [x, y, size] of [
      [-4, -3, 7],
      [20, -2, 5],
      [-25, -3, 5],
      [-3, -20, 4],
      [-2, 14, 4],
    ] as const)
      jewel(pen, x, y, size, gem);
  }
  if (shine)
    for (const [x, y, size] of [
      [-16, -18, 7],
      [22, -14, 5],
    ] as const)
      glint(pen, x, y, size);
}

export function jewel(pen: Pen, x: number, y: number, size: number, colour: Colour): void {
  volume(pen, oval(x, y, size, size * 0.86), colour, { lineWidth: 2, line: '#6a4300' });
  apart(pen, () => {
    // The highlight sits up and to the left: for size 10 its centre moves by (-3, -3.4).
    blob(pen, oval(x - size * 0.3, y - size * 0.34, size * 0.34, size * 0.2, -0.5));
    pen.fillStyle = '#ffffffe0';
    pen.fill();
  });
}
