import type { Point } from '../../../../../engine/index';
import type { VoskSceneFeature } from '../../../../src/vosk/records';
import { AMOUNT } from '../../room/seats/Seats';
import type { VoskPond } from '../../room/VoskPond';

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

export interface BigWin extends CoinCause {
  readonly from: Point;
  readonly amount: string;
  readonly seat: number;
}

/** When a game celebrates a capture, and when it says how much it was. */
export interface CoinRules {
  readonly big?: {
    /** How many times its cost the shot has to win. */
    readonly rate: number;
    readonly delayMs?: number;
    celebrate(room: VoskPond, win: BigWin): void;
  };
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
  const { big, alwaysCounts, hidesSpecial } = rules;
  const isHidden = special && hidesSpecial === true;
  const isBig = big !== undefined && rate >= big.rate && !isHidden;
  return { isBig, showsNumber: alwaysCounts ?? (!isBig && !isHidden), delayMs: (isBig && big.delayMs) || 0 };
}
