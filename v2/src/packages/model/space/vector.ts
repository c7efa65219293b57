/** Right-handed, y upwards. */
export interface Point3 {
  readonly x: number;
  readonly y: number;
  readonly z: number;
}

/** x, y, z, w, of length 1. */
export type Quaternion = readonly [x: number, y: number, z: number, w: number];

/** What a vector is written to. */
export type Numbers = number[] | Float32Array | Float64Array;

export const ORIGIN: Point3 = { x: 0, y: 0, z: 0 };
export const NO_TURN: Quaternion = [0, 0, 0, 1];

const turned = new Float64Array(3);

/** Writes the turned vector to the first three numbers. */
export function rotateInto(x: number, y: number, z: number, turn: Quaternion, out: Numbers): void {
  // Taking the list apart at once would cost twice the time.
  const qx = turn[0];
  const qy = turn[1];
  const qz = turn[2];
  const qw = turn[3];
  const a = 2 * (qy * z - qz * y);
  const b = 2 * (qz * x - qx * z);
  const c = 2 * (qx * y - qy * x);
  out[0] = x + qw * a + qy * c - qz * b;
  out[1] = y + qw * b + qz * a - qx * c;
  out[2] = z + qw * c + qx * b - qy * a;
}

export function rotate({ x, y, z }: Point3, turn: Quaternion): Point3 {
  rotateInto(x, y, z, turn, turned);
  return { x: turned[0]!, y: turned[1]!, z: turned[2]! };
}

export const inverse = ([x, y, z, w]: Quaternion): Quaternion => [-x, -y, -z, w];

/** From angles in degrees. */
export function fromEuler({ x, y, z }: Point3): Quaternion {
  const turn: Turning = [0, 0, 0, 1];
  eulerInto(x, y, z, turn);
  return turn;
}

/** A quaternion that is written in place. */
export type Turning = [x: number, y: number, z: number, w: number];

/** Writes the turn about x, then z, then y, in degrees. */
export function eulerInto(x: number, y: number, z: number, out: Turning): void {
  const half = Math.PI / 180 / 2;
  const sx = Math.sin(x * half);
  const sy = Math.sin(y * half);
  const sz = Math.sin(z * half);
  const cx = Math.cos(x * half);
  const cy = Math.cos(y * half);
  const cz = Math.cos(z * half);
  out[0] = sx * cy * cz + cx * sy * sz;
  out[1] = cx * sy * cz + sx * cy * sz;
  out[2] = cx * cy * sz - sx * sy * cz;
  out[3] = cx * cy * cz - sx * sy * sz;
}

/** Writes the turn that does `second` first, then `first`. `out` may be one of them. */
export function turnInto(first: Quaternion, second: Quaternion, out: Turning): void {
  const a = first[0];
  const b = first[1];
  const c = first[2];
  const d = first[3];
  const x = second[0];
  const y = second[1];
  const z = second[2];
  const w = second[3];
  out[0] = a * w + d * x + b * z - c * y;
  out[1] = b * w + d * y + c * x - a * z;
  out[2] = c * w + d * z + a * y - b * x;
  out[3] = d * w - a * x - b * y - c * z;
}
