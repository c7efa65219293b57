/*
 * Builds the rig that shows the multiplier over the dragons and then counts the winnings on a
 * board. Idle and Add_Xer show the crest alone, with board, rays and texts put away. CreditWin
 * opens the board with the first amount, and CreditWin_Xer sends the crest up into it and brings
 * the second. Tracks go by a part's bone where it has one, so the part Light is moved as
 * CrestLight. Pictures are put away with alpha, texts by shrinking them.
 */
import { apart, caption, glow, panel, type Colour } from '../../kit';
import { flip, trace } from '../../creatures/curve';
import { GOLD } from '../../creatures/gold';
import { jewel } from '../../creatures/animals/turtle';
import { glint, volume } from '../../creatures/volume';
import { both, breathe, keys, spin } from '../../rig/motion';
import { art, type Art, type Motion, type Pose, type Rig } from '../../rig/rig';
import { halo, rays, sparkles } from '../../specials/light';
import { coarse } from '../coarse';

const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });
/** Texts of the client: too small to be seen. */
const TINY = grow(0.001);
const tiny: Motion = () => TINY;
const GONE: Pose = { alpha: 0 };
const hidden: Motion = () => GONE;

/**
 * Drawn in full-size units: coarse turns the box of 780 by 260 into a picture of about 557 by 186,
 * and the part that takes the result enlarges it by 1.4.
 */
const board = coarse(1.4, -390, -130, 780, 260, (pen) => {
  apart(pen, () => {
    // Flattens the round glow: a radius of 380 becomes about 125 in height, which fits the 130
    // above and below the middle.
    pen.scale(1, 0.33);
    glow(pen, 0, 0, 380, '#3a9aff', 0.8);
  });
  for (const side of [-1, 1]) {
    // Counts down, so that the lowest plume is painted first and the upper ones overlap it. The
    // panel comes later and covers the roots at x = 290.
    for (let i = 3; i >= 0; i--) {
      volume(
        pen,
        flip(
          side,
          `290,${-60 + i * 16} ${358 + i * 6},${-74 + i * 26} ${340 + i * 5},${-8 + i * 18} 290,${14 + i * 10}`,
        ),
        i % 2 ? '#ffe08a' : GOLD,
        { gloss: 0.85 },
      );
    }
  }
  panel(
    pen,
    { x: -320, y: -84, w: 640, h: 168 },
    { skin: { top: '#3a6ae0', bottom: '#0a1450', frame: '#ffe08a' }, radius: 70, rim: 13 },
  );
  for (const side of [-1, 1]) jewel(pen, side * 286, 0, 11, '#ff4a5a');
  glint(pen, -240, -72, 15);
  glint(pen, 252, 66, 12);
});

/** All that four multiplier balls can make of each other, as far as a stage has room for it. */
const MULTIPLIERS = [
  2, 3, 4, 5, 6, 8, 9, 10, 12, 15, 16, 18, 20, 24, 25, 27, 30, 32, 36, 40, 45, 48, 50, 60, 64, 75, 80, 100, 125,
];

/**
 * The strong form adds a glow and a redder outline for the shining copy. Squeezed by half, the
 * glow of 41 is 20.5 high and stays inside the box's 22.
 */
function word(text: string, light: Colour, strong: boolean): Art {
  return art(-42, -22, 84, 44, (pen) => {
    if (strong) {
      apart(pen, () => {
        pen.scale(1, 0.5);
        glow(pen, 0, 0, 41, light);
      });
    }
    caption(pen, text, 0, 0, {
      size: 30,
      weight: 900,
      fill: ['#fffbe0', '#ffe27a', '#f5a623', '#ffd76a'],
      outline: strong ? '#8f0a3a' : '#3a1a70',
      outlineWidth: 3,
      maxWidth: 78,
    });
  });
}

/** Only an ornament while there is no multiplier. */
const none = art(-14, -14, 28, 28, (pen) => {
  volume(pen, trace('0,-11 8,0 0,11 -8,0'), GOLD, { hard: true, lineWidth: 1.6 });
  glint(pen, 0, 0, 5);
});

/**
 * Picture names for the crest part: one ornament for zero, and a plain and a shining picture for
 * each multiplier. A multiplier missing from the list has no picture here.
 */
const crests: Record<string, Art> = {
  TopXer_0X: none,
  ...Object.fromEntries(
    MULTIPLIERS.flatMap((times) => [
      [`TopXer_${times}X`, word(`×${times}`, '#8a5aff', false)],
      [`TopXer_${times}X_Shine`, word(`×${times}`, '#ff6a2a', true)],
    ]),
  ),
};

/** Where the crest hangs over the dragons, and where over the board. */
const HIGH = -236;
/**
 * A shift from the crest's own place, not a place itself: -236 + 118 = -118, just above the
 * board's upper edge at -84.
 */
const LOW = 118;
/**
 * Wraps a motion so that it plays down there; without an argument the crest simply rests over the
 * board.
 */
const over = (motion: Motion = () => ({})): Motion => both(() => ({ y: LOW }), motion);

