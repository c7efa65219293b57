import { apply, fromEuler, type M7011Transform, type Matrix4, type Point3 } from '../../../../src/packages/model';
import { turnInto, type Quaternion, type Turning } from '../../../../src/packages/model/space/vector';

const UNIT: Point3 = { x: 1, y: 1, z: 1 };

/** How something stands in the world that stands so in what is above it. */
export function combine(above: M7011Transform, own: M7011Transform): M7011Transform {
  const q: Turning = [0, 0, 0, 1];
  turnInto(above.q, own.q, q);
  const s = { x: above.s.x * own.s.x, y: above.s.y * own.s.y, z: above.s.z * own.s.z };
  return { p: apply(own.p, above), q, s };
}

/** Of a body that is turned by degrees about the upright axis. */
export const standing = (p: Point3, yaw: number): M7011Transform => ({
  p,
  q: fromEuler({ x: 0, y: yaw, z: 0 }),
  s: UNIT,
});

/** How a bone stands in the world, by the way from its space into its body's. */
export function bonePose(matrix: Matrix4, body: M7011Transform): M7011Transform {
  const sizes = [0, 4, 8].map((at) => Math.hypot(matrix[at]!, matrix[at + 1]!, matrix[at + 2]!));
  const [x = 1, y = 1, z = 1] = sizes;
  const at = (row: number, column: number) => matrix[column * 4 + row]! / (sizes[column] || 1);
  const own = { p: { x: matrix[12]!, y: matrix[13]!, z: matrix[14]! }, q: turnOf(at), s: { x, y, z } };
  return combine(body, own);
}

/** The quaternion of a rotation matrix. It begins with the largest number, so that none is divided by nearly nothing. */
function turnOf(at: (row: number, column: number) => number): Quaternion {
  const [xx, yy, zz] = [at(0, 0), at(1, 1), at(2, 2)];
  const trace = xx + yy + zz;
  if (trace > 0) {
    const s = 2 * Math.sqrt(trace + 1);
    return [(at(2, 1) - at(1, 2)) / s, (at(0, 2) - at(2, 0)) / s, (at(1, 0) - at(0, 1)) / s, s / 4];
  }
  if (xx > yy && xx > zz) {
    const s = 2 * Math.sqrt(1 + xx - yy - zz);
    return [s / 4, (at(0, 1) + at(1, 0)) / s, (at(0, 2) + at(2, 0)) / s, (at(2, 1) - at(1, 2)) / s];
  }
  if (yy > zz) {
    const s = 2 * Math.sqrt(1 + yy - xx - zz);
    return [(at(0, 1) + at(1, 0)) / s, s / 4, (at(1, 2) + at(2, 1)) / s, (at(0, 2) - at(2, 0)) / s];
  }
  const s = 2 * Math.sqrt(1 + zz - xx - yy);
  return [(at(0, 2) + at(2, 0)) / s, (at(1, 2) + at(2, 1)) / s, s / 4, (at(1, 0) - at(0, 1)) / s];
}
