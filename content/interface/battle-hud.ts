/*
 * Draws the controls and boards of the battle screen, each function returning a new canvas and
 * keeping nothing between calls. Colours come mostly from the theme passed in, so the same shapes
 * serve every theme. Pictures are built from back to front: glows first, then bodies, then marks.
 * Where lines need an edge, a wide dark stroke is laid down before a narrower light one.
 */
import {
  apart,
  bevel,
  button,
  caption,
  CAPTIONS,
  darker,
  downwards,
  glow,
  lighter,
  panel,
  picture,
  roundBox,
  SKINS,
  type Canvas,
  type Pen,
} from '../kit';
import { coin } from '../creatures/gold';
import { volume } from '../creatures/volume';
import type { Theme } from './theme';
import { flip, trace } from '../creatures/curve';

/** Pictures that the client fits into boxes are drawn at twice their box. */
const fine = (w: number, h: number, draw: (pen: Pen) => void): Canvas =>
  picture(w * 2, h * 2, (pen) => {
    // From here on the painter works in the units of the box: a 68 by 63 button becomes a picture
    // of 136 by 126, with no change to its numbers.
    pen.scale(2, 2);
    draw(pen);
  });

export const betButton = (theme: Theme, sign: '+' | '-', pressed = false) =>
  fine(68, 63, (pen) => {
    const size = 56;
    // Centres the button across the box: x is 6, so its middle is at 34, and with y 3 at 31 down.
    // Glow and sign use that same point.
    const x = (68 - size) / 2;
    glow(pen, 34, 31, 32, theme.light, 0.3);
    button(
      pen,
      { x, y: 3, w: size, h: size },
      { skin: theme.panel, radius: 18, rim: 4, state: pressed ? 'down' : 'up' },
    );
    apart(pen, () => {
      // All outlines are drawn before any filling. If each bar were finished in turn, the outline
      // of the upright one would cut across the flat one in the plus sign.
      for (const upright of sign === '+' ? [false, true] : [false]) {
        pen.beginPath();
        const [w, h] = upright ? [9, 30] : [30, 9];
        pen.roundRect(34 - w / 2, 31 - h / 2, w, h, 3.5);
        pen.lineWidth = 5;
        pen.strokeStyle = '#3d1c00';
        pen.stroke();
      }
      // The same bars again, now filled, which also covers the inner half of the outlines.
      for (const upright of sign === '+' ? [false, true] : [false]) {
        pen.beginPath();
        const [w, h] = upright ? [9, 30] : [30, 9];
        pen.roundRect(34 - w / 2, 31 - h / 2, w, h, 3.5);
        // The gradient runs from 16 to 46, the full height of the upright bar, for both bars, so
        // their colours agree where they cross.
        pen.fillStyle = downwards(pen, { y: 16, h: 30 }, ['#fffbe0', '#ffd95e', '#f0960f']);
        pen.fill();
      }
    });
  });

/** Behind the digits of a seat's bet. */
export const betBoard = (theme: Theme, own: boolean) =>
  fine(106, 38, (pen) =>
    panel(
      pen,
      { x: 1, y: 1, w: 104, h: 36 },
      { skin: own ? theme.deep : { ...theme.deep, frame: '#8ea6bd' }, radius: 17, rim: own ? 4 : 3 },
    ),
  );

export const creditBoard = (theme: Theme) =>
  fine(200, 44, (pen) => panel(pen, { x: 1, y: 1, w: 198, h: 42 }, { skin: theme.deep, radius: 20, rim: 4 }));

export const boardCoin = () =>
  picture(78, 84, (pen) => {
    // At three times the size the coin's centre (13, 14) lands on (39, 42), the middle of the
    // picture, with a radius of 34.5.
    pen.scale(3, 3);
    coin(pen, 13, 14, 11.5);
  });

/**
 * The base under a cannon, its foot at the picture's lower edge. The picture is `w` x `h` units with the cannon's
 * pivot 35 above that edge.
 */
export function gunSeat(theme: Theme, w = 168, h = 72): Canvas {
  return picture(w, h, (pen) => {
    // Puts the origin on the cannon's pivot. The lower edge is then at y 35, whatever h is.
    pen.translate(w / 2, h - 35);
    // Narrows the base for small widths but never widens it: w 84 gives 0.5, w 200 stays at 1.
    // Heights don't change, so the foot stays on the edge.
    pen.scale(Math.min(1, w / 168), 1);
    const { frame } = theme.panel;
    glow(pen, 0, 14, 70, theme.light, 0.4);
    // One outline, mirrored for the left side. The side parts come before the middle one, which
    // covers their inner ends.
    for (const side of [-1, 1]) {
      volume(pen, flip(side, '30,4 52,-4 74,6 80,22 70,33 30,33'), theme.panel.top);
      volume(pen, flip(side, '44,-2 58,-22 70,-20 64,4'), frame, { gloss: 0.9 });
    }
    volume(pen, trace('-50,33 -46,6 -28,-12 0,-18 28,-12 46,6 50,33'), theme.panel.top, {
      marks: (inner) => {
        // Seven ribs that fan out towards the foot: the outermost runs from 18 at the top to 54 at
        // the bottom, the middle one straight down.
        for (let i = -3; i <= 3; i++) {
          inner.beginPath();
          inner.moveTo(i * 6, -20);
          inner.lineTo(i * 18, 36);
          inner.lineWidth = 1.6;
          inner.strokeStyle = darker(theme.panel.bottom, 0.3);
          inner.stroke();
        }
      },
    });
    volume(pen, trace('-30,8 -20,-8 0,-13 20,-8 30,8 18,19 -18,19'), theme.deep.bottom, { line: darker(frame, 0.5) });
    bevel(pen, { x: -76, y: 24, w: 152, h: 10 }, 5, 4, frame);
    glow(pen, 0, 4, 20, theme.light, 0.5);
  });
}

