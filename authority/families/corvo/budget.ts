import type { CorvoWager } from '../../../v2/src/mirror-corvo/room-state';

/** What a special cannon may still pay, and the bet that it was won with. */
export interface WonBudget extends CorvoWager {
  readonly grantId: string;
  total: number;
  left: number;
}

export const budgetFields = ({ grantId, power, basisPower, extraBetMode, total, left }: WonBudget) => ({
  grantId,
  power,
  basisPower,
  extraBetMode,
  totalBudget: String(total),
  budgetRemaining: String(left),
});
