import type { Fields } from '../../primitives';
import type { UnitText } from '../../records/authority';
import { isDraw, isRoulette, type Mirror7011SpecialKind } from './kinds';
import { runningTotals } from './stages';

/** Stages as the hosted game's panels read them, by the game's own names. */
export interface ShownStages {
  readonly rewards: readonly UnitText[];
  /** The choice, or the wheel's stop, that each stage is shown with. */
  readonly stops: readonly number[];
  /** Stake of the shot that opened the special; odds are counted in it. */
  readonly power: number;
}

export const summaryOf = ({ rewards, stops }: ShownStages): Fields => ({
  awardOddsCount: rewards.length,
  awardList: [...stops],
  totalWinRunningList: runningTotals(rewards),
});

export function stageResult(kind: Mirror7011SpecialKind, stages: ShownStages): Fields {
  const { rewards, stops, power } = stages;
  const odds = rewards.map((reward) => Number(reward) / power);
  const each = (places: number) => odds.map((stage) => Array<number>(places).fill(stage));
  if (isDraw(kind)) return { redEnvelopesList: each(5), drawList: each(5), ...summaryOf(stages) };
  if (isRoulette(kind)) {
    return {
      reelOddsList: each(10),
      wheelList: each(10),
      pointerStopIndex: 1,
      pointerStopIndices: [...stops],
      pointerShowList: [...stops],
      eachWinRunningList: [...rewards],
      ...summaryOf(stages),
    };
  }
  return kind === 'firecracker' ? { fishOdds: odds, fishWin: [...rewards] } : {};
}
