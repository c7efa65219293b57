/*
 * Builds the machine in whose window a multiplier is found. Its parts lie in layers: the back, the
 * doors, the three teasing numbers, then the frame, which covers their edges. In drops the
 * machine, shows the numbers on the shut doors and opens these at the end; Idle and Out keep doors
 * and numbers hidden, so the window stays open. The times of In are given as frames and turned
 * into shares by at(), so that its motions and its shakes can be matched.
 */
import { apart, linear, panel, type Pen } from '../../kit';
import { flip } from '../../creatures/curve';
import { lamp } from '../../creatures/fish/fish-paint';
import { coin, GOLD } from '../../creatures/gold';
import { jewel } from '../../creatures/animals/turtle';
import { glint, volume } from '../../creatures/volume';
import { breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Motion, type Pose, type Rig } from '../../rig/rig';
import { halo, rays, sparkles } from '../../specials/light';
import { coarse } from '../coarse';
import { cloud } from '../shapes';
import { multiplier } from './words';

/** The window behind which the multipliers roll. */
const WINDOW = { w: 580, h: 240 } as const;
/**
 * The length of In, about 6.3 seconds at 30 frames a second. Because at() divides by it, a longer
 * clip keeps the earlier moments at their frames and only adds time at the end.
 */
const FRAMES = 188;

/**
 * Keys take shares of a clip while events take frames: at(166) is about 0.883. It holds for In
 * only, as the other clips have other lengths.
 */
const at = (frame: number) => frame / FRAMES;
const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
const GONE: Pose = { alpha: 0 };

/**
 * Reaches 8 beyond the window on every side, so no gap shows at the frame's inner edge.
 */
const back = coarse(4, -300, -130, 600, 260, (pen) => {
  pen.fillStyle = linear(pen, 0, -130, 0, 130, ['#0a0214', [0.5, '#4a1048'], [1, '#0a0214']]);
  pen.fillRect(-298, -128, 596, 256);
});

/**
 * One of two sets that fill the same row of places by turns, the even ones pale and the odd ones
 * orange. They are separate parts so that they can blink against each other.
 */
function lamps(odd: boolean): ReturnType<typeof coarse> {
  return coarse(3, -336, -194, 672, 388, (pen) => {
    const edge = (x: number, y: number, i: number) => {
      if (i % 2 === (odd ? 1 : 0)) lamp(pen, x, y, 7, odd ? '#ff9a3a' : '#fff2a0');
    };
    for (let i = 0; i < 16; i++) for (const side of [-1, 1]) edge(-292 + i * 39, side * 140, i);
    // The sides count from 1, so each column begins and ends with a lamp of the odd set, and at
    // the left corners the colours go on changing by turns.
    for (let i = 0; i < 7; i++) for (const side of [-1, 1]) edge(side * 311, -102 + i * 34, i + 1);
  });
}

/** A frame around the window: whatever rolls there goes on behind its edges. */
const frame = coarse(1.5, -360, -230, 720, 460, (pen) => {
  for (const side of [-1, 1]) {
    for (let i = 3; i >= 0; i--) {
      volume(
        pen,
        flip(side, `300,${-84 + i * 30} ${352 + (i % 2) * 4},${-96 + i * 38} 346,${-52 + i * 38} 300,${-36 + i * 30}`),
        GOLD,
        { gloss: 0.8 },
      );
    }
  }
  apart(pen, () => {
    // Both rectangles are in one path, and under the even-odd rule the inner one counts as
    // outside. The panel is thus painted around the window and leaves it open.
    pen.beginPath();
    pen.rect(-400, -300, 800, 600);
    pen.rect(-WINDOW.w / 2, -WINDOW.h / 2, WINDOW.w, WINDOW.h);
    pen.clip('evenodd');
    panel(
      pen,
      { x: -334, y: -160, w: 668, h: 366 },
      { skin: { top: '#e0302a', bottom: '#6a0818', frame: '#ffc53a' }, radius: 40, rim: 11 },
    );
  });
  // Drawn after the clip has ended, as half of this line lies inside the window and would be cut
  // off.
  pen.lineWidth = 6;
  pen.strokeStyle = '#ffd25a';
  pen.strokeRect(-WINDOW.w / 2, -WINDOW.h / 2, WINDOW.w, WINDOW.h);
  for (const side of [-1, 1]) {
    cloud(pen, side * 270, 204, 34, GOLD);
    coin(pen, side * 322, 206, 18, 0.85);
    jewel(pen, side * 316, -146, 8, '#3ad0ff');
  }
  glint(pen, -200, -158, 14);
});

