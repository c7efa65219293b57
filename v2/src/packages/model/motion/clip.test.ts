/*
 * Writes CLIP with writeBoneClip and reads it back, first whole, then spoiled, then with keys that
 * aren't numbers. The spoiled files come from headed, which cuts the end off, and patched, which
 * swaps text. Both keep the header's length true, so that the checks behind it are reached.
 */
import { expect, test } from 'vitest';
import { moves, turns, writeBoneClip } from '../../write';
import { readM7011Clip, sampleM7011Node, type M7011Clip } from './clip';

/**
 * The event lies on the very end: 1000 milliseconds at speed 2 are second 2 of the clip, which
 * still counts.
 */
const CLIP: M7011Clip = {
  duration: 2,
  speed: 2,
  sampleRate: 60,
  tracks: new Map([
    ['Body', { position: moves({ 0: [0, 0, 0], 1: [4, 0, 0] }), rotation: turns({ 0: [0, 0, 0], 1: [0, 170, 0] }) }],
    ['Body/Fin', { scale: moves({ 0.5: [2, 2, 2] }) }],
  ]),
  events: [{ at: 1000, name: 'splash', args: ['鱼', 3] }],
  particles: [{ path: 'Body/Bubbles', begin: 250, end: 500 }],
};
const REST = { position: [9, 9, 9], rotation: [0, 0, 0, 1], scale: [1, 1, 1] };

test('a clip reads back as it was written, and moves what it names', () => {
  const clip = readM7011Clip(writeBoneClip('swim', CLIP));
  expect(clip).toEqual(CLIP);
  const half = sampleM7011Node(clip, 'Body', 0.5, REST);
  // Halfway to 170 degrees is 85, and a quaternion about y holds the sine of half its angle there.
  const quarterTurn = Math.sin((85 / 2 / 180) * Math.PI);
  expect(half).toEqual({ position: [2, 0, 0], rotation: expect.anything(), scale: REST.scale });
  expect(half.rotation[1]).toBeCloseTo(quarterTurn);
  expect(sampleM7011Node(clip, 'Body', 9, REST).position).toEqual([4, 0, 0]);
  // Without tracks for the path, the very same pose object comes back, not a copy.
  expect(sampleM7011Node(clip, 'Tail', 0.5, REST)).toBe(REST);
});

/** The file with its JSON changed, text for text of the same length. */
function patched(from: string, to: string): Uint8Array {
  const bytes = writeBoneClip('swim', CLIP);
  const text = new TextDecoder('latin1').decode(bytes);
  // Text of another length would shift the numbers behind it. Text that isn't found throws, so no
  // case runs on an unchanged file.
  if (!text.includes(from) || from.length !== to.length) throw new Error(from);
  return Uint8Array.from(text.replace(from, to), (letter) => letter.charCodeAt(0));
}

const written = writeBoneClip('swim', CLIP);
const headed = (length: number) => {
  const cut = written.slice(0, length);
  // The reader compares the number at byte 8 with the file's length.
  new DataView(cut.buffer).setUint32(8, length, true);
  return cut;
};

test.each([
  { why: 'of another length', bytes: written.slice(1), code: 'M7011_CLIP_HEADER' },
  { why: 'without its text', bytes: headed(100), code: 'M7011_CLIP_JSON' },
  { why: 'without its numbers', bytes: headed(written.length - 4), code: 'M7011_CLIP_CHUNK' },
  { why: 'of another kind', bytes: patched('cc.AnimationClip', 'cc.AnimationClap'), code: 'M7011_CLIP_TYPE' },
  {
    why: 'with packed keys',
    bytes: patched('"_isQuantized":false', '"_isQuantized":true '),
    code: 'M7011_CLIP_QUANTIZED',
  },
  { why: 'with a key too few', bytes: patched('"length":6}', '"length":5}'), code: 'M7011_CLIP_SAMPLES' },
  {
    why: 'with keys beyond its end',
    bytes: patched('"offset":32', '"offset":99'),
    code: 'M7011_CLIP_CHANNEL',
  },
])('a clip $why is refused', ({ bytes, code }) => {
  expect(() => readM7011Clip(bytes)).toThrow(code);
});

test('keys that are no numbers are left out, and with them a track that has no others', () => {
  // The first key has one bad value and is dropped with its time. The other track's only time is
  // bad, so scale is missing afterwards instead of being empty.
  const broken = { times: Float32Array.of(0, 1), values: Float32Array.of(1, NaN, 1, 5, 6, 7), width: 3 };
  const lost = { times: Float32Array.of(NaN), values: Float32Array.of(1, 1, 1), width: 3 };
  const tracks = new Map([['Body', { position: broken, scale: lost }]]);
  const clip = readM7011Clip(writeBoneClip('swim', { ...CLIP, tracks }));
  const position = { times: Float32Array.of(1), values: Float32Array.of(5, 6, 7), width: 3 };
  expect(clip.tracks.get('Body')).toEqual({ position });
});
