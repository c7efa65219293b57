import { darker, fade, glow, lighter, linear, type Colour, type Pen } from '../kit';
import { blob, type Spot, trace } from '../creatures/curve';
import { stroke } from '../creatures/volume';

interface Tones {
  near: Colour;
  far: Colour;
  light: Colour;
}

const shape = (pen: Pen, points: readonly Spot[], colour: Colour, top: number, foot: number) => {
  pen.beginPath();
  for (const point of points) pen.lineTo(...point);
  pen.closePath();
  pen.fillStyle = linear(pen, 0, top, 0, foot, [lighter(colour, 0.22), colour, darker(colour, 0.25)]);
  pen.fill();
};

const column = (pen: Pen, x: number, top: number, foot: number, w: number, colour: Colour) => {
  shape(
    pen,
    [
      [x - w * 0.5, foot],
      [x - w * 0.42, top],
      [x + w * 0.42, top],
      [x + w * 0.5, foot],
    ],
    colour,
    top,
    foot,
  );
  shape(
    pen,
    [
      [x - w * 0.7, top],
      [x - w * 0.6, top - w * 0.35],
      [x + w * 0.6, top - w * 0.35],
      [x + w * 0.7, top],
    ],
    lighter(colour, 0.12),
    top - w,
    top,
  );
  for (let i = -1; i <= 1; i++)
    stroke(
      pen,
      [
        [x + i * w * 0.22, top + 4],
        [x + i * w * 0.25, foot],
      ],
      2,
      fade(darker(colour, 0.5), 0.5),
    );
};

const roof = (pen: Pen, x: number, y: number, w: number, h: number, colour: Colour) => {
  pen.beginPath();
  pen.moveTo(x - w / 2 - 16, y - 14);
  pen.quadraticCurveTo(x - w * 0.32, y - h * 0.2, x - w * 0.16, y - h);
  pen.lineTo(x + w * 0.16, y - h);
  pen.quadraticCurveTo(x + w * 0.32, y - h * 0.2, x + w / 2 + 16, y - 14);
  pen.quadraticCurveTo(x + w * 0.4, y + 2, x, y + 4);
  pen.quadraticCurveTo(x - w * 0.4, y + 2, x - w / 2 - 16, y - 14);
  pen.closePath();
  pen.fillStyle = linear(pen, 0, y - h, 0, y, [lighter(colour, 0.3), darker(colour, 0.1)]);
  pen.fill();
};

