import { apart, caption, CAPTIONS, glow, panel, picture, radial } from '../kit';
import { coin } from '../creatures/gold';
import { glint, volume } from '../creatures/volume';
import { flip, trace } from '../creatures/curve';
import { keys, spin } from '../rig/motion';
import { art, type Rig } from '../rig/rig';
import { rays, sparkles } from './light';
import { twice } from './twice';

/** Where the number's upper edge lies, so that it stands in the middle of the board. */
const NUMBER_TOP = -50;

const board = () =>
  art(-380, -120, 760, 240, (pen) => {
    apart(pen, () => {
      pen.scale(1, 0.34);
      glow(pen, 0, 0, 370, '#ffc83a', 0.7);
    });
    // Wings of shell at both ends.
    for (const side of [-1, 1]) {
      for (let i = 3; i >= 0; i--) {
        volume(
          pen,
          flip(
            side,
            `${286 + i * 14},${-52 + i * 10} ${344 + i * 6},${-40 + i * 14} ${330 - i * 4},${4 + i * 12} 280,${30 + i * 6}`,
          ),
          '#ffbe2b',
          { gloss: 0.8 },
        );
      }
    }
    panel(
      pen,
      { x: -310, y: -74, w: 620, h: 148 },
      { skin: { top: '#c8241f', bottom: '#4a0614', frame: '#ffc53a' }, radius: 60, rim: 12 },
    );
    for (const side of [-1, 1]) {
      for (const [x, y, size, tilt] of [
        [286, 66, 19, 0.9],
        [258, 78, 15, 0.7],
        [312, 76, 15, 1],
      ] as const) {
        coin(pen, side * x, y, size, tilt);
      }
    }
    glint(pen, -250, -58, 14);
    glint(pen, 236, -62, 10);
    volume(pen, trace('-26,-88 0,-104 26,-88 18,-66 -18,-66'), '#ffbe2b');
  });

/** The board with a prize on it. The client darkens the stage behind it and writes the caption and the number. */
export const creditBoard = (): Rig => {
  const spring = keys(
    [0, { scaleX: 0.1, scaleY: 0.1 }],
    [0.13, { scaleX: 1.16, scaleY: 1.16 }],
    [0.2, { scaleX: 0.96, scaleY: 0.96 }],
    [0.26, {}],
    [1, {}],
  );
  return {
    name: 'CreditEnd',
    frameRate: 30,
    parts: [
      { name: 'Mask' },
      { name: 'Rays', scale: 3.6, add: true, art: rays(100, '#ffcf4a', 16) },
      { name: 'Board', art: board() },
      { name: 'Sparks', add: true, scale: 2.2, art: sparkles(130, '#ffe27a', 18) },
      { name: 'MSG', parent: 'Board', at: [0, -98], scale: 0.5 },
      { name: 'FNT', parent: 'Board', at: [0, NUMBER_TOP] },
    ],
    clips: {
      newAnimation: {
        frames: 60,
        moves: {
          Board: spring,
          Rays: spin(0.2),
          Sparks: keys(
            [0, { scaleX: 0.3, scaleY: 0.3 }],
            [0.5, { scaleX: 1.2, scaleY: 1.2, alpha: 0 }],
            [1, { alpha: 0 }],
          ),
        },
      },
    },
  };
};

export const creditWords = () =>
  twice(300, 64, (pen) =>
    caption(pen, '恭喜获得', 150, 32, {
      size: 44,
      ...CAPTIONS.gold,
      outlineWidth: 5,
      shadow: { colour: '#000a1ed0', blur: 6, y: 3 },
    }),
  );

/** Darkness that the client stretches over the game's stage. It ends softly: screens are wider than that. */
export const softMask = () =>
  picture(192, 108, (pen) => {
    pen.scale(1, 108 / 192);
    pen.fillStyle = radial(pen, 96, 96, 96, ['#000000', [0.4, '#000000d0'], [0.75, '#00000050'], '#00000000']);
    pen.fillRect(0, 0, 192, 192);
  });
