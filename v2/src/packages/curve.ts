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

/** All that a block says of a key. Fields that it lacks are 0. */
export interface StoredKey extends VoskCurveKey {
  readonly ease: number;
  readonly weightMode: number;
  readonly incomingWeight: number;
  readonly outgoingWeight: number;
}

/** Reads the keys of a block, and how many bytes they take. One that ends too early is refused with that code. */
export function readKeys(block: Uint8Array, code: string): { readonly keys: StoredKey[]; readonly size: number } {
  const view = viewOf(block);
  const count = view.getUint32(2, true);
  requireValue(6 + 12 * count <= block.length, code);
  let size = 6 + 4 * count;
  /** The place of a field of that many bytes. */
  const take = (bytes: number): number => {
    size += bytes;
    return size <= block.length ? size - bytes : fail(code);
  };
  const keys = Array.from({ length: count }, (_, i) => {
    const flags = view.getUint32(take(4), true);
    const value = view.getFloat32(take(4), true);
    const byte = (field: number) => (flags & field ? view.getUint8(take(1)) : 0);
    const float = (field: number) => (flags & field ? view.getFloat32(take(4), true) : 0);
    return {
      at: view.getFloat32(6 + 4 * i, true),
      value,
      ease: (flags >>> 8) & 255,
      mode: byte(KEY_FIELDS.mode),
      weightMode: byte(KEY_FIELDS.weightMode),
      incoming: float(KEY_FIELDS.incoming),
      incomingWeight: float(KEY_FIELDS.incomingWeight),
      outgoing: float(KEY_FIELDS.outgoing),
      outgoingWeight: float(KEY_FIELDS.outgoingWeight),
    };
  });
  return { keys, size };
}

/** Reads one block of keys, whose tangents count without their weights. */
export function readCurve(block: Uint8Array): VoskCurveKey[] {
  requireValue(block.length >= 6, 'VOSK_NATIVE_CURVE');
  const { keys, size } = readKeys(block, 'VOSK_NATIVE_CURVE_SIZE');
  const isSound = ({ at, value, incoming, outgoing }: StoredKey, i: number) =>
    [at, value, incoming, outgoing].every(Number.isFinite) && at >= (keys[i - 1]?.at ?? at);
  requireValue(keys.every(isSound), 'VOSK_NATIVE_CURVE_VALUE');
  requireValue(size === block.length, 'VOSK_NATIVE_CURVE_SIZE');
  return keys.map(({ at, value, mode, incoming, outgoing }) => ({ at, value, mode, incoming, outgoing }));
}

/** The value at a time in seconds. The first and the last key hold before and after them: loops are the caller's. */
export function sampleVoskChannel(keys: readonly VoskCurveKey[], at: number): number {
  if (at <= keys[0]!.at) return keys[0]!.value;
  const index = lastKeyAt(keys, at);
  const from = keys[index]!;
  const to = keys[index + 1];
  return to ? valueBetween(from, to, at, from.outgoing, to.incoming) : from.value;
}

type Key = Pick<VoskCurveKey, 'at' | 'value' | 'mode'>;

/**
 * The value on the way from a key to the next, by the slopes out of the one and into the other. Handles reach over a third of
 * the way, or as far as their weights say.
 */
export function valueBetween(
  from: Key,
  to: Key,
  at: number,
  outgoing: number,
  incoming: number,
  outgoingWeight?: number,
  incomingWeight?: number,
): number {
  if (from.mode === STEP) return from.value;
  const span = to.at - from.at;
  const t = (at - from.at) / span;
  if (from.mode !== CUBIC) return from.value + (to.value - from.value) * t;
  const leaving = reach(span, outgoing, outgoingWeight);
  const arriving = reach(span, incoming, incomingWeight);
  const isWeighted = outgoingWeight !== undefined || incomingWeight !== undefined;
  const u = isWeighted ? shareAt(t, leaving / span, 1 - arriving / span) : t;
  return bezier(from.value, from.value + outgoing * leaving, to.value - incoming * arriving, to.value, u);
}

/** How far in time a tangent's handle reaches. */
const reach = (span: number, slope: number, weight: number | undefined) =>
  weight === undefined ? span / 3 : weight / Math.sqrt(1 + slope * slope);

const HALVINGS = 18;

/** How far along the curve a time lies, between two handles. */
function shareAt(time: number, one: number, other: number): number {
  let low = 0;
  let high = 1;
  let middle = 0.5;
  for (let i = 0; i < HALVINGS; i++) {
    middle = (low + high) / 2;
    if (bezier(0, one, other, 1, middle) < time) low = middle;
    else high = middle;
  }
  return middle;
}

function bezier(a: number, b: number, c: number, d: number, u: number): number {
  const rest = 1 - u;
  return rest * rest * rest * a + 3 * rest * rest * u * b + 3 * rest * u * u * c + u * u * u * d;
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
