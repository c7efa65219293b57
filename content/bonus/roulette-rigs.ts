/*
 * Builds three 30-frame-a-second rigs: the wheel's arrival, the board that shows a multiplier, and
 * the flash of one wheel field. Each pairs parts with clips, and a clip's moves name the part they
 * drive, so both names must agree. A move turns the share of the clip that has passed, from 0 to
 * 1, into scale, turn and alpha.
 */
import { apart, glow, panel, type Colour } from '../kit';
import { flip } from '../creatures/curve';
import { coin, GOLD } from '../creatures/gold';
import { glint, volume } from '../creatures/volume';
import { keys, spin } from '../rig/motion';
import { art, type Rig } from '../rig/rig';
import { halo, rays } from '../specials/light';
import { coarse } from './coarse';
import { paintWholeWheel } from './roulette-wheel';
import { ringPiece } from './shapes';

/**
 * Sets both axes alike, to be spread into a key frame beside other values.
 */
const grow = (scale: number) => ({ scaleX: scale, scaleY: scale });

/** The wheel rolls in; the real one takes its place. */
export const rouletteIntro = (): Rig => ({
  name: 'SS_Roulette',
  frameRate: 30,
  parts: [
    { name: 'Rays', scale: 4.4, add: true, art: rays(110, '#ffc83a', 16) },
    { name: 'Wheel', ...coarse(1.6, -336, -360, 672, 696, paintWholeWheel) },
    { name: 'Flash', scale: 10, add: true, art: halo(40, '#fff0a0', 1) },
  ],
  clips: {
    animation: {
      frames: 36,
      moves: {
        Rays: keys([0, { ...grow(0.1), alpha: 0 }], [0.4, { turn: 20 }], [1, { turn: 60 }]),
        Wheel: (share) => {
          // Reaches 1 at a share of about 0.59, so the wheel stands still for the rest of the clip
          // and the flash peaks just after, at 0.62.
          const come = Math.min(1, share * 1.7);
          // Runs from 0.15 to exactly 1. The sine is zero at both ends and lifts the size slightly
          // past 1 on the way: about 1.04 when come is 0.7.
          const size = 0.15 + 0.85 * (1 - (1 - come) ** 3) + 0.08 * Math.sin(come * Math.PI);
          // The turn starts two full rounds back and slows to 0, so the wheel ends upright, as the
          // real one needs.
          return { ...grow(size), turn: -720 * (1 - come) ** 2, alpha: Math.min(1, share * 10) };
        },
        Flash: keys(
          [0, { ...grow(0.4), alpha: 0 }],
          [0.5, { alpha: 0 }],
          [0.62, { alpha: 1 }],
          [1, { ...grow(1.5), alpha: 0 }],
        ),
      },
    },
  },
});

const face = art(-340, -112, 680, 224, (pen) => {
  apart(pen, () => {
    // Flattens the round glow to a half height of about 108, which stays inside the picture's 112.
    pen.scale(1, 0.32);
    glow(pen, 0, 0, 336, '#ff9a1a', 0.8);
  });
  for (const side of [-1, 1]) {
    // Counts down so that the lowest wing is painted first and the higher ones overlap it. The
    // panel comes later and covers their inner ends.
    for (let i = 2; i >= 0; i--) {
      volume(
        pen,
        flip(side, `250,${-40 + i * 10} ${322 + i * 4},${-46 + i * 20} ${300 + i * 5},${6 + i * 14} 250,${28 + i * 4}`),
        GOLD,
        { gloss: 0.8 },
      );
    }
  }
  panel(
    pen,
    { x: -286, y: -70, w: 572, h: 140 },
    { skin: { top: '#d8281f', bottom: '#4a0614', frame: '#ffc53a' }, radius: 60, rim: 12 },
  );
  for (const side of [-1, 1]) {
    coin(pen, side * 262, 62, 18, 0.9);
    coin(pen, side * 236, 72, 13, 0.6);
  }
  glint(pen, -214, -58, 13);
  glint(pen, 226, -54, 10);
});

/** What the wheel has brought, while its multiplier is found. The client writes the number. */
export const rouletteBoard = (): Rig => ({
  name: 'RouletteBoard',
  frameRate: 30,
  parts: [
    { name: 'Rays', scale: 3.4, add: true, art: rays(110, '#ffb52a', 16) },
    { name: 'Board', art: face },
    { name: 'FNT', parent: 'Board', at: [0, 6] },
  ],
  clips: {
    In: {
      frames: 13,
      moves: {
        Rays: keys([0, { ...grow(0.2), alpha: 0 }], [1, {}]),
        Board: keys([0, grow(0.1)], [0.6, grow(1.14)], [0.85, grow(0.97)], [1, {}]),
      },
    },
    Idle: { frames: 240, moves: { Rays: spin(0.5) } },
    End: {
      frames: 12,
      moves: {
        Rays: keys([0, {}], [1, { ...grow(1.6), alpha: 0 }]),
        Board: keys([0, {}], [0.4, grow(1.12)], [1, { ...grow(0.2), alpha: 0 }]),
      },
    },
  },
});

/** A field of the wheel lights up, seen from the middle of its band. */
export function fieldFlash(name: string, colour: Colour, strength: number): Rig {
  // The origin is the middle of the field, with the wheel's centre 230 below it. The piece is 33
  // of the field's 36 degrees wide, and the larger box leaves a margin for the blur.
  const shape = (blur: number) =>
    art(-104, -84, 208, 168, (pen) => {
      pen.filter = `blur(${blur}px)`;
      pen.translate(0, 230);
      ringPiece(pen, 186, 280, -16.5, 16.5);
      pen.fillStyle = colour;
      pen.fill();
    });
  // A strength of 0.5 makes the field go 0.5, 0.1, 0.4, 0: it blinks once before it fades, while
  // the glow only spreads and fades.
  return {
    name,
    frameRate: 30,
    parts: [
      { name: 'Glow', add: true, art: shape(14) },
      { name: 'Field', add: true, art: shape(2) },
    ],
    clips: {
      play: {
        frames: 14,
        moves: {
          Field: keys(
            [0, { alpha: strength }],
            [0.35, { alpha: strength * 0.2 }],
            [0.5, { alpha: strength * 0.8 }],
            [1, { alpha: 0 }],
          ),
          Glow: keys([0, { alpha: strength }], [1, { ...grow(1.2), alpha: 0 }]),
        },
      },
    },
  };
}
