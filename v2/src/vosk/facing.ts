import { VOSK_PATHS } from './paths/path-table';
import { placeOnPath } from './paths/path-point';
import type { VoskSourceId } from './products';

/*
 * What the authority calls a fish's rotation is how far its picture is turned, so that it swims head first. Pictures look to
 * the left, those of game 38003 to the right. All angles are in radians, anticlockwise.
 */

/** The rotation of a fish that swims that way. */
export const rotationFor = (sourceId: VoskSourceId, heading: number): number =>
  sourceId === 38003 ? heading : heading + Math.PI;

/** The way of a fish with that rotation: half a turn back leads to the same place as half a turn on. */
export const headingFor = rotationFor;

/** The rotation of a fish of which only its path is told. */
export function rotationOnPath(sourceId: VoskSourceId, pathId: number, elapsedMs: number): number {
  const path = VOSK_PATHS.get(pathId);
  return path ? rotationFor(sourceId, placeOnPath(path, elapsedMs).heading) : 0;
}