/** Things that stand in the distance. All are drawn on a picture of 1280 x 720. */
export const LANDMARKS = {
  /** Columns of a sunken temple. */
  temple: (pen, { near, far }) => {
    for (const x of [430, 520, 760, 850]) column(pen, x, 400, 690, 30, far);
    shape(pen, trace('400,388 640,318 880,388'), far, 318, 388);
    for (const [x, top] of trace('300,420 980,380 1060,470')) column(pen, x, top, 690, 44, near);
  },
  /** A wreck that leans on the sand. */
  wreck: (pen, { near, far, light }) => {
    pen.translate(640, 560);
    pen.rotate(-0.1);
    for (const [x, high] of [
      [-110, 250],
      [20, 300],
      [130, 220],
    ] as const) {
      stroke(
        pen,
        [
          [x, 0],
          [x + 6, -high],
        ],
        9,
        far,
      );
      stroke(
        pen,
        [
          [x - 60, -high * 0.7],
          [x + 66, -high * 0.66],
        ],
        5,
        far,
      );
      blob(pen, [
        [x - 52, -high * 0.68],
        [x - 30, -high * 0.3],
        [x + 20, -high * 0.36],
        [x + 54, -high * 0.64],
      ]);
      pen.fillStyle = fade(far, 0.7);
      pen.fill();
    }
    shape(pen, trace('-250,-70 -170,-22 150,-26 230,-90 206,20 130,80 -150,80 -226,10'), near, -90, 80);
    for (let i = 0; i < 6; i++) {
      glow(pen, -130 + i * 52, 20, 16, light, 0.5);
      stroke(
        pen,
        [
          [-240 + i, -40 + i * 20],
          [0, -4 + i * 16],
          [216, -60 + i * 22],
        ],
        2,
        fade(darker(near, 0.5), 0.6),
      );
    }
  },
  /** The dragon king's palace. */
  palace: (pen, { near, far, light }) => {
    for (const [x, scale] of [
      [400, 0.62],
      [880, 0.62],
      [640, 1],
    ] as const) {
      const colour = scale === 1 ? near : far;
      const foot = 655;
      for (let floor = 0; floor < 3; floor++) {
        const w = (300 - floor * 76) * scale;
        const y = foot - floor * 96 * scale;
        for (let i = 0; i < 5; i++)
          shape(
            pen,
            [
              [x - w * 0.4 + (i * w) / 5, y],
              [x - w * 0.4 + (i * w) / 5, y - 62 * scale],
              [x - w * 0.36 + (i * w) / 5, y - 62 * scale],
              [x - w * 0.36 + (i * w) / 5, y],
            ],
            lighter(colour, 0.1),
            y - 62,
            y,
          );
        shape(
          pen,
          [
            [x - w * 0.42, y],
            [x - w * 0.42, y - 60 * scale],
            [x + w * 0.42, y - 60 * scale],
            [x + w * 0.42, y],
          ],
          fade(darker(colour, 0.2), 0.75),
          y - 60,
          y,
        );
        for (let i = 0; i < 4 - floor; i++)
          glow(pen, x + (i - (3 - floor) / 2) * 50 * scale, y - 26 * scale, 26 * scale, light, 0.75);
        roof(pen, x, y - 56 * scale, w * 1.12, 44 * scale, lighter(colour, 0.16));
      }
    }
  },
  /** Jagged chimneys that glow from within. */
  vents: (pen, { near, far, light }) => {
    for (const [x, top, w] of [
      [360, 430, 120],
      [520, 500, 90],
      [800, 460, 110],
      [940, 400, 140],
    ] as const) {
      shape(
        pen,
        [
          [x - w, 640],
          [x - w * 0.5, top + 70],
          [x - w * 0.22, top],
          [x + w * 0.2, top + 10],
          [x + w * 0.45, top + 90],
          [x + w, 640],
        ],
        x > 900 ? near : far,
        top,
        640,
      );
      glow(pen, x, top + 4, 80, light, 0.9);
      stroke(
        pen,
        [
          [x - 6, top + 20],
          [x + 8, top + 70],
          [x - 10, top + 130],
        ],
        4,
        fade(light, 0.75),
      );
    }
  },
  /** Towers and arches of ice. */
  ice: (pen, { near, far, light }) => {
    for (const [x, top, w, tone] of [
      [380, 340, 70, far],
      [470, 420, 60, far],
      [560, 300, 86, near],
      [740, 360, 76, far],
      [850, 280, 90, near],
      [950, 430, 60, far],
    ] as const) {
      shape(
        pen,
        [
          [x - w, 650],
          [x - w * 0.6, top + 60],
          [x, top],
          [x + w * 0.5, top + 90],
          [x + w, 650],
        ],
        lighter(tone, 0.3),
        top,
        650,
      );
      shape(
        pen,
        [
          [x, top],
          [x + w * 0.5, top + 90],
          [x + w, 650],
          [x + w * 0.1, 650],
        ],
        fade(darker(tone, 0.1), 0.6),
        top,
        650,
      );
      stroke(
        pen,
        [
          [x, top + 6],
          [x - w * 0.1, 640],
        ],
        3,
        fade(light, 0.6),
      );
    }
  },
} as const satisfies Record<string, (pen: Pen, tones: Tones) => void>;

export type Landmark = keyof typeof LANDMARKS;
