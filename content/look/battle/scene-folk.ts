/*
 * Draws the bubble, the chest, the golden plate and the mermaid that go with the fish. The mermaid
 * exists in two ways: as a table of painters for her separate parts, and as one whole figure that
 * puts those same painters together by the nodes of her clip. A change to one part therefore shows
 * in both. Drawings with fixed measures scale the pen to the box first, and the pieces of the tail
 * work in the box's own units.
 */
import { MERMAID, mermaidClip } from '../../../client/src/shared/effects/fish/mermaid';
import { flip, trace } from '../../creatures/curve';
import { paintEye } from '../../creatures/fish/fish-paint';
import { glint, oval, stroke, volume } from '../../creatures/volume';
import { apart, fade, glow, radial, random, type Colour, type Pen } from '../../kit';
import type { Painter } from '../sprites';
import type { FishFrame } from './fish-frames';

/** A bubble of glass with bolts on its skin. White, so that clips may tint it. */
export const shield: FishFrame = (pen, w, h) => {
  const radius = Math.min(w, h) / 2 - 3;
  pen.translate(w / 2, h / 2);
  pen.beginPath();
  pen.arc(0, 0, radius, 0, Math.PI * 2);
  // The last two hex digits are the alpha: nearly clear in the middle, 0x58 at 0.86 of the radius
  // and 0xd8 at the rim, so what is inside the bubble stays visible.
  pen.fillStyle = radial(pen, 0, 0, radius, ['#ffffff08', [0.62, '#ffffff14'], [0.86, '#ffffff58'], '#ffffffd8']);
  pen.fill();
  pen.lineWidth = 2.4;
  pen.strokeStyle = '#ffffff';
  pen.stroke();
  const dice = random('shield');
  for (let bolt = 0; bolt < 7; bolt++) {
    // Seven bolts start about 0.9 radians apart and each runs over 4 * 0.16 = 0.64, which leaves a
    // gap before the next. Their points stay between 0.72 and 0.9 of the radius, inside the rim.
    const from = (bolt / 7) * Math.PI * 2;
    const points = Array.from({ length: 5 }, (_, i) => {
      const angle = from + i * 0.16;
      const far = radius * (0.8 + dice.between(-0.08, 0.1));
      return [Math.cos(angle) * far, Math.sin(angle) * far] as const;
    });
    stroke(pen, points, 5, '#ffffff50');
    stroke(pen, points, 2, '#ffffff');
  }
  volume(pen, oval(-radius * 0.36, -radius * 0.52, radius * 0.26, radius * 0.12, -0.6), '#ffffff', { lineWidth: 0.01 });
};

/** A chest that stands open. */
export const chest: FishFrame = (pen, w, h) => {
  pen.translate(w / 2, h / 2);
  pen.scale(w / 120, h / 110);
  glow(pen, 0, -12, 52, '#ffe27a', 0.9);
  volume(pen, trace('-46,-14 -40,-44 0,-50 40,-44 46,-14'), '#8a4a1c');
  volume(pen, trace('-40,-10 -22,-26 0,-30 22,-26 40,-10 20,-4 -20,-4'), '#ffc93c');
  for (const [x, y, gem] of [
    [-18, -18, '#5fd8ff'],
    [6, -22, '#ff5a7a'],
    [24, -14, '#7be05a'],
  ] as const) {
    volume(pen, oval(x, y, 6, 6), gem, { gloss: 1, lineWidth: 1.6 });
  }
  // The front goes on after the treasure, whose shape reaches down to -4, and so hides its lower
  // edge behind the top at -8. Drawn earlier, it would leave the gold lying in front of the chest.
  volume(pen, trace('-48,-8 48,-8 43,44 -43,44'), '#a85c22', { hard: true });
  for (const side of [-1, 1])
    volume(pen, flip(side, '30,-8 40,-8 36,44 27,44'), '#f0b43c', { hard: true, lineWidth: 2 });
  volume(pen, oval(0, 6, 10, 12), '#f0b43c');
  stroke(pen, trace('0,4 0,11'), 4, '#4a2400');
  glint(pen, 30, -34, 7);
};

