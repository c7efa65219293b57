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
  const half = Math.PI / 180 / 2;
  const [sx, sy, sz] = [Math.sin(x * half), Math.sin(y * half), Math.sin(z * half)];
  const [cx, cy, cz] = [Math.cos(x * half), Math.cos(y * half), Math.cos(z * half)];
  return [
    sx * cy * cz + cx * sy * sz,
    cx * sy * cz + sx * cy * sz,
    cx * cy * sz - sx * sy * cz,
    cx * cy * cz - sx * sy * sz,
  ];
}
