import { CORVO_PLANE } from '../../../../../v2/src/mirror-corvo/geometry';
import { isCorvoBoss } from '../../../../../v2/src/mirror-corvo/source/symbols';
import type { Point } from '../../../../../v2/src/records/geometry';

/** Fish at the edges lie below buttons and are soon gone. */
const EDGE = 80;

/**
 * How much a lock that looks for its next fish wants one that lies at that point of the plane: large ones, bosses before all
 * others, and last what has just come or is about to leave.
 */
export function lockWorth(symbolId: number, { x, y }: Point): number {
  const isNear = x > EDGE && x < CORVO_PLANE.width - EDGE && y > EDGE && y < CORVO_PLANE.height - EDGE;
  return symbolId + (isCorvoBoss(symbolId) ? 1000 : 0) + (isNear ? 2000 : 0);
}
