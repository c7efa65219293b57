import { fail, requireValue } from '../../primitives';
import type { AssetRecord } from '../import-document';
import { readM7011ParticleSpline } from '../model/motion/particle-curve';
import { sampleM7011Curve } from '../model/motion/real-curve';
import { prefabNode } from '../model/prefab/prefab';
import { numberOr } from '../model/records';
import { mix } from '../../presentation/easing';

/** A number by a time and a random share, which is drawn once where several numbers belong together. */
export type Sampler = (time: number, share: number) => number;

export const always =
  (value: number): Sampler =>
  () =>
    value;

/** Reads what a setting of an emitter is: a number, a curve, or anything between two of them. */
export function readCurve(document: AssetRecord, reference: unknown, fallback = 0): Sampler {
  const range = prefabNode(document, reference)?.data ?? {};
  const { mode = 0 } = range;
  const spline = (raw: unknown) => readSpline(document, raw, numberOr(range.multiplier, 1));
  if (mode === 0) return always(numberOr(range.constant, fallback));
  if (mode === 1) return spline(range.spline);
  if (mode === 2) {
    const [least, most] = [spline(range.splineMin), spline(range.splineMax)];
    return (time, share) => mix(least(time), most(time), share);
  }
  if (mode !== 3) return fail(`M7011_SOURCE_BATTLE_PARTICLE_RANGE:${String(mode)}`);
  const [least, most] = [numberOr(range.constantMin, 0), numberOr(range.constantMax, 0)];
  return (_, share) => mix(least, most, share);
}

const REPEATS = 2;

/** How a time before or after all keys is taken: from 2 on the curve goes round, above that there and back again. */
function readSpline(document: AssetRecord, spline: unknown, multiplier: number): (time: number) => number {
  const keys = readM7011ParticleSpline(document, spline, multiplier);
  requireValue(keys.length, 'M7011_SOURCE_BATTLE_PARTICLE_CURVE');
  const { preExtrapolation: before, postExtrapolation: after } = prefabNode(document, spline)?.data ?? {};
  const first = keys[0]!.at;
  const span = keys.at(-1)!.at - first;
  const within = (time: number, how: number) => {
    if (!(span > 0) || how < REPEATS) return time;
    const round = how === REPEATS ? span : span * 2;
    const offset = (((time - first) % round) + round) % round;
    return first + (how === REPEATS ? offset : Math.min(offset, round - offset));
  };
  return (time) => {
    const at = time < first ? within(time, numberOr(before, 1)) : time;
    return sampleM7011Curve(keys, time > first + span ? within(time, numberOr(after, 1)) : at) ?? 0;
  };
}
