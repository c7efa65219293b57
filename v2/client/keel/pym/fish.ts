import { dragonDuration, dragonPosition, DRAGON_SPEED } from '../../../src/combat/dragon-geometry';
import { requireValue } from '../../../src/primitives';
import { fishGeneration, OWN_SYMBOLS, visualSymbol } from '../../../src/projection/fish-row';
import { speciesKey } from '../../../src/pym/capture/species';
import { pathDelay } from '../../../src/pym/path-delay';
import { PYM_RULES } from '../../../src/pym/rules';
import type { AuthorityFish, ServerMs } from '../../../src/records/authority';
import type { PymFishFrost, PymFishRecord, PymTideWarning } from '../../../src/records/pym';
import type { SourcePackId } from '../../../src/records/source-pack';
import type { FishCourse } from '../../../src/records/view-fish';

type Spans = NonNullable<AuthorityFish['freezeSpans']>;

const LOOK_AHEAD = 30;

/** A fish row with all that follows from its symbol and path alone. */
export interface KnownFish {
  row: AuthorityFish;
  readonly symbol: number;
  readonly generation: number;
  readonly species: string;
  readonly pathKey: string;
  readonly travelMs: number;
}

const sameLook = (a: AuthorityFish, b: AuthorityFish): boolean =>
  a.symbolId === b.symbolId && a.visualSymbolId === b.visualSymbolId && a.kind === b.kind && a.pathId === b.pathId;

export function describeFish(
  sourceId: SourcePackId,
  specialVisuals: Readonly<Record<string, number>> | undefined,
  row: AuthorityFish,
  before: KnownFish | undefined,
): KnownFish {
  if (before && sameLook(before.row, row)) {
    before.row = row;
    return before;
  }
  const symbol = visualSymbol(row, specialVisuals, 'KEEL_PYM_SYMBOL_UNBOUND');
  requireValue(symbol < OWN_SYMBOLS, 'KEEL_PYM_SYMBOL_UNBOUND');
  const species = speciesKey(sourceId, symbol);
  const pathKey = `dragon${sourceId}_p${row.pathId}`;
  const travelMs = dragonDuration({ species, pathKey, bornAt: row.bornAt });
  return { row, symbol, generation: fishGeneration(row.id, 'KEEL_PYM_FISH_ID'), species, pathKey, travelMs };
}

/** The record that the battle view draws a fish from, for one moment. */
export function fishRecord(
  sourceId: SourcePackId,
  { row, generation, species, pathKey, travelMs }: KnownFish,
  at: ServerMs,
  tide?: PymTideWarning,
): PymFishRecord {
  const speedFactor = frozenSpeed(sourceId, row);
  const slowed = 1 - speedFactor;
  const ahead = at + LOOK_AHEAD;
  const rushedSince = tide && row.bornAt <= tide.at ? tide.at : undefined;
  const course: FishCourse = {
    species,
    pathKey,
    bornAt: row.bornAt + pathDelay({ freezeSpans: row.freezeSpans, rushedSince }, ahead, slowed),
    travelMs,
    // A fish of a formation keeps its place beside the path.
    offsetX: row.offsetX as number | undefined,
    offsetY: row.offsetY as number | undefined,
    dragonFormation: row.dragonFormation as FishCourse['dragonFormation'],
  };
  // Extending a spread copy takes thirty times as long, and this runs for every fish of every state.
  const record: PymFishRecord = Object.assign({}, row, {
    generation,
    species,
    pathKey,
    travelMs,
    rewardValue: row.multiple,
    expectedMultiple: row.multiple,
    visualScale: 1,
    // Rows of this family always say where their fish is.
    position: row.position!,
    next: dragonPosition(course, DRAGON_SPEED, ahead),
  });
  if (row.freezeSpans?.length) record.dragonFrost = lastFrost(row.freezeSpans, speedFactor);
  return record;
}

/** The share of its speed that a frozen fish keeps. */
function frozenSpeed(sourceId: SourcePackId, { freezeSpeedFactor }: AuthorityFish): number {
  if (!PYM_RULES[sourceId].frozenFishDrift || freezeSpeedFactor === undefined) return 0;
  const factor = freezeSpeedFactor as number;
  requireValue(Number.isFinite(factor) && factor >= 0 && factor <= 1, 'KEEL_PYM_FROST_INVALID');
  return factor;
}

function lastFrost(spans: Spans, speedFactor: number): PymFishFrost {
  const [startedAt, until] = spans.at(-1)!;
  const earlier = spans.slice(0, -1);
  const priorDelay = earlier.reduce((total, [from, to]) => total + (to - from) * (1 - speedFactor), 0);
  return { priorDelay, startedAt, until, cooldownUntil: until, speedFactor };
}
