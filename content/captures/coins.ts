import { apart, darker, fade, glow, lighter, linear, type Colour, type Pen } from '../kit';
import { trace } from '../creatures/curve';
import { glint, oval, volume } from '../creatures/volume';
import type { Recording } from '../rig/movie';
import { painted } from '../rig/painted';

const GOLD: Colour = '#ffc02e';
/** Half a turn: both faces of a coin look the same. */
const FRAMES = 12;
const RATE = 30;

/** Clips are recorded at twice their size, so that they stay sharp; their rows halve them. */
export const FINE = 2;

/** A coin with an edge, turning about its upright axis. */
function turningCoin(pen: Pen, size: number, share: number): void {
  const turn = share * Math.PI;
  const face = Math.max(0.05, Math.abs(Math.cos(turn)));
  const thick = size * 0.3 * Math.sin(turn);
  const dark = darker(GOLD, 0.62);
  const rim = (x: number) => pen.ellipse(x, 0, size * face, size, 0, 0, 7);
  apart(pen, () => {
    pen.beginPath();
    rim(-thick / 2);
    rim(thick / 2);
    pen.rect(-thick / 2, -size, thick, size * 2);
    pen.lineWidth = size * 0.16;
    pen.strokeStyle = darker(GOLD, 0.8);
    pen.stroke();
    pen.fillStyle = linear(pen, 0, -size, 0, size, [lighter(GOLD, 0.5), [0.35, dark], [0.6, lighter(GOLD, 0.2)], dark]);
    pen.fill();
  });
  apart(pen, () => {
    pen.translate(thick / 2, 0);
    pen.scale(face, 1);
    volume(pen, oval(0, 0, size, size), GOLD, { lineWidth: size * 0.07, line: dark, gloss: 0.95 });
    for (const [radius, width, colour] of [
      [0.72, 0.1, dark],
      [0.66, 0.05, lighter(GOLD, 0.7)],
    ] as const) {
      pen.beginPath();
      pen.arc(0, 0, size * radius, 0, 7);
      pen.lineWidth = size * width;
      pen.strokeStyle = colour;
      pen.stroke();
    }
    // The old square hole: coins fly over the mirrored field too, so they bear no writing.
    const hole = size * 0.22;
    pen.beginPath();
    pen.roundRect(-hole, -hole, hole * 2, hole * 2, hole * 0.2);
    pen.fillStyle = dark;
    pen.fill();
    pen.lineWidth = size * 0.08;
    pen.strokeStyle = lighter(GOLD, 0.45);
    pen.stroke();
  });
  const flash = Math.max(0, 1 - Math.abs(share - 0.22) * 7);
  if (flash > 0) glint(pen, size * 0.3, -size * 0.55, size * (0.25 + 0.5 * flash), fade('#ffffff', flash));
}

/** A boat of gold, rocking. */
function rockingIngot(pen: Pen, size: number, share: number): void {
  pen.scale(size / 26, size / 26);
  pen.rotate(Math.sin(share * 2 * Math.PI) * 0.3);
  volume(pen, trace('-26,-5 -20,-15 -9,-8 9,-8 20,-15 26,-5 17,14 -17,14'), GOLD, { gloss: 0.95, lineWidth: 2.2 });
  volume(pen, trace('-11,-7 -7,-16 0,-19 7,-16 11,-7 0,-3'), lighter(GOLD, 0.3), { gloss: 1, lineWidth: 1.6 });
  const flash = Math.max(0, 1 - Math.abs(share - 0.5) * 5);
  if (flash > 0) glint(pen, -8, -2, 4 + 7 * flash, fade('#ffffff', flash));
}

/** A round for the cannon that a weapon fish brings. */
function shell(pen: Pen, size: number, share: number): void {
  const beat = 0.5 + 0.5 * Math.sin(share * 2 * Math.PI);
  glow(pen, 0, 0, size * 1.6, '#c060ff', 0.6 + 0.4 * beat);
  pen.rotate(share * 2 * Math.PI);
  volume(pen, oval(0, 0, size, size), '#7a3fe0', { lineWidth: size * 0.14, gloss: 1 });
  volume(pen, oval(0, 0, size * 0.42, size * 0.42), '#ffd84a', { lineWidth: size * 0.1, gloss: 1 });
  glint(pen, -size * 0.4, -size * 0.45, size * 0.4);
}

function clip(name: string, size: number, paint: (pen: Pen, share: number) => void): Recording {
  const reach = size * 1.7 * FINE;
  const rig = painted(name, [-reach, -reach, reach * 2, reach * 2], {
    spin: {
      frames: FRAMES,
      paint: (pen, share) => {
        pen.scale(FINE, FINE);
        paint(pen, share);
      },
    },
  });
  return { name, rig, labels: ['spin'], frameRate: RATE, room: reach * 2, shift: [0, 0] };
}

/** What flies from caught fish into the purses. */
export const coinMovies = (): Recording[] => [
  clip('Win_Coin', 17, (pen, share) => turningCoin(pen, 17, share)),
  clip('Win_Ingot', 24, (pen, share) => rockingIngot(pen, 24, share)),
  clip('Win_Shell', 13, (pen, share) => shell(pen, 13, share)),
];
