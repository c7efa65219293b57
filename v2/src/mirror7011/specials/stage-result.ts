import type { Fields } from '../../primitives';
import type { UnitText } from '../../records/authority';
import type { Mirror7011Special } from '../records';
import { isDraw, isRoulette, SPECIAL_KINDS, type Mirror7011SpecialKind } from './kinds';
import { runningTotals } from './stages';

/** Stages as the hosted game's panels read them, by the game's own names. */
export interface ShownStages {
  readonly rewards: readonly UnitText[];
  /** The choice, or the wheel's stop, that each stage is shown with. */
  readonly stops: readonly number[];
  /** Stake of the shot that opened the special; odds are counted in it. */
  readonly power: number;
}

const summaryOf = ({ rewards, stops }: ShownStages): Fields => ({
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

/** The special with these stages in place of its even ones. */
export function showStages(base: Mirror7011Special, stages: ShownStages, result: Fields): Mirror7011Special {
  const { kind, phase } = base;
  const { rewards, stops } = stages;
  const { options } = SPECIAL_KINDS[kind];
  return {
    ...base,
    stage: phase === 'choice' ? 0 : rewards.length,
    stages: rewards.map((reward, index) => ({ index, reward, options, defaultChoice: stops[index]! })),
    sourceResult: { ...base.sourceResult, ...summaryOf(stages), ...stageResult(kind, stages), ...result },
  };
}
