import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import { init } from '@jsquash/webp/encode.js';
import { defaultOptions } from '@jsquash/webp/meta.js';
import type { Canvas } from './picture';

// By its path: the package itself would fetch it as a page does.
const program = createRequire(import.meta.url).resolve('@jsquash/webp/codec/enc/webp_enc_simd.wasm');
const encoder = await init(new WebAssembly.Module(readFileSync(program)));

/**
 * How hard it looks for the smallest file. One more takes ten times as long, for three bytes of a hundred; filters for the
 * transparency take a third longer, for two of a thousand.
 */
const EFFORT = { method: 5, alpha_filtering: 0 };

/**
 * Transparency is stored without loss, and soft light would take most of the room: steps of 10 are enough for it, and larger
 * ones for narrow edges. The last one has to be 255.
 */
export function webp(canvas: Canvas, quality = 76, step = 10): Buffer {
  const { width, height } = canvas;
  const data = new Uint8Array(canvas.getContext('2d').getImageData(0, 0, width, height).data);
  for (let i = 3; i < data.length; i += 4) data[i] = Math.min(255, Math.round(data[i]! / step) * step);
  const file = encoder.encode(data, width, height, { ...defaultOptions, ...EFFORT, quality });
  if (!file) throw new Error(`WEBP_NOT_ENCODED ${width}x${height}`);
  // It is the encoder's own memory.
  return Buffer.from(file);
}
