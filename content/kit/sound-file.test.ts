/*
 * Checks that the header written by `mp3` agrees with its file: the byte count, and the samples
 * left once both cuts are taken off.
 */
import { expect, test } from 'vitest';
import { RATE, sound } from './sound';
import { mp3 } from './sound-file';

const FRAME = 576;

test.each([0.04, 0.5, 2.7])('a sound of %s s says how many samples players have to cut off', (length) => {
  const samples = sound([{ pitch: 440, length }]);
  const file = mp3(samples);
  expect(file.toString('latin1', 13, 17)).toBe('Info');
  // The upper 12 bits of `cut` are for the front, the lower 12 for the end.
  const [frames, bytes, cut] = [file.readUInt32BE(21), file.readUInt32BE(25), file.readUIntBE(50, 3)];
  expect(bytes).toBe(file.length);
  expect(frames * FRAME - (cut >> 12) - (cut & 4095)).toBe(Math.ceil(length * RATE));
});
