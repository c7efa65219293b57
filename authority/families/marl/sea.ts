import { BOUNDS } from '../../../v2/src/mirror-marl/world/bounds';
import type { Point } from '../../../v2/src/records/geometry';
import { FIELD } from '../../rooms/flight';

/**
 * Wide screens show more sea than the room's field is large. The family's whole world lies on that field at two thirds
 * of its size, and upright as the family sees it: y runs up.
 */
export const SEA_SCALE = FIELD.width / (BOUNDS.maxX - BOUNDS.minX);

export const toField = ({ x, y }: Point): Point => ({
  x: (x - BOUNDS.minX) * SEA_SCALE,
  y: (y - BOUNDS.minY) * SEA_SCALE,
});

export const toSea = ({ x, y }: Point): Point => ({
  x: x / SEA_SCALE + BOUNDS.minX,
  y: y / SEA_SCALE + BOUNDS.minY,
});
