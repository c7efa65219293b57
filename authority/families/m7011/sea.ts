import { MIRROR7011_BOUNDARY } from '../../../v2/src/mirror7011/world/sea';
import type { Point } from '../../../v2/src/records/geometry';
import { FIELD } from '../../rooms/flight';

const { left, right, top } = MIRROR7011_BOUNDARY;

/** The family's sea is larger than the room's field, and lies on it at the same proportions. */
export const SEA_SCALE = FIELD.width / (right - left);

/** From the sea's ground to the room's field. */
export const toField = ({ x, y }: Point): Point => ({ x: (x - left) * SEA_SCALE, y: (y - top) * SEA_SCALE });

export const toSea = ({ x, y }: Point): Point => ({ x: x / SEA_SCALE + left, y: y / SEA_SCALE + top });