/** Hangs on the window's edge, and folds towards it. */
const door = (side: 1 | -1) =>
  coarse(1.5, side > 0 ? -292 : -2, -122, 294, 244, (pen: Pen) => {
    // A part shrinks towards its origin, so the door's outer edge must lie at 0: the right door
    // hangs at x 290 and reaches from -290 to 0, the left one hangs at -290 and reaches from 0 to
    // 290. Shut, they meet in the middle.
    const x = side > 0 ? -290 : 0;
    panel(
      pen,
      { x, y: -120, w: 290, h: 240 },
      { skin: { top: '#c8241f', bottom: '#5a0614', frame: '#ffc53a' }, radius: 12, rim: 8 },
    );
    for (let row = 0; row < 3; row++) {
      // Studs stand 44, 111, 178 and 245 from the door's left edge. Their six corners are one
      // radian apart, which nearly fills the turn of 6.28.
      for (let column = 0; column < 4; column++)
        volume(
          pen,
          [0, 1, 2, 3, 4, 5].map(
            (k) => [x + 44 + column * 67 + 11 * Math.cos(k), -74 + row * 74 + 11 * Math.sin(k)] as const,
          ),
          GOLD,
          { gloss: 0.9, lineWidth: 1.6 },
        );
    }
  });

/**
 * The image is fetched once for each number and not again with each drawing.
 */
const word = (times: number): Art => {
  const image = multiplier(times);
  return art(-100, -70, 200, 140, (pen) => pen.drawImage(image, -100, -70, 200, 140));
};

/** The numbers call for attention one after the other while the doors are shut. */
const teaser =
  (from: number): Motion =>
  (share) => {
    // Frames since this number's turn began; the three begin at 52, 80 and 108.
    const age = share * FRAMES - from;
    // After frame 166 the doors open, so the numbers must be gone; without this the alpha below
    // would turn negative.
    if (age < 0 || share > at(166)) return GONE;
    const pop = Math.min(1, age / 6);
    // Pops up within 6 frames, too large at first, and settles by frame 12 into a pulse of 5
    // percent. At age 6 the scale is 1.175 times 1.05, about 1.23. The alpha falls over the last 8
    // frames: at frame 162 it is 4 / 8.
    return {
      ...grow(pop * (1.35 - 0.35 * Math.min(1, age / 12)) * (1 + 0.05 * Math.sin(age / 4))),
      alpha: Math.min(1, (166 - share * FRAMES) / 8),
    };
  };

/**
 * Stays shut until the numbers have faded, then narrows to a sliver in the last 22 frames,
 * together with the second shake at 168 and the flash at 170.
 */
const fold: Motion = keys([0, {}], [at(166), {}], [1, { scaleX: 0.02, alpha: 0.6 }]);
/**
 * Changes between 0.15 and 1 in 24 steps of nearly 8 frames. A set that is late by 1 is bright
 * while the other is dim.
 */
const blink =
  (late: number): Motion =>
  (share) => ({ alpha: (Math.floor(share * 24 + late) % 2) * 0.85 + 0.15 });

