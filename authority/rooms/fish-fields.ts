import type { Fish, Species } from './room';

/** The number by which clients know a kind of fish. */
export const toldSymbol = ({ ownSymbolId, symbolId }: Species): number => ownSymbolId ?? symbolId;

type FishFields = {
  readonly id: string;
  readonly symbolId: number;
  visualSymbolId?: number;
  readonly kind: Species['kind'];
  readonly pathId: number;
  readonly bornAt: number;
  readonly expiresAt: number;
};

/** What the families tell of a fish in the same words. Every player is told of every fish many times a second. */
export function fishFields({ id, species, pathId, bornAt, expiresAt }: Fish): FishFields {
  const { kind, symbolId, ownSymbolId } = species;
  const fields: FishFields = { id, symbolId: toldSymbol(species), kind, pathId, bornAt, expiresAt };
  if (ownSymbolId !== undefined) fields.visualSymbolId = symbolId;
  return fields;
}
