/*
 * Narrows an unknown value to a world catalog in steps: identity first, then the sea's geometry,
 * then hashes and path count, then path by path. The order matters, because the terms of the later
 * checks are looked up by the source that the first one has accepted. Each step fails with a code
 * of its own, and one set of ids goes through all curve checks of a call, so that a repeated id is
 * found.
 */
import { isFinite, fieldsOf, list } from '../../packages/model/records';
import { isInteger, isRecord, requireValue, type Fields } from '../../primitives';
import { isMarlSource, WORLD_VERSIONS } from '../sources';
import { BOUNDS } from './bounds';
import type { MirrorMarlWorldCatalog } from './contract';
import { MUZZLE_LENGTH, SAMPLING_SEGMENTS, WORLD_TERMS } from './terms';

/**
 * Lower case only: 64 capital letters are refused with the PATHS code.
 */
const HASH = /^[0-9a-f]{64}$/;
/** Lengths are sums of rounded numbers. */
const CLOSE = 0.00001;

/** Refuses a package's world that client and authority couldn't share. */
export function validateMirrorMarlWorldCatalog(value: unknown): asserts value is MirrorMarlWorldCatalog {
  const world = fieldsOf(value);
  const { sourceId, version, schema, coordinate } = world;
  const isKnown = isMarlSource(sourceId) && version === WORLD_VERSIONS[sourceId];
  requireValue(
    isKnown && schema === 'mirror-marl-world-v1' && coordinate === 'x-right-y-up',
    'MIRROR_MARL_WORLD_CATALOG_VERSION',
  );
  const terms = WORLD_TERMS[sourceId];
  const [bounds, cannon, bullet] = [world.bounds, world.cannon, world.bullet].map(fieldsOf) as [Fields, Fields, Fields];
  const isOurSea =
    Object.entries(BOUNDS).every(([side, place]) => bounds[side] === place) &&
    world.pathSamplingSegments === SAMPLING_SEGMENTS &&
    cannon.muzzleLength === MUZZLE_LENGTH &&
    bullet.lockReflect === false &&
    bullet.lockExitPadding === terms.lockExitPadding;
  requireValue(isOurSea, 'MIRROR_MARL_WORLD_CATALOG_GEOMETRY');
  const hashes = [world.pathCatalogHash, world.sourceSha256];
  const paths = list(world.paths);
  requireValue(
    hashes.every((hash) => typeof hash === 'string' && HASH.test(hash)) && paths.length === terms.paths,
    'MIRROR_MARL_WORLD_CATALOG_PATHS',
  );
  const known = new Set<number>();
  for (const path of paths.map(fieldsOf)) {
    checkCurve(path, known);
    // Without totals there is no sum to compare, and `checkLeads` refuses a path that has no
    // `totalDistance`.
    if (terms.tellsTotals) checkLeads(path);
  }
}

const isPoint = (value: unknown): value is { x: number; y: number } =>
  isRecord(value) && isFinite(value.x) && isFinite(value.y);

/**
 * The lower bound is given explicitly so that negative ids pass, too.
 */
function checkCurve({ id, points, distance }: Fields, known: Set<number>): void {
  const stops = list(points);
  const isSound = isInteger(id, -Number.MAX_SAFE_INTEGER) && !known.has(id) && isFinite(distance) && distance > 0;
  requireValue(
    isSound && stops.length >= 2 && stops.length <= 10 && stops.every(isPoint),
    'MIRROR_MARL_WORLD_CATALOG_PATH',
  );
  known.add(id);
}

function checkLeads(path: Fields): void {
  const { distance, totalDistance, leadIn, leadOut } = path;
  // A missing lead counts as 0: a curve of 10 with a lead-in of 5 and no lead-out has to tell 15.
  const parts = [path, leadIn, leadOut].map((part) => Number(fieldsOf(part).distance ?? 0));
  const sum = parts.reduce((length, part) => length + part, 0);
  requireValue(
    isFinite(totalDistance) && isFinite(distance) && Math.abs(totalDistance - sum) < CLOSE,
    'MIRROR_MARL_WORLD_CATALOG_TOTAL',
  );
  const points = list(path.points);
  checkLead(leadIn, 'to', points[0]);
  checkLead(leadOut, 'from', points.at(-1));
}

/**
 * The length may differ by less than `CLOSE`, so a lead from (0, 0) to (3, 4) has to tell 5. The
 * join has to match exactly, or a fish would jump where lead and curve meet.
 */
function checkLead(lead: unknown, meeting: 'from' | 'to', end: unknown): void {
  if (lead === undefined || lead === null) return;
  const { from, to, distance } = fieldsOf(lead);
  const isStraight =
    isPoint(from) &&
    isPoint(to) &&
    isFinite(distance) &&
    distance > 0 &&
    Math.abs(Math.hypot(to.x - from.x, to.y - from.y) - distance) < CLOSE;
  requireValue(isStraight, 'MIRROR_MARL_WORLD_CATALOG_LEAD');
  const met = meeting === 'from' ? from : to;
  requireValue(isPoint(end) && met.x === end.x && met.y === end.y, 'MIRROR_MARL_WORLD_CATALOG_JOIN');
}
