import type { JackpotValues } from '../../protocol/requests';
import type { JackpotConfigTableData } from '../../tables/records/scenery';
import { CENTS, NumberUtil } from '../../util/numbers';

export const POOLS = ['grand', 'major', 'mini'] as const;
export type Pool = (typeof POOLS)[number];

/** Thousandths of a credit: a displayed amount counts up to what the server has last said of its pool. */
export class RollingAmount {
  private shown: number | undefined;
  private goal = 0;
  private step = 0;

  constructor(private readonly config: Omit<JackpotConfigTableData, 'id'>) {}

  get value(): number {
    return this.shown ?? 0;
  }

  /** A pool that has been won is shown at once as it is now. */
  set(goal: number): void {
    const { initSubValue, defaultScoreTime, scoreGap, timeGap } = this.config;
    this.shown = Math.min(this.shown ?? Math.max(0, goal - initSubValue), goal);
    this.goal = goal;
    this.step = Math.max(scoreGap, ((goal - this.shown) * timeGap) / defaultScoreTime);
  }

  /** Once every `timeGap` seconds. Whether the amount is another one now. */
  tick(): boolean {
    const before = this.value;
    const { scoreGap } = this.config;
    this.shown = Math.min(this.goal, Math.round((before + this.step) / scoreGap) * scoreGap);
    return this.shown !== before;
  }
}

/** A bonus game in which jackpots can be won, with the pools as they are when it begins. Thousandths of a credit. */
export interface JackpotBonusData extends JackpotValues {
  readonly betCent: number;
}

export const inCredits = ({ grand, major, mini }: JackpotValues): JackpotValues => ({
  grand: NumberUtil.division(grand, CENTS),
  major: NumberUtil.division(major, CENTS),
  mini: NumberUtil.division(mini, CENTS),
});
