/*
 * Turns the authority's fish rows into the records that a presentation takes. describeFish settles
 * a fish's symbol and generation, and reuses the earlier result as long as the look is unchanged;
 * fishRecord joins the two with the position, times and multiple of the row it is given.
 */
import type { Mirror7011Fish } from '../../../../src/mirror7011/records';
import { requireValue } from '../../../../src/primitives';
import type { AuthorityFish } from '../../../../src/records/authority';
import { fishGeneration, visualSymbol } from '../../../../src/projection/fish-row';

/** A fish row with what follows from its id and symbol alone. */
export interface KnownFish {
  row: AuthorityFish;
  readonly symbol: number;
  readonly generation: number;
}

type Visuals = Readonly<Record<string, number>>;

const sameLook = (a: AuthorityFish, b: AuthorityFish): boolean =>
  a.symbolId === b.symbolId && a.visualSymbolId === b.visualSymbolId && a.kind === b.kind;

export function describeFish(visuals: Visuals | undefined, row: AuthorityFish, before?: KnownFish): KnownFish {
  // Only the look is compared, not the id, so `before` must belong to the same fish: its
  // generation is kept as it stands.
  if (before && sameLook(before.row, row)) {
    // The row is swapped inside the same object, so whoever holds that object sees the new
    // position too.
    before.row = row;
    return before;
  }
  const symbol = visualSymbol(row, visuals, 'KEEL_7011_SYMBOL_UNBOUND');
  return { row, symbol, generation: fishGeneration(row.id, 'KEEL_7011_GENERATION') };
}

/** The authority's plane is the ground: its y becomes z, and y is the height. */
export function fishRecord({ symbol, generation }: KnownFish, row: AuthorityFish): Mirror7011Fish {
  const { id, pathId, bornAt, expiresAt, position, heightY, rotationY, multiple } = row;
  requireValue(Number.isFinite(heightY) && Number.isFinite(rotationY), 'KEEL_7011_POSE_REQUIRED');
  return {
    id,
    generation,
    symbolId: symbol,
    pathId,
    bornAt: Math.floor(bornAt),
    expiresAt: Math.floor(expiresAt),
    position: { x: position!.x, y: heightY!, z: position!.y },
    rotationY: rotationY!,
    multiple: multiple!,
  };
}
