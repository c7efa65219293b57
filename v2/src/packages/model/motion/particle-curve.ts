/*
 * Turns a particle system's serialized curve into the weighted keys that sampleM7011Curve reads.
 * One reader unwraps a range record into its spline and multiplier and hands both to the other,
 * which pairs times with key records by index and scales values and slopes alike.
 */
import type { AssetRecord } from '../../import-document';
import { prefabNode } from '../prefab/prefab';
import { list, numberOr } from '../records';
import { LEFT_WEIGHT, RIGHT_WEIGHT, type M7011CurveKey } from './real-curve';

/** A curve of a particle system, by the record that may scale it. */
export function readM7011ParticleCurve(document: AssetRecord, range: unknown): M7011CurveKey[] {
  const { spline, multiplier } = prefabNode(document, range)?.data ?? {};
  return readM7011ParticleSpline(document, spline, numberOr(multiplier, 1));
}

export function readM7011ParticleSpline(document: AssetRecord, spline: unknown, multiplier = 1): M7011CurveKey[] {
  const { _times, _values } = prefabNode(document, spline)?.data ?? {};
  const times = list(_times);
  // The values set the number of keys: one without a time lands at 0, and surplus times are
  // ignored.
  return list(_values).map((raw, i) => {
    const key = prefabNode(document, raw)?.data ?? {};
    const number = (field: string) => numberOr(key[field], 0);
    /** Scaled values steepen the slope, and the handle still reaches as far in time. */
    const weight = (side: 'left' | 'right') => {
      // With slope 0.75, multiplier 3.2 and weight 1, the new weight is 2.6 / 1.25 = 2.08. Its
      // reach in time stays 0.8, as 1 / 1.25 and 2.08 / 2.6.
      const slope = number(`${side}Tangent`);
      return (number(`${side}TangentWeight`) * Math.hypot(1, slope * multiplier)) / Math.hypot(1, slope);
    };
    const weights = number('tangentWeightMode');
    return {
      at: numberOr(times[i], 0),
      value: number('value') * multiplier,
      mode: number('interpolationMode'),
      ease: number('easingMethod'),
      left: number('leftTangent') * multiplier,
      right: number('rightTangent') * multiplier,
      ...(weights & LEFT_WEIGHT && { leftWeight: weight('left') }),
      ...(weights & RIGHT_WEIGHT && { rightWeight: weight('right') }),
    };
  });
}
