import type { Matrix4 } from './matrix';
import { rotateInto, type Numbers, type Point3, type Quaternion } from './vector';

/** How a camera draws a scene into a rectangle: what it needs besides its place and turn. */
export interface Lens {
  readonly perspective: boolean;
  /** Half the height of what is seen: at a distance of 1 with perspective, anywhere without. */
  readonly halfHeight: number;
  /** Width by height. */
  readonly aspect: number;
  readonly near: number;
  readonly far: number;
}

const axis = [0, 0, 0];

/** Writes the way from the world to what the graphics card clips, for an eye at a point that looks along its own -z. */
export function clipMatrix(lens: Lens, eye: Point3, turn: Quaternion, out: Matrix4 | Float32Array): void {
  const { perspective, halfHeight, aspect, near, far } = lens;
  const deep = far - near;
  for (let row = 0; row < 3; row++) {
    rotateInto(row === 0 ? 1 : 0, row === 1 ? 1 : 0, row === 2 ? 1 : 0, turn, axis);
    const moved = -(axis[0]! * eye.x + axis[1]! * eye.y + axis[2]! * eye.z);
    const by = row === 0 ? 1 / (halfHeight * aspect) : row === 1 ? 1 / halfHeight : 0;
    for (let i = 0; i < 4; i++) {
      const part = i < 3 ? axis[i]! : moved;
      if (row < 2) out[i * 4 + row] = part * by;
      else {
        out[i * 4 + 2] = part * (perspective ? -(far + near) / deep : -2 / deep);
        out[i * 4 + 3] = perspective ? -part : 0;
      }
    }
  }
  out[14]! -= perspective ? (2 * far * near) / deep : (far + near) / deep;
  if (!perspective) out[15] = 1;
}

/** Writes x, y, z and w of a point as such a matrix leads there, and gives w. */
export function clipPoint(matrix: Matrix4, x: number, y: number, z: number, out: Numbers, offset: number): number {
  out[offset] = matrix[0]! * x + matrix[4]! * y + matrix[8]! * z + matrix[12]!;
  out[offset + 1] = matrix[1]! * x + matrix[5]! * y + matrix[9]! * z + matrix[13]!;
  out[offset + 2] = matrix[2]! * x + matrix[6]! * y + matrix[10]! * z + matrix[14]!;
  return (out[offset + 3] = matrix[3]! * x + matrix[7]! * y + matrix[11]! * z + matrix[15]!);
}

/** Writes the way from the world's directions to those of an eye with that turn, nine numbers by column. */
export function sightMatrix(turn: Quaternion, out: Float32Array): void {
  for (let row = 0; row < 3; row++) {
    rotateInto(row === 0 ? 1 : 0, row === 1 ? 1 : 0, row === 2 ? 1 : 0, turn, axis);
    for (let i = 0; i < 3; i++) out[i * 3 + row] = axis[i]!;
  }
}
