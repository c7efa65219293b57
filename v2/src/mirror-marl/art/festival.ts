/** The bar that hearts fill, in games 5004 and 5005. Background and fill keep their borders. */
export const FESTIVAL_BAR = {
  background: '34F0kxcuFMbrTMHgrQ9vrd',
  fill: 'a1L/1f2j1F5Lu7aTGi7pB9',
  clock: { 5004: '86FuQ5zpxE6I15zvMVdv4Y', 5005: '11B477cPBOmJzJIPRtST0L' },
} as const;

/** Tells a player of game 5004 that his festival fish comes, and that it will leave. */
export const FESTIVAL_PROMPT_5004 = {
  arrival: '9cvjWUthNHCaagXU91pHEm',
  subtitle: '4bABCY6OZBQbMJP6hfPi5d',
  departure: '08ift6NN5MhLWbEd/JhVPC',
} as const;
