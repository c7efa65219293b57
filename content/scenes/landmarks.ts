/*
 * Paints the large things in a scene's distance from a handful of shared shapes: filled outlines,
 * slabs, columns and crystals. Each landmark takes a pen and three tones and paints from back to
 * front, so the order of its calls decides what covers what. Coordinates are fixed to the
 * picture's size, and no chance is involved, so equal tones give equal pictures. Some landmarks
 * move or scale the pen and leave it so; whoever calls them must restore it before drawing on.
 */
import { apart, darker, fade, glow, lighter, linear, type Colour, type Pen } from '../kit';
import { blob, trace, type Spot } from '../creatures/curve';
import { stroke } from '../creatures/volume';
import { palace } from '../look/palace';

interface Tones {
  readonly stone: Colour;
  readonly haze: Colour;
  readonly light: Colour;
}

/**
 * The first `lineTo` on an empty path only sets its start, so no `moveTo` is needed. The path
 * stays current after the fill, and the wreck uses it to clip its planks.
 */
const shape = (pen: Pen, points: readonly Spot[], fill: Colour | ReturnType<typeof linear>) => {
  pen.beginPath();
  for (const point of points) pen.lineTo(...point);
  pen.closePath();
  pen.fillStyle = fill;
  pen.fill();
};

/** A block of stone, bright on its upper edge. */
const slab = (pen: Pen, x: number, y: number, w: number, h: number, colour: Colour) => {
  pen.fillStyle = linear(pen, 0, y, 0, y + h, [lighter(colour, 0.32), [0.25, colour], darker(colour, 0.3)]);
  pen.fillRect(x, y, w, h);
};

/** A fluted column; a broken one has no capital. */
const column = (pen: Pen, x: number, top: number, foot: number, w: number, colour: Colour, broken = false) => {
  // Points run from left to right, because `shape` goes on from the last one down the right side.
  // The broken top is jagged around `top`, from 12 above it to 14 below.
  const crown: Spot[] = broken
    ? [
        [x - w / 2, top + 14],
        [x - w * 0.2, top - 4],
        [x + w * 0.1, top + 10],
        [x + w / 2, top - 12],
      ]
    : [
        [x - w * 0.44, top],
        [x + w * 0.44, top],
      ];
  const round = linear(pen, x - w / 2, 0, x + w / 2, 0, [
    darker(colour, 0.12),
    [0.3, lighter(colour, 0.34)],
    [0.6, colour],
    darker(colour, 0.42),
  ]);
  shape(pen, [...crown, [x + w * 0.52, foot], [x - w * 0.52, foot]], round);
  // Flutes spread by a tenth towards the foot, as the shaft also widens from 0.88 to 1.04 of `w`.
  for (const flute of [-0.3, -0.1, 0.1, 0.3])
    stroke(
      pen,
      [
        [x + flute * w, top + 14],
        [x + flute * w * 1.1, foot],
      ],
      w * 0.05,
      fade(darker(colour, 0.6), 0.4),
    );
  slab(pen, x - w * 0.68, foot - w * 0.28, w * 1.36, w * 0.28, colour);
  // Both kinds have a base, but only a whole column goes on to its capital. That rises 0.24 of `w`
  // above `top`.
  if (broken) return;
  slab(pen, x - w * 0.6, top, w * 1.2, w * 0.2, colour);
  slab(pen, x - w * 0.76, top - w * 0.24, w * 1.52, w * 0.26, lighter(colour, 0.06));
};

/** One crystal of ice: a bright face, a dark one and a light within. */
export const crystal = (pen: Pen, x: number, foot: number, high: number, w: number, lean: number, colour: Colour) => {
  apart(pen, () => {
    // The origin moves to the foot, so the crystal leans about the point where it stands. A
    // positive `lean` tips it to the right.
    pen.translate(x, foot);
    pen.rotate(lean);
    const tip: Spot = [w * 0.06, -high];
    // The three points where the tip's two faces meet the two long ones below. Sharing them keeps
    // the faces joined without gaps, and the ridge lies left of the middle, so the dark side is
    // the broader.
    const [left, ridge, right]: Spot[] = [
      [-w * 0.5, -high + w * 0.72],
      [-w * 0.06, -high + w * 0.95],
      [w * 0.5, -high + w * 0.62],
    ];
    const face = (points: readonly Spot[], from: Colour, to: Colour) =>
      shape(pen, points, linear(pen, 0, -high, 0, 0, [from, to]));
    face([left!, ridge!, [-w * 0.02, 0], [-w * 0.44, 0]], fade(lighter(colour, 0.5), 0.86), fade(colour, 0.5));
    face([ridge!, right!, [w * 0.44, 0], [-w * 0.02, 0]], fade(colour, 0.86), fade(darker(colour, 0.3), 0.55));
    face([left!, tip, ridge!], fade(lighter(colour, 0.75), 0.92), fade(lighter(colour, 0.4), 0.8));
    face([tip, right!, ridge!], fade(lighter(colour, 0.3), 0.9), fade(colour, 0.8));
    for (const side of [left!, right!]) stroke(pen, [side, tip], 1.6, fade('#ffffff', 0.55));
    stroke(pen, [ridge!, [-w * 0.02, -high * 0.1]], 1.4, fade('#ffffff', 0.4));
    stroke(
      pen,
      [
        [-w * 0.26, -high + w * 1.3],
        [-w * 0.24, -high * 0.45],
      ],
      w * 0.07,
      fade('#ffffff', 0.25),
    );
  });
};