/**
 * Pops something up at the given share: it overshoots to 1.14, dips to 0.97 and settles 0.15
 * later. From 0.36 it is at rest at 0.51. A start above 0.85 would put the last steps beyond the
 * end of the clip.
 */
const spring = (from: number): Motion =>
  keys(
    [0, from ? TINY : grow(0.1)],
    [from, grow(0.1)],
    [from + 0.07, grow(1.14)],
    [from + 0.11, grow(0.97)],
    [from + 0.15, {}],
    [1, {}],
  );

/** The multiplier over the dragons, and the board that counts what they have brought. */
export function creditWin(): Rig {
  // Common tracks of the two counting clips: one amount springs up and the other stays tiny with
  // its caption. The caption of the shown amount is left to the clip, since the first springs in
  // and the second is there from the start.
  const onBoard = (amount: 'First' | 'Second', from: number): Record<string, Motion> => {
    const other = amount === 'First' ? 'Second' : 'First';
    return {
      MSG_Top: tiny,
      [`FNT_${other}`]: tiny,
      [`MSG_${other}`]: tiny,
      [`FNT_${amount}`]: spring(from),
      Rays: both(spin(0.12), keys([0, { ...grow(0.2), alpha: 0 }], [0.15, {}], [1, {}])),
    };
  };
  return {
    name: 'CreditWin',
    frameRate: 30,
    parts: [
      { name: 'Rays', scale: 5.4, add: true, art: rays(80, '#5aa8ff', 16, 0.4) },
      { name: 'Board', bone: 'Board', ...board },
      { name: 'Sparks', scale: 4, add: true, art: sparkles(72, '#c8f0ff', 18) },
      { name: 'Light', bone: 'CrestLight', at: [0, HIGH], scale: 3.2, add: true, art: halo(34, '#ffb52a', 0.9) },
      { name: 'TopXer', at: [0, HIGH], scale: 2, art: crests },
      { name: 'MSG_Top', at: [0, HIGH + 4] },
      { name: 'MSG_First', at: [0, -57] },
      { name: 'MSG_Second', at: [0, -57] },
      { name: 'FNT_First', at: [0, 19] },
      { name: 'FNT_Second', at: [0, 19] },
    ],
    clips: {
      Idle: {
        frames: 60,
        moves: {
          Rays: hidden,
          Board: hidden,
          Sparks: hidden,
          TopXer: breathe(0.04),
          // One full wave per clip, between 0.2 and 0.4, so the loop closes without a step.
          CrestLight: (share) => ({ alpha: 0.3 + 0.1 * Math.sin(share * 2 * Math.PI) }),
          MSG_Top: breathe(0.02),
          MSG_First: tiny,
          MSG_Second: tiny,
          FNT_First: tiny,
          FNT_Second: tiny,
        },
      },
      Add_Xer: {
        frames: 24,
        moves: {
          Rays: hidden,
          Board: hidden,
          Sparks: hidden,
          TopXer: keys([0, grow(0.4)], [0.25, grow(1.8)], [0.5, grow(0.9)], [0.7, {}], [1, {}]),
          CrestLight: keys([0, grow(0.6)], [0.25, grow(1.9)], [1, { alpha: 0.3 }]),
          MSG_First: tiny,
          MSG_Second: tiny,
          FNT_First: tiny,
          FNT_Second: tiny,
        },
      },
      CreditWin: {
        frames: 86,
        moves: {
          ...onBoard('First', 0.36),
          Board: spring(0),
          MSG_First: spring(0.16),
          TopXer: over(keys([0, TINY], [0.1, TINY], [0.2, {}], [1, {}])),
          CrestLight: hidden,
          Sparks: keys(
            [0, GONE],
            [0.42, { ...grow(0.3), alpha: 0 }],
            [0.46, grow(0.6)],
            [0.8, { ...grow(1.3), alpha: 0 }],
            [1, GONE],
          ),
        },
      },
      CreditWin_Xer: {
        frames: 45,
        moves: {
          ...onBoard('Second', 0.3),
          // The rest pose throughout: the board is already open in this clip, so the caption
          // stands from the first frame while its amount waits until 0.3.
          MSG_Second: () => ({}),
          TopXer: over(
            keys(
              [0, {}],
              [0.2, { y: -14, ...grow(1.5) }],
              [0.32, { y: -92, ...grow(1.8) }],
              [0.4, { y: -92, ...grow(0.3) }],
              [0.46, { ...grow(1.3) }],
              [0.56, {}],
              [1, {}],
            ),
          ),
          CrestLight: hidden,
          Board: keys([0, {}], [0.3, {}], [0.36, grow(1.07)], [0.5, {}], [1, {}]),
          Sparks: keys(
            [0, GONE],
            [0.3, { ...grow(0.3), alpha: 0 }],
            [0.36, grow(0.8)],
            [0.8, { ...grow(1.6), alpha: 0 }],
            [1, GONE],
          ),
        },
      },
    },
  };
}
