import type { MarlSourceId } from '../sources';

/** The bar that hearts fill. Background and fill keep their borders. */
export const FESTIVAL_BAR = {
  background: '34F0kxcuFMbrTMHgrQ9vrd',
  fill: 'a1L/1f2j1F5Lu7aTGi7pB9',
} as const;

/** Beside the bar while the festival's own fish swims. */
export const FESTIVAL_CLOCKS: Readonly<Record<MarlSourceId, string | undefined>> = {
  5001: undefined,
  5004: '86FuQ5zpxE6I15zvMVdv4Y',
  5005: '11B477cPBOmJzJIPRtST0L',
  5009: undefined,
};

/** Tells a player of game 5004 that his festival fish comes, and that it will leave. */
export const FESTIVAL_PROMPT_5004 = {
  arrival: '9cvjWUthNHCaagXU91pHEm',
  subtitle: '4bABCY6OZBQbMJP6hfPi5d',
  departure: '08ift6NN5MhLWbEd/JhVPC',
} as const;
