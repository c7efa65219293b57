import type { SourceOf } from '../primitives/sources';

/** The fourth family's games. */
export type MarlSourceId = SourceOf<'marl'>;

/** The world that each game's fish swim in. A client that draws another one may not play. */
export const WORLD_VERSIONS: Readonly<Record<MarlSourceId, string>> = Object.freeze({
  5001: 'marl5001-wide-v3',
  5004: 'marl5004-wide-v3',
  5005: 'marl5005-wide-v3',
  5009: 'marl5009-wide-v3',
});

export const isMarlSource = (sourceId: unknown): sourceId is MarlSourceId =>
  typeof sourceId === 'number' && Object.hasOwn(WORLD_VERSIONS, sourceId);