/** A round golden plate that carries small fish. */
export const plate: Painter = (pen, { w, h }) => {
  pen.translate(w / 2, h / 2);
  pen.scale(w / 160, h / 160);
  volume(pen, oval(0, 0, 76, 76), '#f0b43c', { gloss: 0.9 });
  volume(pen, oval(0, 0, 64, 64), '#1f6fc0', { lineWidth: 2, gloss: 0.5 });
  for (let knob = 0; knob < 12; knob++) {
    const angle = (knob / 12) * Math.PI * 2;
    // The knobs sit at 70, the middle of the ring between the radii 64 and 76, one every 30
    // degrees.
    volume(pen, oval(Math.cos(angle) * 70, Math.sin(angle) * 70, 4, 4), '#fff3b0', { lineWidth: 1.2 });
  }
};

const SKIN: Colour = '#ffd9b8';
const HAIR: Colour = '#c8408a';
const SCALES: Colour = '#2fb8b0';

/** Scales in rows over a piece of the tail. */
const scales = (pen: Pen, w: number, h: number) => {
  pen.lineWidth = 1.6;
  pen.strokeStyle = '#0a5a60a0';
  for (let row = 0; row * 12 < h; row++) {
    // Every other row starts 8 further right, half of a scale's width of 16, so the arcs
    // interlock. Starting at -8 and running to w + 8 covers both edges in either kind of row.
    for (let x = row % 2 ? 0 : -8; x < w + 8; x += 16) {
      pen.beginPath();
      pen.arc(x + 8, row * 12, 8, 0, Math.PI);
      pen.stroke();
    }
  }
};

/** A piece of the tail that grows narrower. */
const tail =
  (top: number, foot: number): Painter =>
  (pen, { w, h }) => {
    // `top` and `foot` are shares of the width, halved to measure from the middle: at a width of
    // 100, 0.94 and 0.66 give 47 and 33, with 40 halfway down.
    const [a, b] = [(w * top) / 2, (w * foot) / 2];
    const x = w / 2;
    volume(
      pen,
      [
        [x - a, 8],
        [x - (a + b) / 2, h / 2],
        [x - b, h - 6],
        [x + b, h - 6],
        [x + (a + b) / 2, h / 2],
        [x + a, 8],
        [x, 3],
      ],
      SCALES,
      { marks: (inner) => scales(inner, w, h) },
    );
  };

const arm: Painter = (pen, { w, h }) => {
  pen.scale(w / 46, h / 120);
  volume(pen, trace('12,10 14,60 18,96 14,112 23,117 31,110 28,94 32,60 34,12 23,4'), SKIN, { lineWidth: 2 });
  stroke(pen, trace('15,86 31,86'), 5, '#ffd24a');
};

