import UPNG from 'upng-js';
import type { Canvas } from './picture';
import { webp } from './webp';

/** A picture file of the kind that its name tells. */
export function imageFile(name: string, canvas: Canvas): Buffer {
  if (name.endsWith('.webp')) return webp(canvas);
  if (name.endsWith('.jpg')) return canvas.encodeSync('jpeg', 82);
  return png(canvas);
}

/** Pictures that are larger than this share 256 colours, chosen for each: nobody sees it, and a third of the bytes is left. */
const SMALL = 8000;

function png(canvas: Canvas): Buffer {
  const whole = canvas.encodeSync('png', { filters: 0x40 });
  if (whole.length < SMALL) return whole;
  const { width, height } = canvas;
  const { data } = canvas.getContext('2d').getImageData(0, 0, width, height);
  return Buffer.from(UPNG.encode([new Uint8Array(data).buffer], width, height, 256));
}
