import { fail } from '../../../primitives';
import type { ContainerObject } from '../../clip-container';
import { lastKeyAt, LINEAR, readKeys, valueBetween } from '../../curve';

/** One key of a curve whose tangents may have weights. */
export interface M7011CurveKey {
  /** Seconds of a clip, or the share of a particle's life. */
  readonly at: number;
  readonly value: number;
  /** How the value goes on from here: 1 stays, 2 is a curve, anything else a straight line. */
  readonly mode: number;
  /** Kept, though nothing follows it. */
  readonly ease: number;
  /** Slopes of the ways in and out. */
  readonly left: number;
  readonly right: number;
  /** Lengths of the tangents' handles, where a key has its own. */
  readonly leftWeight?: number;
  readonly rightWeight?: number;
}

/** A key on a plain line. */
export const lineKey = (at: number, value: number): M7011CurveKey => ({
  at,
  value,
  mode: LINEAR,
  ease: 0,
  left: 0,
  right: 0,
});

/** Bits of the weight mode. */
export const LEFT_WEIGHT = 1;
export const RIGHT_WEIGHT = 2;

/** The keys of a curve record, whose numbers lie in the container's chunk; none where it isn't a curve of numbers. */
export function realCurve(curve: ContainerObject, chunk: Uint8Array): M7011CurveKey[] {
  if (curve.__type__ !== 'cc.RealCurve' || !curve.bytes) return [];
  const { offset, length } = curve.bytes as ContainerObject;
  const isRange = isCount(offset) && isCount(length) && length >= 6 && offset + length <= chunk.length;
  if (!isRange) return fail('M7011_REAL_CURVE_RANGE');
  const { keys } = readKeys(chunk.subarray(offset, offset + length), 'M7011_REAL_CURVE_LENGTH');
  return keys.map(({ at, value, mode, ease, incoming, outgoing, weightMode, incomingWeight, outgoingWeight }) => ({
    at,
    value,
    mode,
    ease,
    left: incoming,
    right: outgoing,
    ...(weightMode & LEFT_WEIGHT && { leftWeight: incomingWeight }),
    ...(weightMode & RIGHT_WEIGHT && { rightWeight: outgoingWeight }),
  }));
}

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

/** The value at a time; the first and the last key hold before and after them. Nothing without keys. */
export function sampleM7011Curve(keys: readonly M7011CurveKey[], time: number): number | undefined {
  const index = lastKeyAt(keys, time);
  const from = keys[Math.max(index, 0)];
  const to = keys[index + 1];
  if (!from || !to || index < 0) return from?.value;
  return valueBetween(from, to, time, from.right, to.left, from.rightWeight, to.leftWeight);
}
