/** A key of a curve. Tangents are values per unit of time; flat where none is given. */
export interface CurveKey {
  readonly time: number;
  readonly value: number;
  readonly inTangent?: number;
  readonly outTangent?: number;
}

/** From a to b while t goes from 0 to 1, with the slopes that it has at both ends. */
export const curve = (t: number, a: number, b: number, out: number, into: number): number =>
  a + t * (out + t * (3 * (b - a) - 2 * out - into + t * (2 * (a - b) + out + into)));

export function corvoParticleCurve(keys: readonly CurveKey[], time: number): number {
  const next = keys.findIndex((key) => time <= key.time);
  const b = keys[next] ?? keys.at(-1);
  const a = keys[next - 1];
  if (!a || !b) return b?.value ?? 0;
  const span = b.time - a.time;
  const share = (time - a.time) / (span || 1);
  return curve(share, a.value, b.value, (a.outTangent ?? 0) * span, (b.inTangent ?? 0) * span);
}

/** Opacity that is full until then, and gone at the end. */
export const dissolve =
  (after: number) =>
  (t: number): number =>
    t <= after ? 1 : (1 - t) / (1 - after);

export const expansion = (t: number): number => curve(t, 0.2, 1, 2.49, 0);

/** A whole number of 0 to 255, as a share. */
export const shade = (value: number): number => Math.round(value) / 255;

export const between = (a: number, b: number): number => a + Math.random() * (b - a);

/** A direction; all are equally likely. */
export function anyDirection(): { x: number; y: number; z: number } {
  const height = between(-1, 1);
  const around = between(0, 2 * Math.PI);
  const level = Math.sqrt(1 - height * height);
  return { x: level * Math.cos(around), y: level * Math.sin(around), z: -height };
}
