import UPNG from 'upng-js';
import { picture, type Canvas } from './picture';

/** Transparency is stored without loss, and soft light would take most of the room: some steps are enough for it. */
const STEP = 10;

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

export function webp(canvas: Canvas, quality = 76): Buffer {
  const pixels = canvas.getContext('2d').getImageData(0, 0, canvas.width, canvas.height);
  const { data } = pixels;
  for (let i = 3; i < data.length; i += 4) data[i] = Math.min(255, Math.round(data[i]! / STEP) * STEP);
  // The caller's own canvas stays as it was drawn.
  const stepped = picture(canvas.width, canvas.height, (pen) => pen.putImageData(pixels, 0, 0));
  return stepped.encodeSync('webp', quality);
}
