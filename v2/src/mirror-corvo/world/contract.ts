import type { Point } from '../../records/geometry';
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
