import { fail, requireValue } from '../../../primitives';
import { viewOf, type ContainerObject } from '../../clip-container';
import { CUBIC, KEY_FIELDS, lastKeyAt, LINEAR, STEP } from '../../curve';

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

/** Bits of the weight mode. */
export const LEFT_WEIGHT = 1;
export const RIGHT_WEIGHT = 2;

/** The keys of a curve record, whose numbers lie in the container's chunk; none where it isn't a curve of numbers. */
export function realCurve(curve: ContainerObject, chunk: Uint8Array): M7011CurveKey[] {
  if (curve.__type__ !== 'cc.RealCurve' || !curve.bytes) return [];
  const { offset, length } = curve.bytes as ContainerObject;
  const isRange = isCount(offset) && isCount(length) && length >= 6 && offset + length <= chunk.length;
  if (!isRange) return fail('M7011_REAL_CURVE_RANGE');
  const view = viewOf(chunk.subarray(offset, offset + length));
  const count = view.getUint32(2, true);
  requireValue(6 + 12 * count <= length, 'M7011_REAL_CURVE_LENGTH');
  let end = 6 + 4 * count;
  const take = (size: number): number => {
    end += size;
    return end <= length ? end - size : fail('M7011_REAL_CURVE_LENGTH');
  };
  return Array.from({ length: count }, (_, i) => {
    const flags = view.getUint32(take(4), true);
    const byte = (field: number) => (flags & field ? view.getUint8(take(1)) : 0);
    const float = (field: number) => (flags & field ? view.getFloat32(take(4), true) : 0);
    const value = view.getFloat32(take(4), true);
    const mode = byte(KEY_FIELDS.mode);
    const weights = byte(KEY_FIELDS.weightMode);
    const left = float(KEY_FIELDS.incoming);
    const leftWeight = float(KEY_FIELDS.incomingWeight);
    const right = float(KEY_FIELDS.outgoing);
    const rightWeight = float(KEY_FIELDS.outgoingWeight);
    return {
      at: view.getFloat32(6 + 4 * i, true),
      value,
      mode,
      ease: (flags >>> 8) & 255,
      left,
      right,
      ...(weights & LEFT_WEIGHT && { leftWeight }),
      ...(weights & RIGHT_WEIGHT && { rightWeight }),
    };
  });
}

const isCount = (value: unknown): value is number => Number.isSafeInteger(value) && (value as number) >= 0;

/** The value at a time; the first and the last key hold before and after them. Nothing without keys. */
export function sampleM7011Curve(keys: readonly M7011CurveKey[], time: number): number | undefined {
  const index = lastKeyAt(keys, time);
  const from = keys[Math.max(index, 0)];
  const to = keys[index + 1];
  if (!from || !to || index < 0 || from.mode === STEP) return from?.value;
  const span = to.at - from.at;
  const t = (time - from.at) / span;
  if (from.mode !== CUBIC) return from.value + (to.value - from.value) * t;
  const leaving = reach(span, from.right, from.rightWeight);
  const arriving = reach(span, to.left, to.leftWeight);
  const isWeighted = from.rightWeight !== undefined || to.leftWeight !== undefined;
  const u = isWeighted ? shareAt(t, leaving / span, 1 - arriving / span) : t;
  return bezier(from.value, from.value + from.right * leaving, to.value - to.left * arriving, to.value, u);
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

/** A key on a plain line. */
export const lineKey = (at: number, value: number): M7011CurveKey => ({
  at,
  value,
  mode: LINEAR,
  ease: 0,
  left: 0,
  right: 0,
});