/** The machine that finds a multiplier. */
export const machine = (): Rig => ({
  name: 'Bonus_Multiple',
  frameRate: 30,
  parts: [
    { name: 'Rays', scale: 4.6, add: true, art: rays(110, '#ff8a2a', 16, 0.14) },
    { name: 'Machine', bare: true },
    { name: 'Back', parent: 'Machine', ...back },
    { name: 'Left', parent: 'Machine', at: [-WINDOW.w / 2, 0], ...door(-1) },
    { name: 'Right', parent: 'Machine', at: [WINDOW.w / 2, 0], ...door(1) },
    { name: 'Times3', parent: 'Machine', at: [-186, 0], art: word(3) },
    { name: 'Times7', parent: 'Machine', at: [0, 0], art: word(7) },
    { name: 'Times10', parent: 'Machine', at: [186, 0], art: word(10) },
    { name: 'Frame', parent: 'Machine', ...frame },
    { name: 'LampsA', parent: 'Machine', ...lamps(false) },
    { name: 'LampsB', parent: 'Machine', ...lamps(true) },
    { name: 'Flash', scale: 10, add: true, art: halo(40, '#fff0a0', 1) },
    { name: 'Stars', scale: 5, add: true, art: sparkles(72, '#fff0a0', 18) },
    { name: 'MSG', parent: 'Machine', at: [0, 174] },
  ],
  clips: {
    In: {
      frames: FRAMES,
      events: { 14: 'Shake', 168: 'Shake' },
      moves: {
        Machine: keys(
          [0, { y: -560 }],
          [at(13), {}],
          [at(17), { scaleX: 1.06, scaleY: 0.9 }],
          [at(24), { scaleX: 0.98, scaleY: 1.03 }],
          [at(30), {}],
          [1, {}],
        ),
        Rays: keys([0, GONE], [at(14), GONE], [at(40), {}], [1, { turn: 90 }]),
        Flash: keys(
          [0, GONE],
          [at(12), GONE],
          [at(15), grow(0.8)],
          [at(26), GONE],
          [at(162), GONE],
          [at(170), grow(1.2)],
          [1, GONE],
        ),
        Stars: keys(
          [0, GONE],
          [at(12), { ...grow(0.3), alpha: 0 }],
          [at(15), grow(0.5)],
          [at(40), { ...grow(1.4), alpha: 0 }],
          [1, GONE],
        ),
        MSG: keys([0, GONE], [at(26), { ...grow(0.1), alpha: 0 }], [at(34), grow(1.25)], [at(42), {}], [1, {}]),
        Left: fold,
        Right: fold,
        Times3: teaser(52),
        Times7: teaser(80),
        Times10: teaser(108),
        LampsA: blink(0),
        LampsB: blink(1),
      },
    },
    Idle: {
      frames: 24,
      moves: {
        Rays: spin(0.0625),
        // The doors have been folded and the numbers faded by the end of In; they must stay out of
        // the window here.
        Left: () => GONE,
        Right: () => GONE,
        Times3: () => GONE,
        Times7: () => GONE,
        Times10: () => GONE,
        Flash: () => GONE,
        Stars: () => GONE,
        // Four steps of 6 frames. Their number is even, so the clip can repeat without two equal
        // steps in a row.
        LampsA: (share) => ({ alpha: (Math.floor(share * 4) % 2) * 0.85 + 0.15 }),
        LampsB: (share) => ({ alpha: (Math.floor(share * 4 + 1) % 2) * 0.85 + 0.15 }),
      },
    },
    Out: {
      frames: 30,
      moves: {
        // Doors, numbers and flash stay hidden to the end. The machine swells to 1.05 by frame 6,
        // is back at rest by frame 15 and still stands when the clip is over.
        Left: () => GONE,
        Right: () => GONE,
        Times3: () => GONE,
        Times7: () => GONE,
        Times10: () => GONE,
        Machine: keys([0, {}], [0.2, grow(1.05)], [0.5, {}], [1, {}]),
        Rays: keys([0, {}], [1, grow(1.3)]),
        Flash: () => GONE,
        Stars: keys([0, grow(0.4)], [1, { ...grow(1.5), alpha: 0 }]),
        MSG: breathe(0.05, { times: 2 }),
      },
    },
  },
});
