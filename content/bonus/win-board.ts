/*
 * Paints the boards that announce a win, and the words that go with them. Both boards share one
 * painter and differ in skin and in where the field's edges lie; the ornaments are placed from
 * those edges and follow when they move. Painting runs from back to front, so the order of the
 * calls decides what covers what.
 */
import { apart, caption, CAPTIONS, fade, glow, panel, picture, radial, type Canvas, type Pen, type Skin } from '../kit';
import { flip } from '../creatures/curve';
import { coin, GOLD } from '../creatures/gold';
import { jewel } from '../creatures/animals/turtle';
import { glint, stroke, volume } from '../creatures/volume';
import { ingotPile } from './ingot';
import { cloud } from './shapes';

const SIZE = { w: 900, h: 500 } as const;

const RED: Skin = { top: '#d8281f', bottom: '#5a0614', frame: '#ffc53a' };
const PURPLE: Skin = { top: '#9a3ae0', bottom: '#2a0660', frame: '#ffd76a' };

function rays(pen: Pen, y: number): void {
  apart(pen, () => {
    // For the plain board y is 45, which leaves 205 to the nearer edge; the rays then reach about
    // 203 up and down, and 440 to each side of a half width of 450.
    pen.translate(0, y);
    // It ends within the picture.
    pen.scale(1, (SIZE.h / 2 - Math.abs(y)) / 445);
    for (let i = 0; i < 18; i++) {
      pen.beginPath();
      pen.moveTo(0, 0);
      // Each ray fills 8.4 of its 20 degrees. Its colour is gone at 430, before the shape ends at
      // 440, so no edge shows.
      pen.arc(0, 0, 440, (i / 18) * 2 * Math.PI, ((i + 0.42) / 18) * 2 * Math.PI);
      pen.closePath();
      pen.fillStyle = radial(pen, 0, 0, 430, [fade('#ffd24a', 0.5), fade('#ffd24a', 0)]);
      pen.fill();
    }
    glow(pen, 0, 0, 430, '#ff9a1a', 0.7);
  });
}

/** A knot of red cord with its tassel. */
function knot(pen: Pen, x: number, y: number): void {
  // Dark, thick strands come first, the thin bright ones lie on them, and the knot and its gold
  // collar then hide the upper ends.
  for (const dx of [-9, -3, 3, 9])
    stroke(
      pen,
      [
        [x + dx * 0.4, y + 26],
        [x + dx, y + 92],
      ],
      4,
      '#a80f1a',
    );
  for (const dx of [-6, 0, 6])
    stroke(
      pen,
      [
        [x + dx * 0.4, y + 26],
        [x + dx, y + 90],
      ],
      2,
      '#ff5a3a',
    );
  volume(
    pen,
    [
      [x, y - 26],
      [x + 24, y],
      [x, y + 26],
      [x - 24, y],
    ],
    '#e8202a',
    { hard: true },
  );
  volume(
    pen,
    [
      [x, y - 13],
      [x + 12, y],
      [x, y + 13],
      [x - 12, y],
    ],
    GOLD,
    { hard: true },
  );
  volume(
    pen,
    [
      [x - 8, y + 24],
      [x + 8, y + 24],
      [x + 6, y + 36],
      [x - 6, y + 36],
    ],
    GOLD,
    { hard: true },
  );
}

/** `top` and `foot` are the field's edges, seen from the picture's middle. */
function board(top: number, foot: number, skin: Skin): Canvas {
  return picture(SIZE.w, SIZE.h, (pen) => {
    pen.translate(SIZE.w / 2, SIZE.h / 2);
    rays(pen, (top + foot) / 2);
    // Painted before the panel, whose edge at 330 covers the inner part of each knot.
    for (const side of [-1, 1]) knot(pen, side * 322, top + 26);
    panel(pen, { x: -330, y: top, w: 660, h: foot - top }, { skin, radius: 44, rim: 13 });
    for (const side of [-1, 1]) {
      for (const y of [top + 24, foot - 24]) jewel(pen, side * 304, y, 7, '#3ad0ff');
      cloud(pen, side * 258, foot - 6, 34, GOLD);
      for (const [x, y, size, tilt] of [
        [318, 4, 22, 0.9],
        [286, 20, 17, 0.65],
        [344, 18, 15, 1],
      ] as const)
        coin(pen, side * x, foot + y - 8, size, tilt);
      volume(pen, flip(side, `60,${top + 8} 150,${top - 12} 206,${top + 2} 150,${top + 12}`), GOLD, { gloss: 0.9 });
    }
    // The pile sits on the upper edge. Its shift must not last, since the glints below count from
    // the picture's middle again.
    apart(pen, () => {
      pen.translate(0, top - 6);
      ingotPile(pen, 34);
    });
    glint(pen, -232, top + 8, 16);
    glint(pen, 250, foot - 12, 12);
  });
}

/**
 * This field is 206 high and centred 45 below the middle; the multiplied one is 224 high and
 * centred 20 above it.
 */
export const plainBoard = () => board(-58, 148, RED);
export const multipliedBoard = () => board(-132, 92, PURPLE);

export const wonWords = () =>
  picture(420, 84, (pen) => {
    const style = { size: 48, ...CAPTIONS.gold, outlineWidth: 4.5, spacing: 8 };
    caption(pen, '恭喜获得', 210, 42, { ...style, shadow: { colour: '#000000b0', blur: 6, y: 3 } });
    for (const side of [-1, 1]) {
      // The points are mirrored around zero first and only then moved to the centre of the words;
      // the other way round, the left one would land outside the picture.
      volume(
        pen,
        flip(side, '128,0 150,-5 196,0 150,5').map(([x, y]) => [x + 210, y + 42]),
        GOLD,
        { lineWidth: 1.6 },
      );
    }
  });
