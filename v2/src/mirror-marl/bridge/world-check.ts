/*
 * Decides whether a world is one that this client can draw. The stamp check accepts the version of
 * any game in the family; the descriptor check builds on it and ties the version to its own
 * source.
 */
import { isRecord, requireValue } from '../../primitives';
import { BOUNDS } from '../world/bounds';
import type { MirrorMarlWorldDescriptor, MirrorMarlWorldStamp } from '../records';
import { isMarlSource, WORLD_VERSIONS } from '../sources';
import { assertMirrorMarlPublic } from './public-data';

const HASH = /^[0-9a-f]{64}$/;
const VERSIONS: readonly unknown[] = Object.values(WORLD_VERSIONS);

export function checkMirrorMarlWorldStamp(value: unknown): MirrorMarlWorldStamp {
  const code = 'MIRROR_MARL_WORLD_STAMP';
  requireValue(isRecord(value) && Object.keys(value).length === 2, code);
  const { version, pathCatalogHash } = value;
  requireValue(VERSIONS.includes(version) && typeof pathCatalogHash === 'string' && HASH.test(pathCatalogHash), code);
  return { version: version as string, pathCatalogHash };
}

/** Gives a copy of the descriptor of a world that this client knows how to draw. */
export function checkMirrorMarlWorldDescriptor(value: unknown): MirrorMarlWorldDescriptor {
  const code = 'MIRROR_MARL_WORLD_DESCRIPTOR';
  requireValue(isRecord(value), code);
  assertMirrorMarlPublic(value);
  const { version, pathCatalogHash, schema, sourceId, coordinate, bounds } = value;
  // Passes a fresh pair because the stamp check refuses any record without exactly two keys.
  checkMirrorMarlWorldStamp({ version, pathCatalogHash });
  requireValue(schema === 'mirror-marl-world-v1' && coordinate === 'x-right-y-up', code);
  // The source must be known before its version is looked up. Source 5004 with "marl5001-wide-v3"
  // passes the stamp check but fails here.
  requireValue(isMarlSource(sourceId) && WORLD_VERSIONS[sourceId] === version, code);
  const isOwn = isRecord(bounds) && Object.entries(BOUNDS).every(([side, at]) => bounds[side] === at);
  requireValue(isOwn, code);
  return structuredClone(value) as MirrorMarlWorldDescriptor;
}
