import { idRange } from '../../numeric/id-range';
import { requireValue } from '../../primitives';
import { routeLength, type MarlPath } from './route';

/** The pieces of the festival fish's tour, in the order that it swims them. */
export const TANABATA_PATH_IDS: readonly number[] = Object.freeze(idRange(9101, 9122));
export const TANABATA_LIFETIME_MS = 300_000;
/** The tour takes a little longer than the fish lives: it is never seen standing at the end. */
export const TANABATA_MOVEMENT_MS = TANABATA_LIFETIME_MS + 1500;

export interface PathPhase {
  pathId: number;
  /** Share of that path, 0 to 1. */
  fraction: number;
}

/** Where on its tour the festival fish is after a time, at one speed over all pieces, with their leads. */
export function tanabataPathPhase(
  paths: readonly Pick<MarlPath, 'id' | 'distance' | 'totalDistance'>[],
  elapsed: number,
): PathPhase {
  const pieces = TANABATA_PATH_IDS.map((id) => {
    const path = paths.find((each) => each.id === id);
    const distance = path ? routeLength(path) : 0;
    requireValue(distance > 0, 'TANABATA_PATH_MISSING');
    return { id, distance };
  });
  const whole = pieces.reduce((sum, { distance }) => sum + distance, 0);
  let left = (Math.min(TANABATA_MOVEMENT_MS, Math.max(0, elapsed)) / TANABATA_MOVEMENT_MS) * whole;
  const last = pieces.length - 1;
  const index = pieces.findIndex(({ distance }, at) => {
    if (left <= distance || at === last) return true;
    left -= distance;
    return false;
  });
  const { id, distance } = pieces[index]!;
  return { pathId: id, fraction: Math.min(1, left / distance) };
}
