import type { RecoveredMotionLibrary } from '../records/motion';

/** The library of players that name none. Every clip belongs to a library of its own, so it is empty. */
export const FISHING_RECOVERED_MOTION: RecoveredMotionLibrary = { schema: 1, sprites: {}, effects: {} };
