import type { Point } from '../../records/geometry';
import { fieldsOf, list } from '../../packages/model/records';
import { fail } from '../../primitives';
import { CORVO_BOUNDS, CORVO_GUN_BASES, CORVO_SOURCE_ID, corvoGeometryVersion, type CorvoBounds } from '../geometry';
import { WORLD_PATHS } from './curves';
import type { CorvoWorldPath } from './pose';
import { sampledPath } from './sampled-path';

/** The file "world-contract.json" of the game's package: all that client and authority must agree on. */
export interface MirrorCorvoWorldContract {
  schema: 'mirror-corvo-world-v2';
  sourceId: number;
  version: string;
  /** Readers compare it as text: these keys in this order. */
  bounds: CorvoBounds;
  seats: Point[];
  paths: CorvoWorldPath[];
}

let world: MirrorCorvoWorldContract | undefined;

/** The one source of the game's world: authority and package both take it from here. */
export const mirrorCorvoWorld = (): MirrorCorvoWorldContract =>
  (world ??= {
    schema: 'mirror-corvo-world-v2',
    sourceId: CORVO_SOURCE_ID,
    version: corvoGeometryVersion,
    bounds: { ...CORVO_BOUNDS },
    seats: CORVO_GUN_BASES.map((seat) => ({ ...seat })),
    paths: WORLD_PATHS.map(sampledPath),
  });

/** Takes the world of a package that isn't ours in the place of our own: its clients know no other. */
export function adoptCorvoWorld(value: unknown): void {
  world = readWorldContract(value);
}

const PATHS = 31;
const SEATS = 4;

/** Client and authority place fish by the same world, or the room stays shut. */
export function readWorldContract(value: unknown): MirrorCorvoWorldContract {
  const { schema, sourceId, version, paths, seats, bounds } = fieldsOf(value);
  const edges = fieldsOf(bounds);
  const isOurs =
    schema === 'mirror-corvo-world-v2' &&
    sourceId === CORVO_SOURCE_ID &&
    version === corvoGeometryVersion &&
    list(paths).length === PATHS &&
    list(seats).length === SEATS &&
    Object.entries(CORVO_BOUNDS).every(([edge, place]) => edges[edge] === place);
  return isOurs ? (value as MirrorCorvoWorldContract) : fail('CORVO_NATIVE_WORLD_CONTRACT');
}
