/*
 * Turns a clip's record and its binary file into tracks grouped by node path. The record gives the
 * length, the sample rate and a table, and each table entry only points to a run of floats, which
 * is then read out of the shared bytes. A bad header, channel name or range ends the whole read
 * through fail, so no half-read clip comes back.
 */
import type { M7011Clip, M7011KeyTrack, M7011NodeTracks } from '../../../src/packages/model';
import { viewOf } from '../../../src/packages/clip-container';
import { fieldsOf, isFinite, list } from '../../../src/packages/model/records';
import { fail, isInteger, requireValue } from '../../../src/primitives';

const CHANNELS = {
  position: { name: 'position', width: 3 },
  scale: { name: 'scale', width: 3 },
  quat: { name: 'rotation', width: 4 },
} as const satisfies Readonly<Record<string, { name: keyof M7011NodeTracks; width: number }>>;

/** Reads how a model moves: a record that is read by position, and keys of a time and its value in the file beside it. */
export function readCorvoClip(record: unknown, bytes: Uint8Array): M7011Clip {
  const [, , extension, duration, sample, , table] = list(record);
  const isClip = extension === '.bin' && isFinite(duration) && duration > 0 && isFinite(sample) && sample > 0;
  if (!isClip || table === null || typeof table !== 'object') return fail('CORVO_NATIVE_MODEL_CLIP');
  requireValue(bytes.length % 4 === 0, 'CORVO_NATIVE_MODEL_CLIP');
  const tracks = new Map<string, M7011NodeTracks>();
  for (const [path, channels] of Object.entries(table)) {
    const rows = Object.entries(fieldsOf(channels)).map(([channel, place]) => {
      // The own-property check keeps a channel called "constructor" from finding something
      // inherited and passing as known.
      const known = Object.hasOwn(CHANNELS, channel) ? CHANNELS[channel as keyof typeof CHANNELS] : undefined;
      return known ? [known.name, readKeys(bytes, place, known.width)] : fail('CORVO_NATIVE_MODEL_TRACK');
    });
    tracks.set(path, Object.fromEntries(rows) as M7011NodeTracks);
  }
  return { duration, speed: 1, sampleRate: sample, tracks, events: [], particles: [] };
}

function readKeys(bytes: Uint8Array, place: unknown, width: number): M7011KeyTrack {
  const { offset, frameCount: count } = fieldsOf(place);
  // Offset counts floats, not bytes, and each key takes one float more than its width, for the
  // time. With offset 10, two keys and width 3, the file needs (10 + 2 * 4) * 4 = 72 bytes.
  const isSound = isInteger(offset) && isInteger(count, 1) && (offset + count * (width + 1)) * 4 <= bytes.length;
  if (!isSound) return fail('CORVO_NATIVE_MODEL_TRACK');
  const view = viewOf(bytes);
  const numberAt = (key: number, i: number) => view.getFloat32((offset + key * (width + 1) + i) * 4, true);
  return {
    times: Float32Array.from({ length: count }, (_, key) => numberAt(key, 0)),
    values: Float32Array.from({ length: count * width }, (_, i) => numberAt(Math.floor(i / width), 1 + (i % width))),
    width,
  };
}
