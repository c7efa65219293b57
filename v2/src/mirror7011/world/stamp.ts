import { sha256 } from '../../primitives/sha256';
import type { WorldStamp } from '../../combat/world-stamps';
import { MIRROR7011_PATHS, OMBREL_TOUR_MS } from './paths';
import { MIRROR7011_BARREL, MIRROR7011_BOUNDARY, MIRROR7011_SEATS } from './sea';

let stamp: WorldStamp | undefined;

/** Names the sea that client and authority must agree on: its edges, its cannons and all ways through it. */
export const mirror7011WorldStamp = (): WorldStamp =>
  (stamp ??= Object.freeze({ version: 'm7011-source-geometry-v1', sha256: sha256(JSON.stringify(tables())) }));

const tables = () => [
  MIRROR7011_BOUNDARY,
  MIRROR7011_SEATS,
  MIRROR7011_BARREL,
  OMBREL_TOUR_MS,
  Array.from(MIRROR7011_PATHS.values(), ({ id, points }) => [id, points.flatMap(({ x, y, z }) => [x, y, z])]),
];
