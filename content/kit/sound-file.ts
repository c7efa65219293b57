import { createMp3Encoder } from 'wasm-media-encoders';
import { RATE, type Samples } from './sound';

const encoder = await createMp3Encoder();

/** 0 is the best and largest, 9 the worst. */
const QUALITY = 4;
const FRAME = 576;
/** What the encoder puts before the first sample. */
const DELAY = 576;

/**
 * Sounds are made as loud as can be. How much of that their file keeps depends on how the client plays it, so that all games
 * are equally loud: as it is, turned down by a table or by the screen, or turned down to a quarter.
 */
export const LEVELS = { asItIs: 0.42, turnedDown: 0.7, turnedLow: 0.95 } as const;
export type Level = keyof typeof LEVELS;

/** A sound file of the kind that its name tells. */
export const soundFile = (name: string, samples: Samples, level?: Level): Buffer =>
  (name.endsWith('.wav') ? wav : mp3)(samples, level);

/** A mono MP3 file that plays exactly these samples, so that music loops without a gap. */
export function mp3(samples: Samples, level: Level = 'asItIs'): Buffer {
  encoder.configure({ sampleRate: RATE, channels: 1, vbrQuality: QUALITY });
  // Each call gives back the encoder's own memory: it is copied before the next one.
  const quieter = samples.map((value) => value * LEVELS[level]);
  const sound = Buffer.concat([Buffer.from(encoder.encode([quieter])), Buffer.from(encoder.finalize())]);
  return Buffer.concat([info(frames(sound), sound.length, samples.length), sound]);
}

/** Bytes of a frame by the four bits that tell its bitrate, at `RATE` and without the padding byte. */
const FRAME_BYTES = [0, 8, 16, 24, 32, 40, 48, 56, 64, 80, 96, 112, 128, 144, 160].map((kilobits) =>
  Math.floor((72_000 * kilobits) / RATE),
);

function frames(sound: Buffer): number {
  let count = 0;
  for (let at = 0; at + 4 <= sound.length; count++) {
    const bits = sound[at + 2]!;
    const bytes = FRAME_BYTES[bits >> 4];
    if (sound[at] !== 0xff || !bytes) throw new Error(`SOUND_FRAME_UNKNOWN ${at}`);
    at += bytes + ((bits >> 1) & 1);
  }
  return count;
}

/** The silent frame before all others. It tells players how much to cut off at both ends. */
function info(count: number, bytes: number, length: number): Buffer {
  const frame = Buffer.alloc(FRAME_BYTES[3]!);
  frame.writeUInt32BE(0xfff330c4, 0);
  frame.write('Info', 13);
  // Only the numbers of frames and of bytes follow.
  frame.writeUInt32BE(3, 17);
  frame.writeUInt32BE(count, 21);
  frame.writeUInt32BE(frame.length + bytes, 25);
  frame.write('LAME3.100', 29);
  frame.writeUIntBE(DELAY * 4096 + (count * FRAME - DELAY - length), 50, 3);
  return frame;
}

/** A 16-bit mono WAV file. */
export function wav(samples: Samples, level: Level = 'asItIs'): Buffer {
  const file = Buffer.alloc(44 + samples.length * 2);
  file.write('RIFF', 0);
  file.writeUInt32LE(file.length - 8, 4);
  file.write('WAVEfmt ', 8);
  file.writeUInt32LE(16, 16);
  file.writeUInt16LE(1, 20);
  file.writeUInt16LE(1, 22);
  file.writeUInt32LE(RATE, 24);
  file.writeUInt32LE(RATE * 2, 28);
  file.writeUInt16LE(2, 32);
  file.writeUInt16LE(16, 34);
  file.write('data', 36);
  file.writeUInt32LE(samples.length * 2, 40);
  samples.forEach((value, index) => file.writeInt16LE(Math.round(value * LEVELS[level] * 32767), 44 + index * 2));
  return file;
}
