/*
 * Builds short recordings and ship pictures by drawing with code. The helper for recordings calls
 * a drawing function once per frame with its share of the clip, stores the results as numbered
 * pictures of a single part, and lets one looping motion pick among them. Coin, ingot, pearl and
 * bolt differ just in that function, their frame count and their size. The ship skips this path
 * and is painted straight onto a canvas.
 */
import { apart, fade, glow, lighter, picture, type Canvas, type Pen } from '../kit';
import { coin, GOLD } from '../creatures/gold';
import { trace, type Spot } from '../creatures/curve';
import { glint, oval, tube, volume } from '../creatures/volume';
import type { Recording } from '../rig/movie';
import { art, type Motion, type Rig } from '../rig/rig';
import { portrait } from './portrait';

const RATE = 30;

/** One drawing for each frame of a clip. */
function drawn(name: string, frames: number, size: number, draw: (pen: Pen, share: number) => void): Recording {
  // The remainder brings the end back to the first picture: with 12 frames, share 0.5 shows 6, and
  // share 1 gives 12 % 12 = 0.
  const show: Motion = (share) => ({ show: `${Math.round(share * frames) % frames}` });
  const arts = Array.from({ length: frames }, (_, i) => [
    `${i}`,
    art(-size, -size, size * 2, size * 2, (pen) => draw(pen, i / frames)),
  ]);
  const rig: Rig = {
    name,
    frameRate: RATE,
    parts: [{ name: 'Picture', art: Object.fromEntries(arts) }],
    clips: { idle: { frames, moves: { Picture: show } } },
  };
  return { name, rig, labels: ['idle'], frameRate: RATE, room: size * 2, shift: [0, 0] };
}

/**
 * Width of the coin as it turns: 1 at share 0, and at 0.5 the cosine is 0, so the floor of 0.16
 * keeps an edge visible.
 */
const turning = (share: number) => Math.max(0.16, Math.abs(Math.cos(share * Math.PI)));

const ingot = (pen: Pen) => {
  volume(pen, trace('-25,-4 -19,-13 -8,-7 8,-7 19,-13 25,-4 16,13 -16,13'), GOLD, { gloss: 0.9, lineWidth: 2 });
  volume(pen, trace('-10,-6 -6,-14 0,-17 6,-14 10,-6 0,-2'), lighter(GOLD, 0.3), { gloss: 1, lineWidth: 1.6 });
  glint(pen, -8, 2, 5);
};

/** The clam's pearl, full of lightning. */
const pearl = (pen: Pen, share: number) => {
  const beat = 0.5 + 0.5 * Math.sin(share * 2 * Math.PI);
  glow(pen, 0, 0, 58, '#5fb8ff', 0.6 + beat * 0.4);
  volume(pen, oval(0, 0, 30, 30), '#d9f4ff', { gloss: 1, line: '#234a7a' });
  tube(pen, trace('-16,8 -10,-11 6,-14 11,-1 0,5 -4,14 11,16'), 5.6, beat > 0.5 ? '#4fc4ff' : '#2fa8e0');
  glint(pen, -11, -15, 8 + beat * 4);
};

/** How long a bolt is drawn; the client stretches it. It strikes upwards from its foot. */
const BOLT = 468;

const bolt = (pen: Pen, share: number) => {
  const seed = Math.round(share * 8);
  // Thirteen points with a repeatable scatter instead of random numbers. For i = 1 and seed 0, 37
  // % 29 - 14 = -6, times 1.7 is -10.2. Both ends stay at x = 0, so foot and tip hold still
  // between frames.
  const points = Array.from({ length: 13 }, (_, i): Spot => {
    const end = i === 0 || i === 12;
    return [end ? 0 : (((i * 37 + seed * 53) % 29) - 14) * 1.7, (-BOLT * i) / 12];
  });
  apart(pen, () => {
    pen.globalCompositeOperation = 'lighter';
    for (const [width, colour] of [
      [26, fade('#3a8aff', 0.16)],
      [14, fade('#5fb8ff', 0.34)],
      [6, '#a8e4ff'],
      [2.4, '#ffffff'],
    ] as const) {
      pen.beginPath();
      for (const point of points) pen.lineTo(...point);
      pen.lineJoin = 'miter';
      pen.lineWidth = width;
      pen.strokeStyle = colour;
      pen.stroke();
    }
  });
};

/** What the bosses of 7001 bring: coins and ingots, pearls, and the lightning between them. */
export const rollMovies = (): Recording[] => [
  drawn('Roll_Coin', 12, 26, (pen, share) => coin(pen, 0, 0, 22, turning(share))),
  drawn('Roll_Ingot', 12, 30, (pen, share) => {
    pen.rotate(Math.sin(share * 2 * Math.PI) * 0.35);
    ingot(pen);
  }),
  drawn('Dragon_Pearl', 12, 60, pearl),
  drawn('Dragon_Bolt', 8, BOLT + 16, bolt),
];

const SHIP = { width: 560, height: 430 } as const;

/** The treasure ship under full sail, heading right, in two halves that the client puts together again. */
export function treasureShip(half: 0 | 1): Canvas {
  const { width, height } = SHIP;
  return picture(width / 2, height, (pen) => {
    // Half 0 puts the ship's middle on the canvas's right edge (x = 280), half 1 on its left edge
    // (x = 0). Mirroring comes after this shift, so it leaves the middle in place.
    pen.translate(width / 2 - (half * width) / 2, height / 2);
    pen.scale(-1, 1);
    portrait(pen, '幽灵宝船', width - 60, height - 40);
  });
}
