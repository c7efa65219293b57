/*
 * Checks an untyped world contract against the geometry built into this page, then turns its paths
 * into a map by id. `requireValue` stands between the steps, so a map is given only when the
 * header and each path have passed.
 */
import {
  CORVO_BOUNDS,
  CORVO_GUN_BASES,
  CORVO_SOURCE_ID,
  corvoGeometryVersion,
} from '../../../../../v2/src/mirror-corvo/geometry';
import type { MirrorCorvoWorldContract } from '../../../../../v2/src/mirror-corvo/world/contract';
import type { CorvoWorldPath } from '../../../../../v2/src/mirror-corvo/world/pose';
import { isInteger, isRecord, requireValue } from '../../../../../v2/src/primitives';

const PATH_COUNTS = [12, 29, 31];
const MOST_POINTS = 2000;

/**
 * Compares by JSON text, so the order of keys counts as well as the values.
 */
const isSame = (one: unknown, other: unknown) => JSON.stringify(one) === JSON.stringify(other);
const isVector = (value: unknown) => isRecord(value) && [value.x, value.y, value.z].every(Number.isFinite);

/** Refuses a contract that isn't this page's own. Gives its paths by their ids. */
export function pathsOf(contract: unknown): Map<number, CorvoWorldPath> {
  // Anything that isn't a record becomes an empty one, and is then refused by the checks below
  // like any other wrong contract.
  const { schema, sourceId, version, bounds, seats, paths } = (
    isRecord(contract) ? contract : {}
  ) as Partial<MirrorCorvoWorldContract>;
  const isOurs =
    schema === 'mirror-corvo-world-v2' &&
    sourceId === CORVO_SOURCE_ID &&
    version === corvoGeometryVersion &&
    isSame(bounds, CORVO_BOUNDS) &&
    isSame(seats, CORVO_GUN_BASES) &&
    Array.isArray(paths) &&
    PATH_COUNTS.includes(paths.length);
  requireValue(isOurs, 'MIRROR_CORVO_WORLD_CONTRACT');
  const known = new Map<number, CorvoWorldPath>();
  for (const path of paths) {
    requireValue(isInteger(path.id) && !known.has(path.id) && isPath(path), 'MIRROR_CORVO_WORLD_PATH');
    known.set(path.id, path);
  }
  return known;
}

function isPath({ points, axes }: CorvoWorldPath): boolean {
  if (!Array.isArray(points) || points.length < 2 || points.length > MOST_POINTS) return false;
  const areSound = points.every((point, i) => {
    // Times may stand still but not go back, and the first is measured against 0: 0, 5, 5 passes,
    // while 0, 5, 4 fails.
    const before = points[i - 1]?.elapsed ?? 0;
    return isVector(point) && Number.isFinite(point.elapsed) && point.elapsed >= before;
  });
  if (!areSound || axes === undefined) return areSound;
  const isAxis = (entry: unknown) => isRecord(entry) && [entry.right, entry.up, entry.forward].every(isVector);
  // The first entry belongs to no piece.
  return Array.isArray(axes) && axes.length === points.length && axes.slice(1).every(isAxis);
}
