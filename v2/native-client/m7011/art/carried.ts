import type { M7011Camera, Point3 } from '../../../src/packages/model';
import { inverse, rotate } from '../../../src/packages/model/space/vector';

/** Where something has to be now to be seen where it stands, however the camera moves. */
export function carried({ moving, p, q, position, rotation }: M7011Camera, { x, y, z }: Point3): Point3 {
  if (!moving) return { x, y, z };
  const seen = rotate({ x: x - p.x, y: y - p.y, z: z - p.z }, inverse(q));
  const at = rotate(seen, rotation);
  return { x: at.x + position.x, y: at.y + position.y, z: at.z + position.z };
}
