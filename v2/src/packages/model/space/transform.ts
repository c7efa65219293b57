import { KINDS } from '../../kinds';
import { packed, type Fields } from '../records';
import { NO_TURN, ORIGIN, rotateInto, type Numbers, type Point3, type Quaternion } from './vector';

/** How a node stands in its parent: scaled first, then turned, then moved. */
export interface M7011Transform {
  readonly p: Point3;
  readonly q: Quaternion;
  readonly s: Point3;
}

const UNIT: Point3 = { x: 1, y: 1, z: 1 };
export const UNMOVED: M7011Transform = { p: ORIGIN, q: NO_TURN, s: UNIT };

export const scaling = (by: number): M7011Transform => ({ ...UNMOVED, s: { x: by, y: by, z: by } });

/** The three fields of a node record that place it. */
export const PLACE_FIELDS: readonly string[] = ['_lpos', '_lrot', '_lscale'];

/** What a node record says; fields of another form count as absent. */
export function transform({ _lpos, _lrot, _lscale }: Fields): M7011Transform {
  const turn = packed(_lrot, KINDS.quat, 4) as Quaternion | undefined;
  return { p: vector(_lpos) ?? ORIGIN, q: turn ?? NO_TURN, s: vector(_lscale) ?? UNIT };
}

export function vector(value: unknown): Point3 | undefined {
  const numbers = packed(value, KINDS.vec3, 3);
  return numbers && { x: numbers[0]!, y: numbers[1]!, z: numbers[2]! };
}

const moved = new Float64Array(3);

export function apply({ x, y, z }: Point3, by: M7011Transform): Point3 {
  applyInto(x, y, z, by, moved);
  return { x: moved[0]!, y: moved[1]!, z: moved[2]! };
}

/** Writes the moved point to the first three numbers. */
export function applyInto(x: number, y: number, z: number, { p, q, s }: M7011Transform, out: Numbers): void {
  rotateInto(x * s.x, y * s.y, z * s.z, q, out);
  out[0]! += p.x;
  out[1]! += p.y;
  out[2]! += p.z;
}

/** Moves points, three numbers each, through a chain: the node's own transform first, then those above it. */
export function applyAll(points: Float32Array, chain: readonly M7011Transform[]): Float32Array {
  const out = new Float32Array(points.length);
  for (let i = 0; i < points.length; i += 3) {
    moved[0] = points[i]!;
    moved[1] = points[i + 1]!;
    moved[2] = points[i + 2]!;
    for (const each of chain) applyInto(moved[0], moved[1], moved[2], each, moved);
    out.set(moved, i);
  }
  return out;
}
