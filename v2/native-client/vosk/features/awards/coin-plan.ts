import { AMOUNT } from '../../room/seats/Seats';
import type { VoskSourceId } from '../../../../src/vosk/products';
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

interface CoinRules {
  readonly bigFrom: number;
  readonly bigDelayMs?: number;
  /** The number is always there. */
  readonly alwaysCounts?: true;
  readonly hidesSpecial?: true;
}

const RULES: Readonly<Record<VoskSourceId, CoinRules>> = {
  14003: { bigFrom: 20, hidesSpecial: true },
  38001: { bigFrom: 20, hidesSpecial: true, bigDelayMs: 1333 },
  38002: { bigFrom: 40 },
  38003: { bigFrom: Infinity, alwaysCounts: true },
};

/** Whether an amount is worth showing. */
export const isWin = (amount: unknown): amount is string =>
  typeof amount === 'string' && AMOUNT.test(amount) && Number(amount) > 0;

/** What a bonus game is worth in the end. */
export const worthOf = ({ rewardBudget, paidReward }: VoskSceneFeature): string =>
  isWin(rewardBudget) ? rewardBudget : paidReward;

export function coinPlan(sourceId: VoskSourceId, { rate = 0, special = false }: CoinCause): CoinPlan {
  const { bigFrom, bigDelayMs = 0, alwaysCounts, hidesSpecial } = RULES[sourceId];
  const isHidden = special && hidesSpecial === true;
  const isBig = rate >= bigFrom && !isHidden;
  return { isBig, showsNumber: alwaysCounts ?? (!isBig && !isHidden), delayMs: isBig ? bigDelayMs : 0 };
}
