/** Sixteen numbers, column by column; the fourth column moves. */
export type Matrix4 = Float64Array;

/** How a bone stands in its parent: x, y and z, a quaternion x, y, z, w, and x, y and z. */
export interface M7011NodePose {
  readonly position: readonly number[];
  readonly rotation: readonly number[];
  readonly scale: readonly number[];
}

/** Scales, then turns, then moves. */
export function trs({ position, rotation, scale }: M7011NodePose): Matrix4 {
  return trsInto(rotation, scale, position, new Float64Array(16));
}

export function trsInto(
  rotation: readonly number[],
  scale: readonly number[],
  position: readonly number[],
  out: Matrix4,
): Matrix4 {
  // Taking lists apart costs more than all the rest.
  const x = rotation[0] ?? 0;
  const y = rotation[1] ?? 0;
  const z = rotation[2] ?? 0;
  const w = rotation[3] ?? 1;
  const sx = scale[0] ?? 1;
  const sy = scale[1] ?? 1;
  const sz = scale[2] ?? 1;
  out[0] = (1 - 2 * (y * y + z * z)) * sx;
  out[1] = 2 * (x * y + w * z) * sx;
  out[2] = 2 * (x * z - w * y) * sx;
  out[4] = 2 * (x * y - w * z) * sy;
  out[5] = (1 - 2 * (x * x + z * z)) * sy;
  out[6] = 2 * (y * z + w * x) * sy;
  out[8] = 2 * (x * z + w * y) * sz;
  out[9] = 2 * (y * z - w * x) * sz;
  out[10] = (1 - 2 * (x * x + y * y)) * sz;
  out[12] = position[0] ?? 0;
  out[13] = position[1] ?? 0;
  out[14] = position[2] ?? 0;
  out[3] = out[7] = out[11] = 0;
  out[15] = 1;
  return out;
}

/** Applies b first. */
export const multiply = (a: Matrix4, b: Matrix4): Matrix4 => multiplyInto(a, b, new Float64Array(16));

/** Writes a·b; `out` is neither of them. */
export function multiplyInto(a: Matrix4, b: Matrix4, out: Matrix4): Matrix4 {
  for (let column = 0; column < 16; column += 4) {
    const x = b[column]!;
    const y = b[column + 1]!;
    const z = b[column + 2]!;
    const w = b[column + 3]!;
    for (let row = 0; row < 4; row++)
      out[column + row] = a[row]! * x + a[row + 4]! * y + a[row + 8]! * z + a[row + 12]! * w;
  }
  return out;
}

/** Whether it turns everything inside out. */
export const isMirror = (m: Matrix4): boolean =>
  m[0]! * (m[5]! * m[10]! - m[6]! * m[9]!) -
    m[4]! * (m[1]! * m[10]! - m[2]! * m[9]!) +
    m[8]! * (m[1]! * m[6]! - m[2]! * m[5]!) <
  0;
