import { AMOUNT } from '../../room/seats/Seats';
import type { VoskSceneFeature } from '../../../../src/vosk/records';

/** What a capture's coins depend on. */
export interface CoinCause {
  /** How many times its cost the shot has won. */
  readonly rate?: number;
  /** It brings a bonus game, which tells the amount itself. */
  readonly special?: boolean;
  /** A wheel of game 38002 has turned for it. */
  readonly wheel?: boolean;
}

export interface CoinPlan {
  /** It is celebrated besides. */
  readonly isBig: boolean;
  readonly showsNumber: boolean;
  /** Before the coins come. */
  readonly delayMs: number;
}

/** When a game celebrates a capture, and when it says how much it was. */
export interface CoinRules {
  readonly bigFrom: number;
  readonly bigDelayMs?: number;
  /** The number is always there. */
  readonly alwaysCounts?: true;
  readonly hidesSpecial?: true;
}

/** Whether an amount is worth showing. */
export const isWin = (amount: unknown): amount is string =>
  typeof amount === 'string' && AMOUNT.test(amount) && Number(amount) > 0;

/** What a bonus game is worth in the end. */
export const worthOf = ({ rewardBudget, paidReward }: VoskSceneFeature): string =>
  isWin(rewardBudget) ? rewardBudget : paidReward;

export function coinPlan(rules: CoinRules, { rate = 0, special = false }: CoinCause): CoinPlan {
  const { bigFrom, bigDelayMs = 0, alwaysCounts, hidesSpecial } = rules;
  const isHidden = special && hidesSpecial === true;
  const isBig = rate >= bigFrom && !isHidden;
  return { isBig, showsNumber: alwaysCounts ?? (!isBig && !isHidden), delayMs: isBig ? bigDelayMs : 0 };
}
