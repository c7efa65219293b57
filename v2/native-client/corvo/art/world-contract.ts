/*
 * Accepts a world contract only if its schema, source, geometry version, list lengths and bounds
 * match what this client was built with, and fails otherwise.
 */
import { CORVO_BOUNDS, CORVO_SOURCE_ID, corvoGeometryVersion } from '../../../src/mirror-corvo/geometry';
import type { MirrorCorvoWorldContract } from '../../../src/mirror-corvo/world/contract';
import { fieldsOf, list } from '../../../src/packages/model/records';
import { fail } from '../../../src/primitives';

const PATHS = 31;
const SEATS = 4;

/** Client and authority place fish by the same world, or the room stays shut. */
export function readWorldContract(value: unknown): MirrorCorvoWorldContract {
  const { schema, sourceId, version, paths, seats, bounds } = fieldsOf(value);
  const edges = fieldsOf(bounds);
  // Each edge named in CORVO_BOUNDS must be strictly equal. Of the paths and seats only the number
  // is compared, not what they hold.
  const isOurs =
    schema === 'mirror-corvo-world-v2' &&
    sourceId === CORVO_SOURCE_ID &&
    version === corvoGeometryVersion &&
    list(paths).length === PATHS &&
    list(seats).length === SEATS &&
    Object.entries(CORVO_BOUNDS).every(([edge, place]) => edges[edge] === place);
  return isOurs ? (value as MirrorCorvoWorldContract) : fail('CORVO_NATIVE_WORLD_CONTRACT');
}
