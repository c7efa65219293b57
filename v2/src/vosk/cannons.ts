import type { Point } from '../records/geometry';
import type { VoskSourceId } from './products';

/** Bottom left, bottom right, top left, top right. */
const COMMON: readonly Point[] = [
  { x: 576, y: 70 },
  { x: 1344, y: 70 },
  { x: 576, y: 1010 },
  { x: 1344, y: 1010 },
];

/** 38003 begins at the far edge; its presentations turn the pond so that everybody sits at the bottom. */
const PELKO: readonly Point[] = [
  { x: 516, y: 996 },
  { x: 1404, y: 996 },
  { x: 516, y: 128 },
  { x: 1404, y: 128 },
];

/** Cannon pivots by seat, on the pond. */
export const VOSK_CANNONS: Readonly<Record<VoskSourceId, readonly Point[]>> = {
  14003: COMMON,
  38001: COMMON,
  38002: COMMON,
  38003: PELKO,
};