/** The mermaid's parts by the names of their pictures. */
export const MERMAID_PAINTERS: Readonly<Record<string, Painter>> = {
  'shenti01.png': (pen, { w, h }) => {
    pen.scale(w / 110, h / 150);
    volume(pen, trace('26,24 20,60 28,92 14,144 96,144 82,92 90,60 84,24 55,12'), SKIN, { lineWidth: 2.4 });
    // The scales get 110 x 150 and not the box, because the pen is already scaled to those
    // measures.
    volume(pen, trace('18,112 8,146 102,146 92,112 55,120'), SCALES, { marks: (inner) => scales(inner, 110, 150) });
    for (const side of [-1, 1]) {
      // Each shell moves the pen from the body's origin; without keeping the two apart, the second
      // would start where the first one ended.
      apart(pen, () => {
        pen.translate(55 + side * 17, 52);
        volume(pen, oval(0, 0, 17, 14), '#ff8fb8', { lineWidth: 2 });
        for (const x of [-9, 0, 9]) stroke(pen, trace(`0,12 ${x},-10`), 1.4, '#b83a70');
      });
    }
    stroke(pen, trace('30,14 55,32 80,14'), 3, '#ffd24a');
  },
  'shenti02.png': tail(0.94, 0.66),
  'shenti03.png': tail(0.88, 0.5),
  'shenti04.png': (pen, { w, h }) => {
    pen.scale(w / 150, h / 90);
    volume(pen, trace('75,4 62,22 22,34 4,78 44,66 75,40 106,66 146,78 128,34 88,22'), '#4fe0d0', {
      marks: (inner) => {
        for (const x of [14, 34, 56, 94, 116, 136]) stroke(inner, trace(`75,12 ${x},80`), 2, '#0a7a80');
      },
    });
  },
  'shou01.png': arm,
  'shou02.png': arm,
  'tou.png': (pen, { w, h }) => {
    pen.scale(w / 92, h / 100);
    volume(pen, trace('46,10 20,20 12,48 22,76 46,92 70,76 80,48 72,20'), SKIN, { lineWidth: 2.4 });
    for (const side of [-1, 1]) {
      paintEye(pen, { at: [46 + side * 16, 52], size: 8, iris: '#2a9ad0' }, { line: '#4a1c3a' });
      volume(pen, oval(46 + side * 24, 66, 6, 3.6), '#ff9aa8', { lineWidth: 0.01, gloss: 0 });
      volume(
        pen,
        flip(side, '0,4 20,8 36,26 38,50 30,34 12,24').map(([x, y]) => [46 + x, y] as const),
        HAIR,
      );
    }
    stroke(pen, trace('37,74 46,80 55,74'), 3.4, '#c82a5a');
    volume(pen, trace('26,16 32,4 40,13 46,0 52,13 60,4 66,16 46,21'), '#ffd24a', { lineWidth: 2 });
  },
  'toufa.png': (pen, { w, h }) => {
    pen.scale(w / 150, h / 170);
    volume(pen, trace('75,6 36,16 16,60 22,110 4,160 46,142 75,164 104,142 146,160 128,110 134,60 114,16'), HAIR, {
      marks: (inner) => {
        for (const x of [30, 52, 98, 120]) stroke(inner, trace(`75,14 ${x},80 ${x - 6},150`), 3, fade('#ff9ad0', 0.7));
      },
    });
  },
};

/** All parts where the clip has them when it begins. */
export const mermaid: FishFrame = (pen, w, h) => {
  const size = Math.min(w / 320, h / 520);
  pen.translate(w / 2, h * 0.42);
  pen.scale(size, size);
  const frames = Object.values(MERMAID);
  const { nodes } = mermaidClip;
  // Walks up to the root before it moves the pen, so a parent's shift and turn come before the
  // child's and carry it along. A node without a parent counts as -1 and ends the walk, which
  // needs parents that never form a circle.
  const place = (index: number): void => {
    const { parent = -1, x, y, rotation } = nodes[index]!;
    if (parent >= 0) place(parent);
    pen.translate(x, y);
    pen.rotate((rotation * Math.PI) / 180);
  };
  // Nodes are painted in the order of the clip, so later ones lie over earlier ones. A node with
  // no matching frame paints nothing, yet its place still counts for its children.
  nodes.forEach(({ initialFrame, anchorX = 0.5, anchorY = 0.5 }, index) => {
    const frame = frames.find(({ uuid }) => uuid === initialFrame);
    if (!frame) return;
    const { name, width, height } = frame;
    apart(pen, () => {
      place(index);
      // The anchor's height is counted from the lower edge while the pen counts from the upper
      // one: for a height of 100 and an anchorY of 0.25 the picture moves up by 75. The default of
      // 0.5 centres it.
      pen.translate(-width * anchorX, -height * (1 - anchorY));
      MERMAID_PAINTERS[name]!(pen, { x: 0, y: 0, w: width, h: height }, frame);
    });
  });
};