/** The word on a mode button. Lit words are gold. */
export const modeWord = (word: string, lit: boolean, size = 17) =>
  picture(size * 2.6 + 8, size + 10, (pen) =>
    caption(pen, word, pen.canvas.width / 2, pen.canvas.height / 2, {
      size,
      ...(lit ? CAPTIONS.gold : CAPTIONS.white),
    }),
  );

/** The room's title board, its middle at the screen's top edge. */
export const tableBoard = (theme: Theme) =>
  picture(176, 52, (pen) => {
    // The outline starts at y -12, above the picture, so its top line is cut off and the board
    // seems to hang from the screen's edge.
    volume(pen, trace('2,-12 174,-12 168,26 150,44 88,50 26,44 8,26'), theme.deep.top, {
      line: darker(theme.deep.frame, 0.2),
      lineWidth: 5,
      gloss: 0.2,
    });
    // A thin light line inside the border. It too starts at the top edge, and is left open there.
    pen.strokeStyle = lighter(theme.deep.frame, 0.3);
    pen.lineWidth = 1.6;
    pen.beginPath();
    pen.moveTo(9, 0);
    pen.quadraticCurveTo(10, 34, 34, 41);
    pen.quadraticCurveTo(88, 50, 142, 41);
    pen.quadraticCurveTo(166, 34, 167, 0);
    pen.stroke();
  });

/** A frame to be stretched, its borders 17 above, 8 right, 18 below and 8 left. */
export const roomFrame = (theme: Theme) =>
  picture(48, 40, (pen) => panel(pen, { x: 1, y: 1, w: 46, h: 38 }, { skin: theme.deep, radius: 8, rim: 3 }));

export const roomWord = (word: string) =>
  picture(100, 20, (pen) => caption(pen, word, 50, 10, { size: 15, ...CAPTIONS.gold, outlineWidth: 2.4 }));

/** Bars of the connection's strength, 0 to 3. */
export const signalBars = (level: number) =>
  picture(22, 18, (pen) => {
    // One colour for all lit bars, chosen by the level. The level must be a whole number from 0 to
    // 3, as there is no colour for others.
    const colour = (['#ff4a3a', '#ffa51f', '#c8e83a', '#4ae86a'] as const)[level]!;
    for (let i = 0; i < 4; i++) {
      // The bars are 5, 8.4, 11.8 and 15.2 high and share a foot at y 17, so the tallest still
      // ends 1.8 below the top.
      const h = 5 + i * 3.4;
      roundBox(pen, { x: 2 + i * 4.8, y: 17 - h, w: 3.8, h }, 1);
      pen.lineWidth = 1.4;
      pen.strokeStyle = '#041a30';
      pen.stroke();
      // The comparison includes the level itself, so level 0 still lights one bar, in red, and
      // level 3 lights all four.
      pen.fillStyle = i <= level ? colour : '#5a7088';
      pen.fill();
    }
  });

/** A ring with cross hairs for the locked fish. */
export const reticle = () =>
  picture(120, 120, (pen) => {
    pen.translate(60, 60);
    glow(pen, 0, 0, 58, '#ff5a2a', 0.35);
    // Three passes over the same lines, from wide and dark to narrow and light, so each leaves an
    // edge of the last one showing. The order can't be turned round.
    for (const [width, colour] of [
      [8, '#5a0a00'],
      [4, '#ff6a2a'],
      [1.6, '#ffe6b0'],
    ] as const) {
      pen.lineWidth = width;
      pen.strokeStyle = colour;
      for (let i = 0; i < 4; i++) {
        pen.beginPath();
        // Each quarter stops 0.28 radians short at both ends. That leaves gaps of about 32 degrees
        // on the axes, through which the cross hairs pass.
        pen.arc(0, 0, 42, (i * Math.PI) / 2 + 0.28, ((i + 1) * Math.PI) / 2 - 0.28);
        pen.stroke();
        pen.beginPath();
        // A hair runs from 28 to 54 from the middle, across the ring's radius of 42, and leaves
        // the centre free for the fish.
        pen.moveTo(Math.cos((i * Math.PI) / 2) * 28, Math.sin((i * Math.PI) / 2) * 28);
        pen.lineTo(Math.cos((i * Math.PI) / 2) * 54, Math.sin((i * Math.PI) / 2) * 54);
        pen.stroke();
      }
    }
  });

/** The name under a paid cannon's button. On phones it is tiny: what reads best there is one light colour on a dark edge. */
export const cannonWord = (word: string, off = false) =>
  picture(84, 26, (pen) =>
    caption(pen, word, 42, 13, {
      size: 19,
      fill: [off ? '#c3ccd4' : '#ffffff'],
      outline: '#04142c',
      outlineWidth: 2.5,
      maxWidth: 84,
    }),
  );

export const closeButton = () =>
  picture(52, 52, (pen) => {
    button(pen, { x: 3, y: 3, w: 46, h: 46 }, { skin: SKINS.red, radius: 23, rim: 4 });
    // The dark cross is 9 wide and the white one 5, which leaves a dark edge of 2 on either side.
    for (const [width, colour] of [
      [9, '#5a0a10'],
      [5, '#ffffff'],
    ] as const) {
      pen.lineWidth = width;
      pen.strokeStyle = colour;
      // The sign mirrors the stroke about x 26, the button's middle: one runs from 18 to 34, the
      // other from 34 to 18.
      for (const side of [-1, 1]) {
        pen.beginPath();
        pen.moveTo(26 - side * 8, 18);
        pen.lineTo(26 + side * 8, 34);
        pen.stroke();
      }
    }
  });
