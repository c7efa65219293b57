/*
 * Builds the table on which the bonus coins lie, and two bursts of light. The cloth and the plate
 * of the total are drawn once and shared by every rig that board() returns. The plate and its glow
 * are separate parts at the same place, so that a clip can swell them together while the table
 * stays still. Both bursts call for a shake at frame 0 and end at alpha 0, so nothing of them
 * stays on the stage.
 */
import { apart, fade, glow, panel, radial, type Pen } from '../../kit';
import { flip } from '../../creatures/curve';
import { coin, GOLD } from '../../creatures/gold';
import { jewel } from '../../creatures/animals/turtle';
import { glint, volume } from '../../creatures/volume';
import { breathe, keys } from '../../rig/motion';
import { art, type Rig } from '../../rig/rig';
import { halo, sparkles } from '../../specials/light';
import { coarse } from '../coarse';
import { ingotPile } from '../ingot';
import { cloud } from '../shapes';

/** The stage's middle lies at the origin; the total stands here. */
const PLATE = { y: -194, w: 380, h: 86 } as const;
/** Above its right end the client has the button that ends the bonus. */
const TABLE = { x: -466, y: -184, w: 932, h: 430 } as const;
/**
 * -184 + 215 = 31: the table reaches further down than up, so its ornaments are mirrored about
 * this line and not about the origin.
 */
const MIDDLE = TABLE.y + TABLE.h / 2;

/**
 * Scales both ways alike; poses that should stretch set scaleX and scaleY themselves.
 */
const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });

/**
 * The clip lies 14 inside the table, which keeps colour and pattern off the frame. It needs apart
 * around it, so that what is drawn later is not cut as well.
 */
function felt(pen: Pen): void {
  apart(pen, () => {
    pen.beginPath();
    pen.roundRect(TABLE.x + 14, TABLE.y + 14, TABLE.w - 28, TABLE.h - 28, 34);
    pen.clip();
    pen.fillStyle = radial(pen, 0, -20, 520, ['#b3202a', [0.5, '#7a0c1a'], [1, '#33030c']]);
    pen.fillRect(-460, -240, 920, 480);
    // Old coins woven into the cloth.
    pen.lineWidth = 2;
    pen.strokeStyle = fade('#ff7a4a', 0.16);
    // Circles of radius 42 stand only 60 apart, so neighbours overlap and make the woven pattern.
    for (let x = -460; x <= 460; x += 60) {
      for (let y = -240; y <= 240; y += 60) {
        pen.beginPath();
        // 7 is more than a full turn of about 6.28, so the circle closes.
        pen.arc(x, y, 42, 0, 7);
        pen.stroke();
      }
    }
    glow(pen, 0, -40, 420, '#ff7a2a', 0.14);
  });
}

/**
 * The box is 12 wider than the table on each side and 16 higher above and below. The lowest coins
 * need that: 240 + 17 = 257, and the box ends at 262.
 */
const table = coarse(1.5, -478, TABLE.y - 16, 956, TABLE.h + 32, (pen) => {
  panel(pen, TABLE, { skin: { top: '#8f1420', bottom: '#3a040c', frame: '#ffc53a' }, radius: 46, rim: 15 });
  felt(pen);
  for (const side of [-1, 1]) {
    for (const y of [-1, 1]) {
      cloud(pen, side * 424, MIDDLE + y * 183, 34, GOLD);
      jewel(pen, side * 452, MIDDLE + y * 119, 6, '#3ad0ff');
    }
    coin(pen, side * 366, 240, 17, 0.9);
    coin(pen, side * 334, 246, 12, 0.6);
    glint(pen, side * 300, TABLE.y + 6, 12);
  }
  apart(pen, () => {
    pen.translate(0, 236);
    ingotPile(pen, 30);
  });
});

const plate = art(-230, -66, 460, 132, (pen) => {
  for (const side of [-1, 1]) {
    // From the back to the front: the outermost layer comes first, and each smaller one covers
    // part of it. The layers start at x 160, where the panel, 190 to each side, later hides their
    // ends.
    for (let i = 2; i >= 0; i--) {
      volume(
        pen,
        flip(side, `160,${-24 + i * 8} ${214 + i * 3},${-30 + i * 15} ${200 + i * 3},${6 + i * 10} 160,${18 + i * 3}`),
        GOLD,
        { gloss: 0.8 },
      );
    }
  }
  panel(
    pen,
    { x: -PLATE.w / 2, y: -PLATE.h / 2, w: PLATE.w, h: PLATE.h },
    { skin: { top: '#5a1030', bottom: '#1c0212', frame: '#ffe08a' }, radius: 40, rim: 9 },
  );
  jewel(pen, 0, -42, 9, '#ff3a3a');
});

/** The cloth on which the coins lie, with the plate of the total at its head. */
export const board = (): Rig => ({
  name: 'Board',
  frameRate: 30,
  parts: [
    { name: 'Table', ...table },
    { name: 'Glow', at: [0, PLATE.y], scale: 6, add: true, art: halo(40, '#ffb52a') },
    { name: 'Plate', at: [0, PLATE.y], art: plate },
  ],
  clips: {
    idle: { frames: 60, moves: { Glow: breathe(0.08) } },
    animation: {
      frames: 24,
      moves: {
        Plate: keys([0, grow(1)], [0.25, grow(1.16)], [0.5, grow(0.97)], [0.7, grow(1.03)], [1, {}]),
        Glow: keys([0, grow(1)], [0.3, grow(1.7)], [1, {}]),
      },
    },
  },
});

/** Something has been added to the total. */
export const totalHit = (): Rig => ({
  name: 'FX_WinBorad_Hit',
  frameRate: 30,
  parts: [
    { name: 'Flash', scale: 6.3, add: true, art: halo(40, '#fff0a0', 1) },
    { name: 'Sparks', scale: 3.3, add: true, art: sparkles(60, '#ffe27a', 16) },
  ],
  clips: {
    newAnimation: {
      frames: 18,
      events: { 0: 'Shake' },
      moves: {
        Flash: keys(
          [0, { scaleX: 0.4, scaleY: 0.2 }],
          [0.2, { scaleX: 1.1, scaleY: 0.6 }],
          [1, { scaleX: 1.3, scaleY: 0.5, alpha: 0 }],
        ),
        Sparks: keys([0, grow(0.2)], [1, { scaleX: 1.5, scaleY: 0.9, alpha: 0 }]),
      },
    },
  },
});

/** The multiplier has come to rest. */
export const numberHit = (): Rig => ({
  name: 'FX_Number',
  frameRate: 30,
  parts: [
    { name: 'Flash', scale: 11.4, add: true, art: halo(40, '#fff0a0', 1) },
    { name: 'Sparks', scale: 5.3, add: true, art: sparkles(70, '#ffd24a', 20) },
  ],
  clips: {
    animation: {
      frames: 30,
      events: { 0: 'Shake' },
      moves: {
        Flash: keys([0, grow(0.3)], [0.15, grow(1)], [0.6, { ...grow(1.2), alpha: 0 }], [1, { alpha: 0 }]),
        Sparks: keys([0, grow(0.2)], [0.5, grow(1.1)], [1, { ...grow(1.5), alpha: 0 }]),
      },
    },
  },
});
