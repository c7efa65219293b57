/*
 * Draws boneless sea animals and a bomb from tubes and closed outlines around the origin. A
 * factory takes the colour and returns a function of pen and share; the share drives one sine,
 * from which the moving animals take the drift of their limbs. Parts are painted from back to
 * front, so that bodies cover the ends of arms and tails. The last function fits such a drawing
 * into a box.
 */
import type { Spot } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { oval, tube, volume } from '../../creatures/volume';
import { apart, darker, fade, glow, lighter, type Colour, type Pen } from '../../kit';

/** Animals without a spine. Each fills a square of 100 around the origin; `share` is the part of its stroke. */
export type Folk = (pen: Pen, share: number) => void;

/**
 * Swings between -1 and 1, and shares 0 and 1 give the same value, so a stroke closes into a loop.
 * The shift lets one limb run ahead of another: a share of 0 with a shift of 0.25 already gives 1.
 */
const sway = (share: number, shift = 0) => Math.sin((share + shift) * Math.PI * 2);

export const jellyfish =
  (colour: Colour): Folk =>
  (pen, share) => {
    const beat = sway(share) * 4;
    glow(pen, 0, -12, 48, colour, 0.45);
    for (let arm = 0; arm < 7; arm++) {
      const x = (arm - 3) * 7;
      const drift = sway(share, arm * 0.13) * 6;
      // The arm hangs from y = 2, where the bell covers its start. The middle arm ends at 46 and
      // the outermost at 46 - 3 * 4 = 34, which rounds off the fringe.
      const points: Spot[] = [
        [x, 2],
        [x + drift, 16],
        [x - drift, 31],
        [x + drift * 0.6, 46 - Math.abs(arm - 3) * 4],
      ];
      tube(pen, points, arm % 2 ? 2 : 3.4, lighter(colour, 0.25), darker(colour, 0.3));
    }
    // One beat widens the rim and lowers the crown together: at 4 the rim goes from 30 out to 34
    // and the crown sinks from -42 to -38, as when a bell spreads flat.
    const bell: Spot[] = [
      [-30 - beat, 2],
      [-27, -24],
      [-13, -42 + beat],
      [13, -42 + beat],
      [27, -24],
      [30 + beat, 2],
      [16, 7],
      [0, 3],
      [-16, 7],
    ];
    volume(pen, bell, colour, {
      gloss: 0.9,
      marks: (inside) => {
        for (const x of [-15, 0, 15]) {
          inside.fillStyle = fade('#ffffff', 0.28);
          inside.beginPath();
          inside.ellipse(x, -18, 4, 11, x * 0.02, 0, Math.PI * 2);
          inside.fill();
        }
      },
    });
  };

export const octopus =
  (colour: Colour): Folk =>
  (pen, share) => {
    // Arms 0 to 3 are on the left and 4 to 7 on the right, with `place` counting outwards on both
    // sides. The reach grows from 19 to 46, and the outermost tip at 46 + 5 - 3 = 48 still fits
    // the half width of 50.
    for (let arm = 0; arm < 8; arm++) {
      const side = arm < 4 ? -1 : 1;
      const place = arm % 4;
      const drift = sway(share, arm * 0.17) * 5;
      const reach = 19 + place * 9;
      const points: Spot[] = [
        [side * (4 + place * 3), 12],
        [side * reach * 0.75, 24 - place * 4 + drift],
        [side * reach, 38 - place * 9],
        [side * (reach + 5 - place), 26 - place * 10 - drift],
      ];
      tube(pen, points, 8 - place * 0.9, place % 2 ? darker(colour, 0.12) : colour);
    }
    volume(
      pen,
      [
        [-23, -8],
        [-22, -32],
        [0, -46],
        [22, -32],
        [23, -8],
        [15, 12],
        [0, 17],
        [-15, 12],
      ],
      colour,
      { gloss: 0.85 },
    );
    for (const x of [-9, 9])
      paintEye(pen, { at: [x, -6], size: 6.5, iris: '#ffcf2c', angry: true }, { line: darker(colour, 0.8) });
    apart(pen, () => {
      pen.strokeStyle = darker(colour, 0.75);
      pen.lineWidth = 2;
      pen.beginPath();
      pen.arc(0, 5, 5, 0.2, Math.PI - 0.2);
      pen.stroke();
    });
  };

export const seahorse =
  (colour: Colour): Folk =>
  (pen, share) => {
    const drift = sway(share) * 2.5;
    const dark = darker(colour, 0.15);
    tube(
      pen,
      [
        [4, 12],
        [6 + drift, 26],
        [0, 38],
        [-11, 42],
        [-17, 35],
        [-12, 29],
        [-7, 33],
      ],
      9,
      dark,
    );
    volume(
      pen,
      [
        [14, -26],
        [26, -18 + drift],
        [27, -2],
        [20, 10 - drift],
        [13, 8],
      ],
      lighter(colour, 0.35),
      { gloss: 0.5 },
    );
    volume(
      pen,
      [
        [-3, -30],
        [11, -26],
        [18, -8],
        [15, 10],
        [6, 20],
        [-6, 12],
        [-9, -6],
        [-8, -20],
      ],
      colour,
      {
        marks: (inside) => {
          inside.strokeStyle = fade(darker(colour, 0.5), 0.5);
          inside.lineWidth = 1.6;
          // Seven ribs, from -22 to 14. Each is the lower part of a circle centred 12 above and 17
          // in radius, so it sags to 5 below `rib`.
          for (let rib = -22; rib < 20; rib += 6) {
            inside.beginPath();
            inside.arc(4, rib - 12, 17, 0.5, Math.PI - 0.5);
            inside.stroke();
          }
        },
      },
    );
    for (const [x, y] of [
      [1, -47],
      [8, -44],
      [13, -37],
    ] as const) {
      volume(
        pen,
        [
          [x - 3, y + 7],
          [x, y - 2],
          [x + 4, y + 7],
        ],
        lighter(colour, 0.4),
        { hard: true, lineWidth: 2 },
      );
    }
    // The head follows the crown's spikes, to cover their feet.
    volume(
      pen,
      [
        [-6, -42],
        [6, -43],
        [13, -33],
        [8, -23],
        [-5, -23],
        [-15, -26],
        [-30, -25],
        [-31, -31],
        [-16, -34],
      ],
      colour,
    );
    paintEye(pen, { at: [-1, -34], size: 4.4, iris: '#2b7fff' }, { line: darker(colour, 0.8) });
  };

export const bomb: Folk = (pen) => {
  tube(
    pen,
    [
      [12, -26],
      [18, -36],
      [28, -38],
    ],
    4,
    '#c9a46a',
  );
  glow(pen, 30, -39, 14, '#ffb03c', 1);
  volume(pen, oval(0, 4, 34, 34), '#3a4658', { gloss: 1 });
  volume(
    pen,
    [
      [4, -34],
      [18, -28],
      [13, -18],
      [0, -24],
    ],
    '#7d8da3',
    { hard: true },
  );
  for (const x of [-12, 8]) paintEye(pen, { at: [x, 2], size: 7, iris: '#ff5a2c', angry: true }, { line: '#0c1420' });
};

/** Draws one of them into a box. */
export function drawFolk(pen: Pen, folk: Folk, w: number, h: number, share = 0): void {
  apart(pen, () => {
    pen.translate(w / 2, h / 2);
    // The shorter side decides, so the animal is never stretched: a box of 200 x 150 gives 1.5 and
    // leaves room at the sides.
    const scale = Math.min(w, h) / 100;
    pen.scale(scale, scale);
    folk(pen, share);
  });
}
