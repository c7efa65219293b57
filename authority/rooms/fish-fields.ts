import type { Fish, Species } from './room';

/** The number by which clients know a kind of fish. */
export const toldSymbol = ({ ownSymbolId, symbolId }: Species): number => ownSymbolId ?? symbolId;

/** What the families tell of a fish in the same words. */
export const fishFields = ({ id, species, pathId, bornAt, expiresAt }: Fish) => ({
  id,
  symbolId: toldSymbol(species),
  ...(species.ownSymbolId !== undefined && { visualSymbolId: species.symbolId }),
  kind: species.kind,
  pathId,
  bornAt,
  expiresAt,
});
