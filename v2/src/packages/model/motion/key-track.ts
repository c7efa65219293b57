/** One moving property of a bone. */
export interface M7011KeyTrack {
  /** Seconds, in order. */
  readonly times: Float32Array;
  /** `width` numbers for each time. */
  readonly values: Float32Array;
  /** 3, or 4 for quaternions. */
  readonly width: number;
}

/** The track's value at a time in seconds, held before the first and after the last key; the base without a track. */
export function sampleKeys(
  track: M7011KeyTrack | undefined,
  seconds: number,
  base: readonly number[],
  isRotation = false,
): number[] {
  const out: number[] = [];
  sampleKeysInto(track, seconds, base, isRotation, out);
  return out;
}

export function sampleKeysInto(
  track: M7011KeyTrack | undefined,
  seconds: number,
  base: readonly number[],
  isRotation: boolean,
  out: number[],
): void {
  if (!track) {
    for (let i = 0; i < base.length; i++) out[i] = base[i]!;
    return;
  }
  const { times, values, width } = track;
  const last = times.length - 1;
  let from = -1;
  let to = last + 1;
  while (to - from > 1) {
    const middle = (from + to) >> 1;
    if (times[middle]! <= seconds) from = middle;
    else to = middle;
  }
  from = Math.max(from, 0);
  to = Math.min(to, last);
  const t = from === to ? 0 : (seconds - times[from]!) / (times[to]! - times[from]!);
  if (isRotation && t > 0) return between(values, from * width, to * width, t, out);
  for (let i = 0; i < width; i++) {
    const value = values[from * width + i]!;
    out[i] = value + (values[to * width + i]! - value) * t;
  }
}

/** So close together that a straight line is as good, and the arc's sine no divisor. */
const ALIKE = 0.9995;

/** The quaternion on the shorter arc between two. */
function between(values: Float32Array, from: number, to: number, t: number, out: number[]): void {
  let cosine = 0;
  for (let i = 0; i < 4; i++) cosine += values[from + i]! * values[to + i]!;
  const side = cosine < 0 ? -1 : 1;
  const angle = Math.acos(Math.min(Math.abs(cosine), 1));
  const isArc = Math.abs(cosine) < ALIKE;
  const before = isArc ? Math.sin((1 - t) * angle) / Math.sin(angle) : 1 - t;
  const after = (isArc ? Math.sin(t * angle) / Math.sin(angle) : t) * side;
  let length = 0;
  for (let i = 0; i < 4; i++) {
    out[i] = values[from + i]! * before + values[to + i]! * after;
    length += out[i]! * out[i]!;
  }
  if (isArc || !length) return;
  for (let i = 0; i < 4; i++) out[i]! /= Math.sqrt(length);
}
