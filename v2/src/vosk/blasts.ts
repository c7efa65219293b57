import type { Point } from '../records/geometry';

/** The bombs fall on the middle line of the pond, one after the other. */
export const VOSK_BLASTS: readonly Readonly<Point>[] = [480, 960, 1440].map((x) => ({ x, y: 540 }));
