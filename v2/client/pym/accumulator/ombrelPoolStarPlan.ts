/*
 * Turns a star event and the pack's tables into all that is needed to show the star, or into
 * nothing. The path runs from the `PoolStarSet` row of the symbol to an entry for the message
 * kind, then to its `PoolStar` row and on to the `MovieClipData` row. Cells count as unknown until
 * they are checked, and one failed check gives undefined instead of a partial plan.
 */
import { isInteger, isRecord } from '../../../src/primitives';
import { packRow, type PackTables } from '../../../src/pym/capture/dispatch';
import type { OmbrelPoolStar } from '../../../src/records/pym-capture';
import type { PymMovieClipRecord } from '../../../src/records/pym-art';
import type { PymParticleSource } from '../art';
import { supportedParticle } from './flying-coins';
import type { PoolStarConfig } from './pool-star-flight';

/** How the pack shows a star. */
export interface PoolStarPlan {
  readonly config: PoolStarConfig;
  readonly movie: PymMovieClipRecord;
  readonly particle: PymParticleSource;
  /** From the hit to the visible start, in milliseconds. */
  readonly delay: number;
}

export interface PoolStarTables {
  tables(): PackTables;
  particleSource(id: number): PymParticleSource | undefined;
}

const STRATEGY = 'WealthWay';
const COMPONENT = 'WealthWayFXPoolStarComponent';
const MOVIE = { resType: 2, id: 9001, jsonName: 'Wild_Coins' } as const;
const PARTICLE = 3;

/** Nothing where the pack shows no star for this fish, or one that needs more than this client draws. */
export function ombrelPoolStarPlan(
  { showStar, symbolId, messageKind }: OmbrelPoolStar,
  port: PoolStarTables,
): PoolStarPlan | undefined {
  if (!showStar) return undefined;
  const tables = port.tables();
  // A missing row or cell becomes an empty list, so the search below simply finds nothing.
  const entries = listIn(packRow(tables, 'PoolStarSet', symbolId)?.[messageKind]);
  const entry = entries.find(({ flag, strategy }) => flag === true && strategy === STRATEGY);
  const star = entry && packRow(tables, 'PoolStar', entry.id);
  const movie = star && packRow(tables, 'MovieClipData', star.resID);
  // Passing this check also proves that an entry was found, which is why `entry!` holds further
  // down.
  const isKnown = star?.componentName === COMPONENT && star.resType === MOVIE.resType;
  if (!isKnown || movie?.id !== MOVIE.id || movie.jsonName !== MOVIE.jsonName) return undefined;
  const particle = port.particleSource(PARTICLE);
  const config = configOf(tables.PoolStarConfig?.[0]);
  const delay = entry!.elapsedTime;
  // Both ends of the delay are allowed, 0 and 1000. A number written as text fails, because
  // Number.isFinite converts nothing.
  if (!particle || !supportedParticle(particle) || !config || !isWithin(delay, 0, 1000)) return undefined;
  return { config, movie: movie as unknown as PymMovieClipRecord, particle, delay };
}

/**
 * The cell may hold a list or the JSON text of one. Text that can't be parsed counts as empty, and
 * items that aren't records are dropped.
 */
function listIn(cell: unknown): Record<string, unknown>[] {
  try {
    const list: unknown = typeof cell === 'string' ? JSON.parse(cell) : cell;
    return Array.isArray(list) ? list.filter(isRecord) : [];
  } catch {
    return [];
  }
}

const isWithin = (value: unknown, least: number, most: number): value is number =>
  Number.isFinite(value) && (value as number) >= least && (value as number) <= most;

const isOffset = (value: unknown): boolean =>
  Array.isArray(value) && value.length === 2 && value.every((each) => Number.isFinite(each));

/**
 * The cast at the end checks nothing itself, so the fields are tested first. Number.MIN_VALUE as
 * the least keeps zero out: the flight divides by `flyTime`, and 0 / 0 at the start would make the
 * position NaN.
 */
function configOf(row: Readonly<Record<string, unknown>> | undefined): PoolStarConfig | undefined {
  if (!row) return undefined;
  const { flyTime, delayEndTime, startScale, endScale, isTwiceBezier, moduleLimit, enableRecycleLimit } = row;
  const isSound =
    isWithin(flyTime, Number.MIN_VALUE, 5000) &&
    isWithin(delayEndTime, 0, 1000) &&
    isWithin(startScale, Number.MIN_VALUE, Infinity) &&
    isWithin(endScale, Number.MIN_VALUE, Infinity) &&
    typeof isTwiceBezier === 'boolean' &&
    isInteger(moduleLimit, 1, 10) &&
    enableRecycleLimit === true &&
    isOffset(row.centerOffsets) &&
    isOffset(row.centerOffsets1);
  return isSound ? (row as unknown as PoolStarConfig) : undefined;
}
