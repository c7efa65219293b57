import type { FishFrames } from '../records/catalogue';

/** Fish that a summoning brings beside those of the other catalogues: none so far. */
export const FISHING_SUMMON_CATALOG: { readonly fish: readonly FishFrames[] } = { fish: [] };
