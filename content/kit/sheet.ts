import { createHash } from 'node:crypto';
import { picture, visibleBox, type Box, type Canvas } from './picture';

export interface Frame extends Box {
  /** Where the cut piece lies in the whole picture, and that picture's size. */
  offX: number;
  offY: number;
  sourceW: number;
  sourceH: number;
}

export interface Sheet {
  image: Canvas;
  frames: Record<string, Frame>;
}

export interface SheetOptions {
  /** Cuts empty borders off; the frames remember them. */
  trim?: boolean;
  /** Free pixels between pictures, so that smooth scaling never mixes neighbours. */
  gap?: number;
  maxWidth?: number;
}

/** Packs pictures into one image, the tallest first, row upon row. Those that look the same share their place. */
export function packSheet(pictures: Readonly<Record<string, Canvas>>, options: SheetOptions = {}): Sheet {
  const { trim = true, gap = 2, maxWidth = 2048 } = options;
  const originals = new Map<string, string>();
  const twins = new Map<string, string>();
  for (const [name, canvas] of Object.entries(pictures)) {
    const look = lookOf(canvas);
    if (originals.has(look)) twins.set(name, originals.get(look)!);
    else originals.set(look, name);
  }
  const pieces = Array.from(originals.values(), (name) => {
    const canvas = pictures[name]!;
    const whole = { x: 0, y: 0, w: canvas.width, h: canvas.height };
    return { name, canvas, cut: (trim && visibleBox(canvas)) || whole };
  });
  const area = pieces.reduce((sum, { cut }) => sum + (cut.w + gap) * (cut.h + gap), 0);
  const widest = Math.max(...pieces.map(({ cut }) => cut.w + 2 * gap));
  const width = Math.min(Math.max(widest, Math.ceil(Math.sqrt(area * 1.1))), Math.max(widest, maxWidth));

  const places = new Map<string, { x: number; y: number }>();
  let x = gap;
  let y = gap;
  let row = 0;
  let right = 0;
  for (const { name, cut } of pieces.toSorted((a, b) => b.cut.h - a.cut.h || b.cut.w - a.cut.w)) {
    if (x + cut.w + gap > width) {
      x = gap;
      y += row + gap;
      row = 0;
    }
    places.set(name, { x, y });
    x += cut.w + gap;
    right = Math.max(right, x);
    row = Math.max(row, cut.h);
  }

  const frames: Record<string, Frame> = {};
  const image = picture(right, y + row + gap, (pen) => {
    for (const { name, canvas, cut } of pieces) {
      const place = places.get(name)!;
      pen.drawImage(canvas, cut.x, cut.y, cut.w, cut.h, place.x, place.y, cut.w, cut.h);
      const source = { offX: cut.x, offY: cut.y, sourceW: canvas.width, sourceH: canvas.height };
      frames[name] = { ...place, w: cut.w, h: cut.h, ...source };
    }
  });
  for (const [name, twin] of twins) frames[name] = { ...frames[twin]! };
  return { image, frames };
}

function lookOf(canvas: Canvas): string {
  const { width, height } = canvas;
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height);
  return `${width} ${height} ${createHash('sha1').update(data).digest('hex')}`;
}
