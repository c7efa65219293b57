import {
  apart,
  caption,
  CAPTIONS,
  fade,
  glow,
  linear,
  mix,
  picture,
  radial,
  random,
  type Colour,
  type Pen,
} from '../kit';
import { painted } from '../rig/painted';
import type { Rig } from '../rig/rig';

/** Pieces of the wall of water follow each other downwards, each a little over the last. */
const PERIOD = 150;
const BOX = [-112, 0, 400, PERIOD + 1] as const;
const FRAMES = 16;

const DEEP: Colour = '#0a5fae';
const BODY: Colour = '#26b4e8';
const FOAM: Colour = '#f2fdff';

const wheel = (turns: number) => Math.sin(turns * 2 * Math.PI);

/** How far the wall has come at a height: one long swell, and a smaller one that runs along it. */
const front = (y: number, share: number) => -36 + 9 * wheel(y / PERIOD) + 6 * wheel((3 * y) / PERIOD + share);

/** Paints what reaches over an edge on the other side too, so that the pieces fit together. */
function around(pen: Pen, paint: () => void): void {
  for (const down of [-PERIOD, 0, PERIOD]) {
    apart(pen, () => {
      pen.translate(0, down);
      paint();
    });
  }
}

/** The wall of water that a tide rolls across the screen, from right to left. Fish vanish where x is 0. */
export function tideWave(): Rig {
  return painted('Wave', BOX, {
    roll: {
      frames: FRAMES,
      paint(pen, share) {
        mist(pen, share);
        water(pen, share);
        for (let i = 0; i < STREAKS.length; i++) streak(pen, i, share);
        around(pen, () => foam(pen, share));
        around(pen, () => bubbles(pen, share));
        around(pen, () => spray(pen, share));
        // More of it over the next piece would show as a line there.
        pen.clearRect(BOX[0], PERIOD + 0.5, BOX[2], 1);
      },
    },
  });
}

/** Fills the wall row by row, from some way off its front to the right. */
function rows(pen: Pen, share: number, from: number, width: number, stops: Parameters<typeof linear>[5]): void {
  for (let y = 0; y <= PERIOD; y++) {
    const x = front(y, share) + from;
    pen.fillStyle = linear(pen, x, 0, x + width, 0, stops);
    pen.fillRect(x, y, width, 1);
  }
}

/** Churned water runs ahead: what swims there grows pale before the wall takes it. */
const mist = (pen: Pen, share: number) =>
  rows(pen, share, -56, 60, [fade(FOAM, 0), [0.5, fade(FOAM, 0.22)], fade(FOAM, 0.8)]);

/** Bright where it breaks, dark behind, and without a back: it thins out into the new sea. */
const water = (pen: Pen, share: number) =>
  rows(pen, share, 0, 230, [
    mix(BODY, FOAM, 0.8),
    [0.1, mix(BODY, FOAM, 0.35)],
    [0.26, BODY],
    [0.46, fade(DEEP, 0.9)],
    [0.72, fade(DEEP, 0.4)],
    fade(DEEP, 0),
  ]);

/** Lines of light along the wall: how far behind its front, how wide, and how bright. */
const STREAKS = [
  [16, 7, 0.75],
  [31, 3, 0.5],
  [48, 9, 0.34],
  [67, 3, 0.42],
  [88, 6, 0.24],
  [112, 3, 0.26],
  [138, 5, 0.14],
] as const;

function streak(pen: Pen, i: number, share: number): void {
  const [behind, width, alpha] = STREAKS[i]!;
  pen.beginPath();
  for (let y = -6; y <= PERIOD + 6; y += 3) {
    const sway = (3 + behind * 0.04) * wheel(y / PERIOD + i * 0.17 - share);
    pen.lineTo(front(y, share) * (1 - behind / 200) + behind + sway, y);
  }
  pen.lineWidth = width;
  pen.strokeStyle = fade(FOAM, alpha);
  pen.stroke();
}

/** Breaks along the front, thick at its edge and thinner behind. */
function foam(pen: Pen, share: number): void {
  const chance = random('foam');
  for (let i = 0; i < 150; i++) {
    const y = chance.between(0, PERIOD);
    const behind = chance.next() ** 2;
    const turn = share + chance.next();
    const size = chance.between(4, 15) * (1 - behind * 0.55) * (1 + 0.18 * wheel(turn));
    const x = front(y, share) - 8 + behind * 74 + 4 * wheel(turn + 0.25);
    pen.fillStyle = radial(pen, x, y, size, [fade(FOAM, 0.95 - behind * 0.5), [0.55, fade(FOAM, 0.6)], fade(FOAM, 0)]);
    pen.fillRect(x - size, y - size, size * 2, size * 2);
  }
}

/** They stay behind while the wall runs on, and are gone before they start anew. */
function bubbles(pen: Pen, share: number): void {
  const chance = random('wake');
  for (let i = 0; i < 34; i++) {
    const phase = (share + chance.next()) % 1;
    const x = 40 + chance.between(0, 110) + phase * 120;
    const y = chance.between(0, PERIOD) - phase * 16;
    bubble(pen, x, y, chance.between(1.4, 5) * (i % 11 === 0 ? 1.7 : 1), Math.sin(phase * Math.PI));
  }
}

function bubble(pen: Pen, x: number, y: number, radius: number, alpha: number): void {
  pen.beginPath();
  pen.arc(x, y, radius, 0, 7);
  pen.fillStyle = fade('#e8fbff', 0.35 * alpha);
  pen.fill();
  pen.lineWidth = 1;
  pen.strokeStyle = fade(FOAM, 0.85 * alpha);
  pen.stroke();
}

/** Drops that fly ahead of the wall. */
function spray(pen: Pen, share: number): void {
  const chance = random('spray');
  for (let i = 0; i < 22; i++) {
    const phase = (share + chance.next()) % 1;
    const y = chance.between(0, PERIOD) + (chance.between(-26, 26) + 16 * phase) * phase;
    const x = -34 - chance.between(14, 62) * Math.sqrt(phase);
    pen.beginPath();
    pen.arc(x, y, chance.between(1.2, 4) * (1 - phase * 0.5), 0, 7);
    pen.fillStyle = fade(FOAM, 0.95 * (1 - phase));
    pen.fill();
  }
}

/** The words that spring up while the tide comes in. */
export const tideTitle = (words: string) =>
  picture(560, 180, (pen) => {
    pen.translate(280, 90);
    apart(pen, () => {
      pen.scale(1, 0.34);
      glow(pen, 0, 0, 270, '#4ad8ff', 0.75);
    });
    for (const [y, width, colour] of [
      [58, 7, '#0a4a92'],
      [56, 4, '#6ae4ff'],
    ] as const) {
      pen.beginPath();
      for (let x = -190; x <= 190; x += 4) pen.lineTo(x, y + Math.sin(x / 22) * 7 * (1 - Math.abs(x) / 230));
      pen.lineWidth = width;
      pen.strokeStyle = linear(pen, -200, 0, 200, 0, [fade(colour, 0), [0.2, colour], [0.8, colour], fade(colour, 0)]);
      pen.stroke();
    }
    caption(pen, words, 0, -6, {
      size: 92,
      ...CAPTIONS.gold,
      outlineWidth: 8,
      spacing: 6,
      shadow: { colour: '#00204a', blur: 12, y: 5 },
      maxWidth: 520,
    });
  });
