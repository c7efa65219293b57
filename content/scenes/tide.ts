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

interface Curl {
  x: number;
  y: number;
  size: number;
  late: number;
}

/** Rolling billows: an upright row at the front, and looser ones behind it. */
function billows(): Curl[][] {
  const chance = random('tide');
  const row = (count: number, x: number, size: number, rough: number): Curl[] =>
    Array.from({ length: count }, (_, i) => ({
      x: x + chance.between(-rough, rough),
      y: ((i + 0.5) / count) * PERIOD + chance.between(-4, 4),
      size: size * chance.between(0.86, 1.14),
      late: chance.next(),
    }));
  return [row(3, 112, 62, 14), row(4, 62, 54, 10), row(4, 22, 46, 8), row(5, -14, 34, 7)];
}

/** Paints what reaches over an edge on the other side too, so that the pieces fit together. */
function around(pen: Pen, paint: () => void): void {
  for (const down of [-PERIOD, 0, PERIOD]) {
    apart(pen, () => {
      pen.translate(0, down);
      paint();
    });
  }
}

/** The wall of water that a tide rolls across the screen, from right to left. */
export function tideWave(): Rig {
  const rows = billows();
  return painted('Wave', BOX, {
    roll: {
      frames: FRAMES,
      paint(pen, share) {
        // One row after the other, each from the top to the foot.
        for (const row of rows) around(pen, () => row.forEach((billow) => roll(pen, billow, share)));
        dissolve(pen);
        around(pen, () => bubbles(pen, share));
        around(pen, () => spray(pen, share));
      },
    },
  });
}

/** The wall has no back: it thins out into the new sea. */
function dissolve(pen: Pen): void {
  apart(pen, () => {
    pen.globalCompositeOperation = 'destination-out';
    pen.fillStyle = linear(pen, 40, 0, 176, 0, ['#00000000', [0.5, '#00000070'], '#000000']);
    pen.fillRect(40, BOX[1], 300, BOX[3]);
  });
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

/** A billow turns over forwards: dark below, bright where it breaks. */
function roll(pen: Pen, { x, y, size, late }: Curl, share: number): void {
  const turn = share + late;
  const cx = x + 7 * wheel(turn);
  const cy = y + 5 * wheel(turn + 0.25);
  const r = size * (1 + 0.06 * wheel(turn + 0.5));
  pen.beginPath();
  pen.arc(cx, cy, r, 0, 7);
  pen.fillStyle = radial(pen, cx - r * 0.34, cy - r * 0.3, r * 1.3, [
    mix(BODY, FOAM, 0.62),
    [0.34, BODY],
    [0.8, DEEP],
    fade(DEEP, 0.92),
  ]);
  pen.fill();
  apart(pen, () => {
    pen.beginPath();
    pen.arc(cx, cy, r, 0, 7);
    pen.clip();
    // The lip of foam and the streaks that it draws after it.
    for (const [inset, width, alpha] of [
      [0.1, 0.2, 0.95],
      [0.42, 0.07, 0.6],
      [0.62, 0.05, 0.42],
    ] as const) {
      pen.beginPath();
      pen.arc(cx + r * inset * 0.6, cy + r * inset * 0.3, r * (1 - inset), Math.PI * 0.72, Math.PI * 1.62);
      pen.lineWidth = r * width;
      pen.strokeStyle = fade(FOAM, alpha);
      pen.stroke();
    }
  });
  const chance = random(`${late}`);
  for (let i = 0; i < 9; i++) {
    const angle = Math.PI * (0.7 + 0.95 * ((i + chance.next() * 0.5) / 9)) + 0.12 * wheel(turn);
    const far = r * chance.between(0.9, 1.06);
    pen.beginPath();
    pen.arc(cx + Math.cos(angle) * far, cy + Math.sin(angle) * far, r * chance.between(0.07, 0.17), 0, 7);
    pen.fillStyle = fade(FOAM, 0.94);
    pen.fill();
  }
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
