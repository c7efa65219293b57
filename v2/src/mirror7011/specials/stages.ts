import { allocate } from '../../projection/allocate';
import type { ServerMs, UnitText } from '../../records/authority';
import type { Mirror7011Special } from '../records';
import { isLongDraw } from './kinds';

/** The total, a multiple of the step, in parts that differ by one step at most, the larger ones first. */
export const evenStages = (total: number, count: number, step = 1): UnitText[] =>
  allocate(total / step, Array<number>(count).fill(1)).map((steps) => String(steps * step));

/** The sum so far after each stage. */
export function runningTotals(rewards: readonly UnitText[]): UnitText[] {
  let total = 0;
  return rewards.map((reward) => String((total += Number(reward))));
}

export const sumOf = (rewards: readonly UnitText[]): bigint =>
  rewards.reduce((sum, reward) => sum + BigInt(reward), 0n);

/** Whether a card lies open already, and can't be chosen again. */
export const isCardOpen = ({ kind, stages }: Pick<Mirror7011Special, 'kind' | 'stages'>, card?: number): boolean =>
  isLongDraw(kind) && stages.some(({ choice }) => choice === card);

/** The special once its waiting stage has been taken. The next stage, or the end, gets the whole time again. */
export function takeStage(
  special: Mirror7011Special,
  choice: number,
  at: ServerMs,
  timeoutMs: number,
): Mirror7011Special {
  const { stages, stage, revision } = special;
  return {
    ...special,
    stages: stages.map((row) => (row.index === stage ? { ...row, choice } : row)),
    stage: stage + 1,
    revision: revision + 1,
    phase: stage + 1 === stages.length ? 'ended' : 'choice',
    expiresAt: at + timeoutMs,
  };
}

/** The special once all that still waits has been taken by default. */
export function takeDefaults(special: Mirror7011Special, at: ServerMs, timeoutMs: number): Mirror7011Special {
  let taken = special;
  while (taken.phase === 'choice') taken = takeStage(taken, defaultOf(taken), at, timeoutMs);
  return taken;
}

/** What would open a card once more takes the next one. */
function defaultOf(special: Mirror7011Special): number {
  const { defaultChoice, options } = special.stages[special.stage]!;
  const cards = Array.from({ length: options }, (_, i) => (defaultChoice + i) % options);
  return cards.find((card) => !isCardOpen(special, card)) ?? defaultChoice;
}
