/*
 * Turns the colour settings of an emitter into a sampler that writes four channels into the
 * caller's list. The mode of the record picks how: fixed bytes, curves over time, a blend of two
 * samplers by the random share, or a random pick among keys. All records are read once, up front,
 * so that sampling only computes numbers and makes no new lists.
 */
import { fail, requireValue } from '../../primitives';
import type { AssetRecord } from '../import-document';
import { lineKey, sampleM7011Curve, type M7011CurveKey } from '../model/motion/real-curve';
import { prefabNode } from '../model/prefab/prefab';
import { list, numberOr, type Fields } from '../model/records';
import type { Numbers } from '../model/space/vector';
import { mix } from '../../presentation/easing';

/** Writes red, green, blue and alpha, 0 to 255, by a time and a random share. */
export type ColorSampler = (time: number, share: number, out: Numbers) => void;

const WHITE = 0xffffffff;

export const colorBytes = (value: unknown): readonly number[] => {
  // The number sits second in the packed list, with red in its lowest byte: 0x80ff0000 gives 0, 0,
  // 255 and 128. The unsigned shift and the mask keep each channel within 0 to 255.
  const bits = numberOr(list(value)[1], WHITE);
  return [0, 8, 16, 24].map((shift) => (bits >>> shift) & 255);
};

export const plainColor =
  (color: readonly number[]): ColorSampler =>
  (_time, _share, out) => {
    for (let i = 0; i < 4; i++) out[i] = color[i]!;
  };

/** Reads a colour of an emitter: one, a gradient, anything between two of them, or any of a gradient's own. */
export function readColor(document: AssetRecord, reference: unknown, random = Math.random): ColorSampler {
  // A reference that leads to no record counts as an empty one: mode 0, a plain colour.
  const range = prefabNode(document, reference)?.data ?? {};
  const { _mode: mode = 0 } = range;
  const gradient = (raw: unknown) => readGradient(document, raw);
  if (mode === 0) return plainColor(colorBytes(range.color));
  if (mode === 1) return gradient(range.gradient);
  if (mode === 2) return between(plainColor(colorBytes(range.colorMin)), plainColor(colorBytes(range.colorMax)));
  if (mode === 3) return between(gradient(range.gradientMin), gradient(range.gradientMax));
  if (mode !== 4) return fail(`M7011_SOURCE_BATTLE_PARTICLE_COLOR:${String(mode)}`);
  const { colors, alphas } = keysOf(document, range.gradient);
  // Picking from an empty list would give undefined, so both kinds of keys must be there before a
  // sampler is made.
  requireValue(colors.length && alphas.length, 'M7011_SOURCE_BATTLE_PARTICLE_RANDOM_COLOR');
  const any = <Key>(keys: readonly Key[]) => keys[Math.floor(random() * keys.length)]!;
  // Draws anew at each call, colour and alpha apart, whatever the time and share. A caller that
  // wants one colour for a particle's whole life has to keep the result.
  return (_time, _share, out) => {
    const { color } = any(colors);
    for (let i = 0; i < 3; i++) out[i] = color[i]!;
    out[3] = any(alphas).alpha;
  };
}

function between(from: ColorSampler, to: ColorSampler): ColorSampler {
  // Reused by each call of this sampler: the first colour goes straight to `out`, the second waits
  // here.
  const other = [0, 0, 0, 0];
  return (time, share, out) => {
    from(time, share, out);
    to(time, share, other);
    for (let i = 0; i < 4; i++) out[i] = Math.floor(mix(out[i]!, other[i]!, share));
  };
}

function keysOf(document: AssetRecord, gradient: unknown) {
  const { colorKeys, alphaKeys } = prefabNode(document, gradient)?.data ?? {};
  const fields = (keys: unknown): Fields[] => list(keys).map((key) => prefabNode(document, key)?.data ?? {});
  return {
    colors: fields(colorKeys).map(({ time, color }) => ({ at: numberOr(time, 0), color: colorBytes(color) })),
    alphas: fields(alphaKeys).map(({ time, alpha }) => ({ at: numberOr(time, 0), alpha: numberOr(alpha, 1) })),
  };
}

/** Every channel goes straight from key to key. One without keys is full. */
function readGradient(document: AssetRecord, gradient: unknown): ColorSampler {
  const { colors, alphas } = keysOf(document, gradient);
  // Red, green and blue share the times of the colour keys; alpha follows its own.
  const channels = [0, 1, 2].map((i) => ramped(colors.map(({ at, color }) => lineKey(at, color[i]!))));
  channels.push(ramped(alphas.map(({ at, alpha }) => lineKey(at, alpha))));
  return (time, _share, out) => {
    for (let i = 0; i < 4; i++) out[i] = Math.floor(sampleM7011Curve(channels[i]!, time) ?? 255);
  };
}

/** Colours come out of nothing before their first key, and go back there after their last. */
function ramped(keys: readonly M7011CurveKey[]): readonly M7011CurveKey[] {
  // A single key passes unchanged and gets no ramp. Keys at 0.2 and 1 gain a zero at 0 and nothing
  // at the end.
  const [first, last] = [keys[0], keys.at(-1)];
  if (!first || !last || keys.length < 2) return keys;
  return [...(first.at > 0 ? [lineKey(0, 0)] : []), ...keys, ...(last.at < 1 ? [lineKey(1, 0)] : [])];
}
