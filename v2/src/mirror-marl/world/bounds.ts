import type { MarlBounds } from '../records';

/** The wide world: the 1280 by 720 sea with a margin that wide screens show. Its y runs up. */
export const BOUNDS: Readonly<MarlBounds> = Object.freeze({ minX: -320, maxX: 1600, minY: -180, maxY: 900 });
