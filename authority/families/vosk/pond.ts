import type { Point } from '../../../v2/src/records/geometry';
import { POND } from '../../../v2/src/vosk/lightning-motion';
import { FIELD } from '../../rooms/flight';

/** Rooms play on a field of 1280x720 with y downwards; this family tells of a pond of 1920x1080 with y upwards. */
export const POND_SCALE = POND.width / FIELD.width;

export const toPond = ({ x, y }: Point): Point => ({ x: x * POND_SCALE, y: POND.height - y * POND_SCALE });
export const toField = ({ x, y }: Point): Point => ({ x: x / POND_SCALE, y: (POND.height - y) / POND_SCALE });

/** A direction turns over with the axis. */
export const flipped = ({ x, y }: Point): Point => ({ x, y: -y });
