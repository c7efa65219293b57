import { fromEuler, type M7011Transform, type Point3 } from '../../../../src/packages/model';
import type { M7011WeaponRow } from '../../../../src/mirror7011/art/descriptor';

/** How the net of a shot is thrown. */
export type M7011Placement = M7011WeaponRow['sourceBullet'];

const aside = (range: number) => (Math.random() * 2 - 1) * range;

/** Where and how a weapon's net bursts. Those without rules burst where they hit, and stand straight. */
export function placeBurst(
  hit: Point3,
  shotRotation: number,
  placement: M7011Placement = {},
): M7011Transform & { yaw: number } {
  const shift = placement.isRandomPointByNet ? (placement.randomPointRangeByNet ?? 0) : 0;
  const isTurned = placement.isRandomRotationByNet && !placement.isRotationByBullet;
  const yaw = isTurned
    ? aside(placement.randomRotationRangeByNet ?? 0)
    : placement.isRotationByBullet
      ? shotRotation
      : 0;
  const p = { x: hit.x + aside(shift), y: hit.y, z: hit.z + aside(shift) };
  return { p, q: fromEuler({ x: 0, y: yaw, z: 0 }), s: { x: 1, y: 1, z: 1 }, yaw };
}
