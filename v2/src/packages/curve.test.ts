/*
 * Builds blocks of keys byte by byte and checks what the reader makes of them, sound or broken.
 * Sampling is tested apart from that, on keys written out by hand.
 */
import { expect, test } from 'vitest';
import { CUBIC, LINEAR, readCurve, sampleVoskChannel, STEP } from './curve';

/** A block of keys that are [time, flags, value, then the fields that the flags name as [size, number]]. */
function block(keys: readonly (readonly [number, number, number, ...(readonly [number, number])[]])[], spare = 0) {
  // The size -4 marks the flags as a whole number of four bytes, since a plain 4 stands for a
  // float.
  const parts = keys.flatMap(([, flags, value, ...fields]) => [[-4, flags], [4, value], ...fields]);
  const size = parts.reduce((sum, [length]) => sum + Math.abs(length!), 6 + 4 * keys.length + spare);
  const view = new DataView(new ArrayBuffer(size));
  // The count stands at byte 2, followed by all the times and only then by each key's flags, value
  // and fields.
  view.setUint32(2, keys.length, true);
  for (const [i, [at]] of keys.entries()) view.setFloat32(6 + 4 * i, at, true);
  let end = 6 + 4 * keys.length;
  for (const [length, value] of parts) {
    if (length === -4) view.setUint32(end, value!, true);
    else if (length === 4) view.setFloat32(end, value!, true);
    else view.setUint8(end, value!);
    end += Math.abs(length!);
  }
  return new Uint8Array(view.buffer);
}

test('a block holds keys with the fields that their flags name', () => {
  // The second key sets each field's bit, and also bit 1, which names no field and so takes no
  // bytes. Both weights, 9, are read but dropped from the result.
  const all = block([
    [0, 0, 5],
    [0.5, 2 + 4 + 8 + 16 + 32 + 64 + 1, 7, [1, CUBIC], [1, 3], [4, 1.5], [4, 9], [4, -2], [4, 9]],
  ]);
  expect(readCurve(all)).toEqual([
    { at: 0, value: 5, mode: LINEAR, incoming: 0, outgoing: 0 },
    { at: 0.5, value: 7, mode: CUBIC, incoming: 1.5, outgoing: -2 },
  ]);
  expect(readCurve(block([]))).toEqual([]);
});

// The second block claims 4294967295 keys, and must be refused by its length before any key is
// read.
test.each([
  { why: 'no room for a count', bytes: new Uint8Array(5), code: 'VOSK_NATIVE_CURVE' },
  { why: 'more keys than bytes', bytes: new Uint8Array([0, 0, 255, 255, 255, 255]), code: 'VOSK_NATIVE_CURVE_SIZE' },
  { why: 'a field cut off', bytes: block([[0, 8, 1]]), code: 'VOSK_NATIVE_CURVE_SIZE' },
  { why: 'bytes left over', bytes: block([[0, 0, 1]], 1), code: 'VOSK_NATIVE_CURVE_SIZE' },
  {
    why: 'time running back',
    bytes: block([
      [1, 0, 1],
      [0, 0, 1],
    ]),
    code: 'VOSK_NATIVE_CURVE_VALUE',
  },
  { why: 'no number', bytes: block([[0, 0, NaN]]), code: 'VOSK_NATIVE_CURVE_VALUE' },
])('a block with $why is refused', ({ bytes, code }) => {
  // The pattern is anchored at both ends because the shortest code also begins the others.
  expect(() => readCurve(bytes)).toThrow(new RegExp(`^${code}$`));
});

// The cubic middle, at time 2: handles reach a third of the span of 2, so the inner points are 10
// + 5 · 2/3 = 13.33 and 20, and halfway 1.25 + 5 + 7.5 + 2.5 = 16.25. Mode 9 is unknown and runs
// linear.
test.each([
  { mode: LINEAR, middle: 15 },
  { mode: STEP, middle: 10 },
  { mode: CUBIC, middle: 16.25 },
  { mode: 9, middle: 15 },
])('mode $mode runs from key to key and holds at both ends', ({ mode, middle }) => {
  const key = { mode, incoming: 0, outgoing: 5 };
  const keys = [
    { ...key, at: 1, value: 10 },
    { ...key, at: 3, value: 20 },
    { ...key, at: 4, value: 0 },
  ];
  expect([0, 1, 2, 3, 4, 9].map((at) => sampleVoskChannel(keys, at))).toEqual([10, 10, middle, 20, 0, 0]);
});
