import { createCanvas, type Canvas, type SKRSContext2D } from '@napi-rs/canvas';

export type { Canvas };
export type Pen = SKRSContext2D;

export interface Box {
  x: number;
  y: number;
  w: number;
  h: number;
}

/** A new picture of this size, drawn by `draw`. */
export function picture(width: number, height: number, draw?: (pen: Pen) => void): Canvas {
  const canvas = createCanvas(Math.max(1, Math.ceil(width)), Math.max(1, Math.ceil(height)));
  const pen = canvas.getContext('2d');
  pen.lang = 'zh-CN';
  pen.lineJoin = 'round';
  pen.lineCap = 'round';
  draw?.(pen);
  return canvas;
}

/** Draws with the pen's state (transform, clip, colours, filter) put back afterwards. */
export function apart(pen: Pen, draw: () => void): void {
  pen.save();
  draw();
  pen.restore();
}

/** Alpha of 1 or 2 is a rounding left-over of blurs. */
const FAINTEST = 3;

/** The smallest box that holds every visible pixel, or nothing for an empty picture. */
export function visibleBox(canvas: Canvas, faintest = FAINTEST): Box | undefined {
  const { width, height } = canvas;
  const pixels = new Uint32Array(canvas.getContext('2d').getImageData(0, 0, width, height).data.buffer);
  // Little-endian: the alpha byte is the highest.
  const visible = (x: number, y: number) => pixels[y * width + x]! >>> 24 >= faintest;
  const rowSeen = (y: number) => {
    for (let x = 0; x < width; x++) if (visible(x, y)) return true;
    return false;
  };
  let top = 0;
  while (top < height && !rowSeen(top)) top++;
  if (top === height) return undefined;
  let bottom = height - 1;
  while (!rowSeen(bottom)) bottom--;
  const columnSeen = (x: number) => {
    for (let y = top; y <= bottom; y++) if (visible(x, y)) return true;
    return false;
  };
  let left = 0;
  while (!columnSeen(left)) left++;
  let right = width - 1;
  while (!columnSeen(right)) right--;
  return { x: left, y: top, w: right - left + 1, h: bottom - top + 1 };
}
