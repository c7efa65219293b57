/*
 * Draws line icons on the caller's pen, each picked by its key in the table at the end. An icon
 * hands its drawing to a helper that runs it twice, in broad dark lines and then in thinner white
 * ones. Line width and stroke colour stay changed on the pen afterwards.
 */
import type { Pen } from '../kit';
import { type Spot, trace } from '../creatures/curve';

/** Line icons around the origin, about 40 units wide. */
const strokes = (pen: Pen, draw: () => void) => {
  // The dark pass has to come first: white then covers its middle and leaves (11 - 5.6) / 2 = 2.7
  // units of edge on each side. As `draw` runs twice, it must undo any shift of the pen, or the
  // second pass would land elsewhere.
  for (const [width, colour] of [
    [11, '#0b1e3c'],
    [5.6, '#ffffff'],
  ] as const) {
    pen.lineWidth = width;
    pen.strokeStyle = colour;
    draw();
  }
};

const path = (pen: Pen, points: readonly Spot[], close = false) => {
  pen.beginPath();
  for (const point of points) pen.lineTo(...point);
  if (close) pen.closePath();
  pen.stroke();
};

/**
 * The default end of 7 lies past a full turn of about 6.28, which gives a whole circle.
 */
const arc = (pen: Pen, radius: number, from = 0, to = 7, x = 0, y = 0) => {
  pen.beginPath();
  pen.arc(x, y, radius, from, to);
  pen.stroke();
};

const horn = (pen: Pen) => path(pen, trace('-18,-6 -10,-6 0,-15 0,15 -10,6 -18,6'), true);

export const ICONS = {
  lock: (pen) =>
    strokes(pen, () => {
      pen.save();
      pen.translate(0, -7);
      arc(pen, 13);
      for (const [x, y] of trace('0,-1 1,0 0,1 -1,0'))
        path(pen, [
          [x * 9, y * 9],
          [x * 20, y * 20],
        ]);
      pen.restore();
    }),
  auto: (pen) =>
    strokes(pen, () => {
      pen.save();
      pen.translate(0, -7);
      arc(pen, 15, 0.5, 2.9);
      // The first arc half a turn further on: 0.5 + 3.14 = 3.64. The arrowheads sit at the ends of
      // the two arcs.
      arc(pen, 15, 3.64, 6.04);
      path(pen, trace('9,12 14,6 19,12'));
      path(pen, trace('-9,-12 -14,-6 -19,-12'));
      pen.restore();
    }),
  menu: (pen) =>
    strokes(pen, () =>
      [-12, 0, 12].forEach((y) =>
        path(pen, [
          [-18, y],
          [16, y],
        ]),
      ),
    ),
  bet: (pen) =>
    strokes(pen, () => {
      path(pen, trace('-20,0 -6,0'));
      path(pen, trace('6,0 20,0'));
      path(pen, trace('13,-7 13,7'));
    }),
  back: (pen) => strokes(pen, () => path(pen, trace('8,-17 -10,0 8,17'))),
  sound: (pen) =>
    strokes(pen, () => {
      horn(pen);
      arc(pen, 10, -0.8, 0.8, 2);
      arc(pen, 19, -0.8, 0.8, 2);
    }),
  mute: (pen) =>
    strokes(pen, () => {
      horn(pen);
      path(pen, trace('9,-7 22,7'));
      path(pen, trace('22,-7 9,7'));
    }),
  home: (pen) =>
    strokes(pen, () => {
      path(pen, trace('4,-18 -16,-18 -16,18 4,18'));
      path(pen, trace('-4,0 20,0'));
      path(pen, trace('11,-9 20,0 11,9'));
    }),
  help: (pen) =>
    strokes(pen, () => {
      pen.beginPath();
      pen.moveTo(-10, -8);
      pen.bezierCurveTo(-10, -24, 12, -22, 10, -8);
      pen.bezierCurveTo(9, -1, 0, 0, 0, 8);
      pen.stroke();
      path(pen, trace('0,18 0,18.1'));
    }),
} as const satisfies Record<string, (pen: Pen) => void>;

export type IconName = keyof typeof ICONS;
