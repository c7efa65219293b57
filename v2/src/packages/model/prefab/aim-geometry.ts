import { fail, requireValue } from '../../../primitives';
import type { OriginalAssetRef, OriginalAssetSource } from '../asset-source';
import type { M7011Camera } from '../space/camera';
import { vector } from '../space/transform';
import { ORIGIN, type Point3 } from '../space/vector';
import { componentsOf, nodesOf } from './prefab';

/** Where a fish can be hit and locked: offsets from its place, before it is turned. */
export interface M7011AimGeometry {
  /** Of the target box: x changes last, z first, from the lower to the higher side. */
  readonly corners: readonly Point3[];
  readonly lock: Point3;
}

/** The height of the plane that players aim on. */
export const m7011AimHeight = 72.37473092298812;

export async function readM7011AimGeometry(
  source: OriginalAssetSource,
  ref: OriginalAssetRef,
): Promise<M7011AimGeometry> {
  const prefab = await source.read(source.namedAsset(ref, 'cc.Prefab'), ref.bundle);
  const nodes = nodesOf(prefab);
  const root = nodes[0];
  const box = nodes.find(({ _name }) => _name === 'BoxNode');
  const lock = nodes.find(({ _name }) => _name === 'LockNode');
  // Offsets are taken as they are, so nothing on the way may turn or stretch them.
  const isPlain = root && box && lock && box._parent === lock._parent && !root._lscale && !box._lrot && !box._lscale;
  if (!isPlain) return fail(`M7011_SOURCE_AIM_NODES:${ref.path}`);
  const collider = componentsOf(prefab, box, 'cc.BoxCollider')[0]?.data;
  if (!collider) return fail(`M7011_SOURCE_AIM_COLLIDER:${ref.path}`);
  const at = offsetOf(box._lpos);
  const center = offsetOf(collider._center);
  const size = vector(collider._size) ?? fail('M7011_SOURCE_AIM_VECTOR');
  const sides = [-0.5, 0.5];
  const corners = sides.flatMap((x) =>
    sides.flatMap((y) =>
      sides.map((z) => ({
        x: at.x + center.x + x * size.x,
        y: at.y + center.y + y * size.y,
        z: at.z + center.z + z * size.z,
      })),
    ),
  );
  return { corners, lock: offsetOf(lock._lpos) };
}

function offsetOf(value: unknown): Point3 {
  const offset = value === undefined || value === null ? ORIGIN : vector(value);
  requireValue(offset, 'M7011_SOURCE_AIM_VECTOR');
  return offset;
}

/** Where an offset of a body lies that stands at a place, turned by degrees about the upright axis. */
export function m7011AimWorld(position: Point3, offset: Point3, yaw: number): Point3 {
  const cos = Math.cos((yaw * Math.PI) / 180);
  const sin = Math.sin((yaw * Math.PI) / 180);
  return {
    x: position.x + offset.x * cos + offset.z * sin,
    y: position.y + offset.y,
    z: position.z + offset.z * cos - offset.x * sin,
  };
}

/** How far a point of the screen lies from the middle of a fish, squared; infinite where it misses. */
export function m7011AimDistance(
  camera: M7011Camera,
  { corners }: M7011AimGeometry,
  position: Point3,
  yaw: number,
  x: number,
  y: number,
): number {
  let left = Infinity;
  let top = Infinity;
  let right = -Infinity;
  let bottom = -Infinity;
  for (const corner of corners) {
    const shown = camera.project(m7011AimWorld(position, corner, yaw));
    if (!shown) return Infinity;
    left = Math.min(left, shown.x);
    right = Math.max(right, shown.x);
    top = Math.min(top, shown.y);
    bottom = Math.max(bottom, shown.y);
  }
  if (x < left || x > right || y < top || y > bottom) return Infinity;
  return (x - (left + right) / 2) ** 2 + (y - (top + bottom) / 2) ** 2;
}