/** Things that stand in the distance. All are drawn on a picture of 1280 x 720. */
export const LANDMARKS = {
  /** A sunken temple, half fallen in. */
  temple: (pen, { stone, haze, light }) => {
    glow(pen, 640, 430, 300, light, 0.2);
    const far = lighter(haze, 0.1);
    for (const x of [500, 593, 686, 779]) column(pen, x, 420, 640, 24, far);
    // Each step begins where the one above it ends, at 644 and 658, and is wider than it.
    slab(pen, 420, 632, 440, 12, stone);
    slab(pen, 396, 644, 488, 14, stone);
    slab(pen, 370, 658, 540, 20, stone);
    for (const x of [452, 546, 640, 734]) column(pen, x, 400, 634, 34, stone);
    column(pen, 828, 520, 634, 34, stone, true);
    // The beam reaches from 372 to 394 and covers the tops of the capitals, which begin near 392.
    // It ends at 770, short of the broken column at 828.
    slab(pen, 420, 372, 350, 22, stone);
    shape(pen, trace('770,372 790,372 778,384 784,394 770,394'), stone);
    // A gable that has lost its right corner.
    shape(
      pen,
      trace('410,372 640,292 742,328 734,342 760,352 748,372'),
      linear(pen, 0, 292, 0, 372, [lighter(stone, 0.36), darker(stone, 0.12)]),
    );
    shape(pen, trace('470,364 640,306 716,334 706,350 720,364'), fade(darker(stone, 0.4), 0.5));
    glow(pen, 636, 344, 26, light, 0.5);
    column(pen, 300, 470, 668, 38, stone, true);
    column(pen, 980, 430, 662, 40, stone);
    column(pen, 1064, 560, 672, 38, stone, true);
    apart(pen, () => {
      pen.translate(930, 664);
      // About 82 degrees, so this column lies almost flat with its broken end to the right.
      pen.rotate(1.44);
      column(pen, 0, -70, 40, 32, stone, true);
    });
  },
  /** A wreck that leans on the sand. */
  wreck: (pen, { stone, light }) => {
    const wood = darker(stone, 0.25);
    // From here on, coordinates count from the middle of the hull, with negative y above it.
    pen.translate(650, 590);
    pen.rotate(-0.12);
    pen.scale(1.12, 1.12);
    // `trace` serves as a short way to write pairs: here a mast's x and its height, below a yard's
    // level as a share of that height and half its span. The mast of 230 has its upper yard at
    // 207.
    for (const [x, high] of trace('-118,230 16,300 136,190')) {
      stroke(
        pen,
        [
          [x, 0],
          [x + 8, -high],
        ],
        10,
        wood,
      );
      for (const [level, span] of trace('0.9,44 0.62,70')) {
        const y = -high * level;
        stroke(
          pen,
          [
            [x - span, y + 6],
            [x + span, y - 4],
          ],
          5,
          wood,
        );
        // Torn sails, lit through.
        blob(pen, [
          [x - span * 0.9, y + 8],
          [x - span * 0.5, y + high * 0.2],
          [x - span * 0.1, y + high * 0.13],
          [x + span * 0.4, y + high * 0.24],
          [x + span * 0.86, y],
        ]);
        pen.fillStyle = linear(pen, 0, y, 0, y + high * 0.24, [fade(lighter(stone, 0.35), 0.6), fade(stone, 0.2)]);
        pen.fill();
      }
      for (const to of [-190, 190])
        stroke(
          pen,
          [
            [x + 8, -high],
            [x + to * 0.55, -26],
          ],
          1.4,
          fade(wood, 0.8),
        );
    }
    // Drawn after the masts so that the hull hides their feet.
    const hull = trace('-262,-84 -236,-44 -150,-20 60,-16 170,-34 236,-104 262,-100 226,10 160,84 -160,84 -236,6');
    shape(pen, hull, linear(pen, 0, -100, 0, 84, [lighter(stone, 0.24), wood, darker(wood, 0.4)]));
    apart(pen, () => {
      pen.clip();
      for (let i = 0; i < 8; i++)
        stroke(
          pen,
          [
            [-262, -64 + i * 19],
            [-60, -6 + i * 16],
            [130, -12 + i * 16],
            [262, -90 + i * 22],
          ],
          2.2,
          fade(darker(wood, 0.6), 0.6),
        );
      // The hole that sank her.
      blob(pen, trace('70,20 96,4 124,16 130,46 104,62 78,50'));
      pen.fillStyle = darker(wood, 0.75);
      pen.fill();
    });
    for (let i = 0; i < 5; i++) glow(pen, -170 + i * 46, 16 + i * 2, 17, light, 0.55);
  },
  /** The dragon king's palace. */
  palace: (pen, { stone, light }) => {
    glow(pen, 640, 470, 420, light, 0.22);
    // The shift makes up for the scaling so that the middle stays put: 640 * 1.4 - 256 is 640
    // again.
    pen.translate(-256, 28);
    pen.scale(1.4, 1.4);
    palace(pen, 1280, 590, lighter(stone, 0.12));
  },
  /** Mountains of fire, with smoke above them. */
  vents: (pen, { stone, light }) => {
    const rock = darker(stone, 0.35);
    for (const [x, top, w] of [
      [520, 520, 120],
      [790, 500, 130],
      [350, 430, 190],
      [960, 390, 230],
    ] as const) {
      apart(pen, () => {
        pen.filter = 'blur(16px)';
        // Puffs grow and thin out as they rise: the first has a radius of 22 and an opacity of
        // 0.42, the fifth 74 and 0.18. An end angle of 7 is more than a full turn, so each circle
        // closes.
        for (let i = 0; i < 5; i++) {
          pen.beginPath();
          pen.arc(x + i * 13 - 8, top - 26 - i * 46, 22 + i * 13, 0, 7);
          pen.fillStyle = fade(darker(stone, 0.2), 0.42 - i * 0.06);
          pen.fill();
        }
      });
      glow(pen, x, top, w * 0.85, light, 0.85);
      const rim = trace(
        '-1.1,1 -0.62,0.56 -0.4,0.28 -0.24,0.02 -0.12,0.05 0,0 0.12,0.06 0.22,0 0.42,0.34 0.66,0.6 1.1,1',
      );
      // The rim is given in shares: across in widths from the middle, down from the top to 690.
      // For the first mountain -1.1,1 becomes 388,690.
      const slope = rim.map(([dx, dy]): Spot => [x + dx * w, top + dy * (690 - top)]);
      shape(pen, slope, linear(pen, x - w, 0, x + w, 0, [lighter(rock, 0.14), rock, darker(rock, 0.5)]));
      apart(pen, () => {
        pen.globalCompositeOperation = 'lighter';
        for (const [from, to] of trace('-0.1,-0.3 0,0.06 0.12,0.36')) {
          // Lava drifts from `from` to `to` while it falls, and arrives at the last point, as 0.72
          // * 1.4 is about 1. Odd points are nudged right and even ones left, which makes it wind.
          const run: Spot[] = [0, 0.22, 0.45, 0.72].map((down, i) => [
            x + w * (from + (to - from) * down * 1.4 + (i % 2 ? 0.035 : -0.02)),
            top + 6 + down * (690 - top),
          ]);
          // Three strokes over the same run, from broad and faint to thin and bright, make it glow
          // from within.
          stroke(pen, run, w * 0.1, fade(light, 0.16));
          stroke(pen, run, w * 0.035, fade(light, 0.75));
          stroke(pen, run, w * 0.014, fade('#fff4d0', 0.8));
        }
      });
      glow(pen, x, top + 4, w * 0.3, lighter(light, 0.4), 0.9);
    }
  },
  /** Clusters of giant crystals. */
  ice: (pen, { stone, haze, light }) => {
    glow(pen, 640, 480, 380, light, 0.24);
    const clear = lighter(stone, 0.2);
    const far = lighter(haze, 0.22);
    for (const [x, high, w, lean] of [
      [420, 210, 60, -0.3],
      [560, 270, 66, -0.06],
      [730, 250, 64, 0.1],
      [870, 200, 60, 0.3],
    ] as const)
      crystal(pen, x, 668, high, w, lean, far);
    // Later crystals cover earlier ones. These stand 8 lower than the far row and are painted over
    // it.
    for (const [x, high, w, lean] of [
      [470, 250, 74, -0.2],
      [836, 270, 76, 0.2],
      [600, 350, 92, -0.05],
      [700, 300, 84, 0.09],
      [400, 150, 56, -0.42],
      [530, 190, 60, -0.13],
      [770, 180, 62, 0.17],
      [916, 150, 56, 0.44],
      [648, 150, 64, 0.02],
    ] as const)
      crystal(pen, x, 676, high, w, lean, clear);
  },
} as const satisfies Record<string, (pen: Pen, tones: Tones) => void>;

/**
 * Taken from the keys, so a landmark added above is a valid name at once. `satisfies` checks the
 * entries without widening their names to `string`.
 */
export type Landmark = keyof typeof LANDMARKS;
