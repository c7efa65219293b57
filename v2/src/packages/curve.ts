import { fail, requireValue } from '../primitives';
import { viewOf } from './clip-container';

export const LINEAR = 0;
export const STEP = 1;
export const CUBIC = 2;

export interface VoskCurveKey {
  /** Seconds. */
  readonly at: number;
  readonly value: number;
  /** How the value goes on from here: `STEP` or `CUBIC`; anything else is linear. */
  readonly mode: number;
  /** Tangents, in value for each second. */
  readonly incoming: number;
  readonly outgoing: number;
}

/** Bits that say which fields a key has besides flags and value, in their order. */
export const KEY_FIELDS = { mode: 2, weightMode: 4, incoming: 8, incomingWeight: 16, outgoing: 32, outgoingWeight: 64 };

/** Reads one block of keys. */
export function readCurve(block: Uint8Array): VoskCurveKey[] {
  requireValue(block.length >= 6, 'VOSK_NATIVE_CURVE');
  const view = viewOf(block);
  const count = view.getUint32(2, true);
  requireValue(6 + 12 * count <= block.length, 'VOSK_NATIVE_CURVE_SIZE');
  let end = 6 + 4 * count;
  /** The place of a field of that size. */
  const take = (size: number): number => {
    end += size;
    return end <= block.length ? end - size : fail('VOSK_NATIVE_CURVE_SIZE');
  };
  const keys: VoskCurveKey[] = [];
  for (let i = 0; i < count; i++) {
    const at = view.getFloat32(6 + 4 * i, true);
    const flags = view.getUint32(take(4), true);
    const has = (field: keyof typeof KEY_FIELDS) => (flags & KEY_FIELDS[field]) !== 0;
    const value = view.getFloat32(take(4), true);
    const mode = has('mode') ? view.getUint8(take(1)) : LINEAR;
    if (has('weightMode')) take(1);
    const incoming = has('incoming') ? view.getFloat32(take(4), true) : 0;
    if (has('incomingWeight')) take(4);
    const outgoing = has('outgoing') ? view.getFloat32(take(4), true) : 0;
    if (has('outgoingWeight')) take(4);
    const sound = [at, value, incoming, outgoing].every(Number.isFinite) && at >= (keys.at(-1)?.at ?? at);
    requireValue(sound, 'VOSK_NATIVE_CURVE_VALUE');
    keys.push({ at, value, mode, incoming, outgoing });
  }
  requireValue(end === block.length, 'VOSK_NATIVE_CURVE_SIZE');
  return keys;
}

/** The value at a time in seconds. The first and the last key hold before and after them: loops are the caller's. */
export function sampleVoskChannel(keys: readonly VoskCurveKey[], at: number): number {
  const first = keys[0]!;
  const last = keys[keys.length - 1]!;
  if (at <= first.at) return first.value;
  if (at >= last.at) return last.value;
  const index = lastKeyAt(keys, at);
  const from = keys[index]!;
  const to = keys[index + 1]!;
  if (from.mode === STEP) return from.value;
  const span = to.at - from.at;
  const t = (at - from.at) / span;
  if (from.mode !== CUBIC) return from.value + (to.value - from.value) * t;
  const rest = 1 - t;
  const leaving = from.value + (span * from.outgoing) / 3;
  const arriving = to.value - (span * to.incoming) / 3;
  return rest * rest * rest * from.value + 3 * rest * t * (rest * leaving + t * arriving) + t * t * t * to.value;
}

/** The last of the keys that have begun at a time, or -1. Keys are in order of time. */
export function lastKeyAt(keys: readonly { readonly at: number }[], at: number): number {
  let low = -1;
  let high = keys.length;
  while (high - low > 1) {
    const middle = (low + high) >> 1;
    if (keys[middle]!.at <= at) low = middle;
    else high = middle;
  }
  return low;
}
