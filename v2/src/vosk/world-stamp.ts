import { sha256 } from '../primitives/sha256';
import type { WorldStamp } from '../combat/world-stamps';
import { VOSK_CANNONS } from './cannons';
import { VOSK_PATHS } from './paths/path-table';

let stamp: WorldStamp | undefined;

/** Names the paths and cannons that this client draws. It enters no room that was built on others. */
export function voskWorldStamp(): WorldStamp {
  return (stamp ??= Object.freeze({ version: 'vosk-source-geometry-v1', sha256: sha256(JSON.stringify(tables())) }));
}

const tables = () => [
  Object.values(VOSK_CANNONS).map((cannons) => cannons.map(({ x, y }) => [x, y])),
  Array.from(VOSK_PATHS.values(), ({ id, nodes }) => [id, ...nodes.flatMap(({ x, y, ms }) => [x, y, ms])]),
];
