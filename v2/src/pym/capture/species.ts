import type { SourcePackId } from '../../records/source-pack';

/** "dragon7003_105": names a fish's look in all of the second family's tables. */
export const speciesKey = (sourceId: SourcePackId, symbol: number): string => `dragon${sourceId}_${symbol}`;

export const speciesPack = (species: string): number =>
  Number(species.slice('dragon'.length, species.lastIndexOf('_')));

export const speciesSymbol = (species: string): number => Number(species.slice(species.lastIndexOf('_') + 1));
