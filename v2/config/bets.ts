import type { TierId } from './tiers';

/** The tiers that a game has, each with its bets in coins; rising. */
export type TierBets = { readonly [Tier in TierId]?: readonly number[] };

export const FIVE_BETS = {
  beginner: [0.1, 0.5, 1, 2, 5],
  intermediate: [1, 5, 10, 20, 50],
  advanced: [10, 50, 100, 200, 500],
} as const satisfies TierBets;

export const NINE_BETS = {
  beginner: [0.1, 0.2, 0.5, 1, 2, 3, 5, 8, 10],
  intermediate: [1, 2, 5, 10, 20, 30, 50, 80, 100],
  advanced: [10, 20, 50, 100, 200, 300, 500, 800, 1000],
} as const satisfies TierBets;
