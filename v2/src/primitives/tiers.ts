import type { TierId } from '../records/hall';

/** The authority's tiers in slot order. */
export const KEEL_TIERS: readonly TierId[] = Object.freeze(['beginner', 'intermediate', 'advanced']);
