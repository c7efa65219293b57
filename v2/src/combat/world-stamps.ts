import { SOURCE_PACKS } from '../numeric/source-packs';
import { sha256 } from '../primitives/sha256';

/** Names the tables that a world was built from. A client enters no room whose authority shows another stamp. */
export interface WorldStamp {
  readonly version: string;
  /** 64 lower-case hexadecimal digits. */
  readonly sha256: string;
}

let pym: WorldStamp | undefined;

/** The second family's stamp, over all that decides where its fish are and how large they are. */
export function pymWorldStamp(): WorldStamp {
  return (pym ??= Object.freeze({ version: 'pym-source-geometry-v1', sha256: sha256(JSON.stringify(pymTables())) }));
}

const pymTables = () =>
  Array.from(SOURCE_PACKS, ([pack, { symbols, paths }]) => [
    pack,
    symbols.map(({ id, motion, geometry }) => [id, motion.sourcePixelsPerSecond, geometry.scale, geometry.collider]),
    paths.map(({ id, type, controlPoints }) => [id, type, ...controlPoints.flatMap(({ x, y }) => [x, y])]),
  ]);
