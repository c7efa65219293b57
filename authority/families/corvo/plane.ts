import { CORVO_BOUNDS, CORVO_PLANE, corvoCameraZ } from '../../../v2/src/mirror-corvo/geometry';
import type { Vector3 } from '../../../v2/src/mirror-corvo/source';
import type { Point } from '../../../v2/src/records/geometry';
import { FIELD } from '../../rooms/flight';

/** The family's whole world lies on the room's field, upright as the family sees it: y runs up. */
export const PLANE_SCALE = FIELD.width / (CORVO_BOUNDS.maxX - CORVO_BOUNDS.minX);

export const toField = ({ x, y }: Point): Point => ({
  x: (x - CORVO_BOUNDS.minX) * PLANE_SCALE,
  y: (y - CORVO_BOUNDS.minY) * PLANE_SCALE,
});

export const toPlane = ({ x, y }: Point): Point => ({
  x: x / PLANE_SCALE + CORVO_BOUNDS.minX,
  y: y / PLANE_SCALE + CORVO_BOUNDS.minY,
});

/** Where players see what swims before or behind the plane. That is where their shots meet it. */
export function seenAt({ x, y, z }: Vector3): Point {
  const closeness = corvoCameraZ / (corvoCameraZ - z);
  const centre = { x: CORVO_PLANE.width / 2, y: CORVO_PLANE.height / 2 };
  return { x: centre.x + (x - centre.x) * closeness, y: centre.y + (y - centre.y) * closeness };
}
