import { caption, CAPTIONS, apart, downwards, fade, glow, inset, panel, roundBox } from '../../kit';
import type { Box, Pen } from '../../kit';
import type { Paint } from '../bundle/rows';
import { flip, trace } from '../../creatures/curve';
import { glint, volume } from '../../creatures/volume';
import type { Style } from './style';

export interface TierCard {
  readonly name: string;
  /** From 1 upwards: how many stars it has. */
  readonly rank: number;
  /** A plate for stakes; otherwise waves end the card. */
  readonly hasPlate: boolean;
}

/** Where the stakes are written, from the card's middle upwards. */
export const STAKES_AT = -242;

/** The card's window, which is open: its sea lies behind. */
export const viewOf = ({ w, h }: Box): Box => ({ x: 40, y: 118, w: w - 80, h: h - 268 });

/** A tier of the lobby: a frame around the window on its sea, with its name above and room for its stakes below. */
export const tierCard =
  (style: Style, { name, rank, hasPlate }: TierCard): Paint =>
  (pen, box) => {
    const { w, h } = box;
    panel(pen, inset(box, 12), { skin: style.panel, radius: 42, rim: 11 });
    const view = viewOf(box);
    apart(pen, () => {
      roundBox(pen, view, 26);
      pen.globalCompositeOperation = 'destination-out';
      pen.fill();
    });
    roundBox(pen, inset(view, 1), 25);
    pen.lineWidth = 5;
    pen.strokeStyle = '#04204a';
    pen.stroke();
    const foot = { x: 52, y: h - 118, w: w - 104, h: 60 };
    if (hasPlate) panel(pen, foot, { skin: style.deep, radius: 30, rim: 5 });
    else engravedWaves(pen, foot, style);
    caption(pen, name, w / 2, 76, {
      size: 52,
      ...CAPTIONS.gold,
      outlineWidth: 5,
      shadow: { colour: '#000a1ec0', blur: 6, y: 4 },
    });
    for (let i = 0; i < rank; i++) {
      const x = w / 2 + (i - (rank - 1) / 2) * 40;
      glow(pen, x, 24, 22, style.light, 0.8);
      pen.save();
      pen.translate(x, 24);
      volume(pen, flip(1, '0,-17 5,-6 17,-5 8,4 11,16 0,10 -11,16 -8,4 -17,-5 -5,-6'), '#ffc83a', {
        hard: true,
        gloss: 1,
      });
      pen.restore();
    }
    glint(pen, 50, 40, 14);
  };

/** What light does on the window of a card that can be chosen. */
export const glassPane =
  (bright: number): Paint =>
  (pen, box) => {
    const view = viewOf(box);
    if (bright === 1) {
      roundBox(pen, inset(box, 12), 42);
      pen.lineWidth = 9;
      pen.strokeStyle = '#fffbe0c0';
      pen.stroke();
    }
    roundBox(pen, view, 26);
    pen.clip();
    pen.rotate(-0.5);
    pen.fillStyle = fade('#ffffff', 0.2 * bright);
    pen.fillRect(-300, 240, 900, 46);
    pen.fillRect(-300, 300, 900, 14);
  };

/** Lies over a card without a room: it is dark, and a lock hangs before its window. */
export const closedPane: Paint = (pen, box) => {
  const view = viewOf(box);
  roundBox(pen, inset(box, 10), 44);
  pen.fillStyle = '#020a1ea8';
  pen.fill();
  const y = view.y + view.h * 0.46;
  pen.translate(box.w / 2, y);
  pen.beginPath();
  pen.arc(0, -34, 30, Math.PI, 0);
  pen.lineTo(30, 0);
  pen.moveTo(-30, -34);
  pen.lineTo(-30, 0);
  for (const [width, colour] of [
    [20, '#1a2436'],
    [12, '#c8d4e4'],
  ] as const) {
    pen.lineWidth = width;
    pen.strokeStyle = colour;
    pen.stroke();
  }
  volume(pen, trace('-48,-14 48,-14 52,0 52,48 42,62 -42,62 -52,48 -52,0'), '#f0b02c', { gloss: 0.9 });
  volume(pen, trace('-9,12 0,4 9,12 5,24 8,42 -8,42 -5,24'), '#5a3200', { lineWidth: 2 });
  caption(pen, '暂未开放', 0, 122, { size: 44, ...CAPTIONS.white, outlineWidth: 5 });
};

/** Rows of waves like scales, cut into the card, between two pearls. Amounts can be written over them. */
function engravedWaves(pen: Pen, box: Box, style: Style): void {
  const [step, rise] = [box.h * 0.6, box.h * 0.3];
  apart(pen, () => {
    roundBox(pen, box, box.h / 2);
    pen.fillStyle = fade(style.deep.top, 0.5);
    pen.fill();
    pen.clip();
    pen.lineWidth = 2;
    for (let row = 0; row < 5; row++) {
      const y = box.y + (row + 1) * rise;
      for (let x = box.x - (row % 2) * (step / 2); x < box.x + box.w + step; x += step) {
        for (const radius of [0.5, 0.32, 0.14]) {
          pen.beginPath();
          pen.arc(x, y, step * radius, Math.PI, 0);
          pen.fillStyle = fade(style.panel.top, radius === 0.5 ? 0.55 : 0);
          pen.fill();
          pen.strokeStyle = fade(style.panel.frame, 0.38);
          pen.stroke();
        }
      }
    }
  });
  roundBox(pen, box, box.h / 2);
  pen.lineWidth = 4;
  pen.strokeStyle = downwards(pen, box, ['#fff6dc', style.panel.frame]);
  pen.stroke();
  for (const x of [box.x, box.x + box.w]) pearl(pen, x, box.y + box.h / 2, 15);
}

function pearl(pen: Pen, x: number, y: number, radius: number): void {
  pen.save();
  pen.translate(x, y);
  pen.scale(radius / 20, radius / 20);
  volume(pen, trace('0,-20 14,-14 20,0 14,14 0,20 -14,14 -20,0 -14,-14'), '#fff0e0', { gloss: 1 });
  pen.restore();
}
