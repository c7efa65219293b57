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
  /** Borders fainter than this are cut off too: what `webp` will round to nothing. */
  faintest?: number;
  /** Free pixels between pictures, so that smooth scaling never mixes neighbours. */
  gap?: number;
  /** The image is no wider, nor higher where the pictures let it. */
  largest?: number;
}

/** Packs pictures into one image. Those that look the same share their place. */
export function packSheet(pictures: Readonly<Record<string, Canvas>>, options: SheetOptions = {}): Sheet {
  const { trim = true, faintest, gap = 2, largest = 2048 } = options;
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
    return { name, canvas, cut: (trim && visibleBox(canvas, faintest)) || whole };
  });
  const { places, width, height } = arrange(
    pieces.map(({ name, cut: { w, h } }) => ({ name, w, h })),
    gap,
    largest,
  );

  const frames: Record<string, Frame> = {};
  const image = picture(width, height, (pen) => {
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

interface Piece {
  readonly name: string;
  readonly w: number;
  readonly h: number;
}

interface Arrangement {
  readonly places: ReadonlyMap<string, { x: number; y: number }>;
  readonly width: number;
  readonly height: number;
}

/** Widths to try, as parts of a square's. */
const SHAPES = Array.from({ length: 25 }, (_, i) => 0.7 + i * 0.04);

/** Finds the width that leaves the least room free: it is graphics memory. */
function arrange(pieces: readonly Piece[], gap: number, largest: number): Arrangement {
  const tallestFirst = pieces.toSorted((a, b) => b.h - a.h || b.w - a.w);
  const area = pieces.reduce((sum, { w, h }) => sum + (w + gap) * (h + gap), 0);
  const widest = Math.max(...pieces.map(({ w }) => w + 2 * gap));
  const most = Math.max(widest, largest);
  const widths = new Set(SHAPES.map((shape) => Math.min(most, Math.max(widest, Math.ceil(Math.sqrt(area) * shape)))));
  const all = Array.from(widths, (width) => inRows(tallestFirst, gap, width));
  // One that is too high would take two images, and pictures that look the same a place in each.
  const cost = ({ width, height }: Arrangement) => width * height * (height > most ? height : 1);
  return all.reduce((best, each) => (cost(each) < cost(best) ? each : best));
}

/** Row upon row. */
function inRows(pieces: readonly Piece[], gap: number, width: number): Arrangement {
  const places = new Map<string, { x: number; y: number }>();
  let x = gap;
  let y = gap;
  let row = 0;
  let right = 0;
  for (const { name, w, h } of pieces) {
    if (x + w + gap > width) {
      x = gap;
      y += row + gap;
      row = 0;
    }
    places.set(name, { x, y });
    x += w + gap;
    right = Math.max(right, x);
    row = Math.max(row, h);
  }
  return { places, width: right, height: y + row + gap };
}

const lookOf = (canvas: Canvas): string =>
  `${canvas.width} ${canvas.height} ${createHash('sha1').update(canvas.data()).digest('hex')}`;
