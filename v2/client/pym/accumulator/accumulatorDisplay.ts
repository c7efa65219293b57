import { isInteger, isRecord } from '../../../src/primitives';
import type { MoneyUnits } from '../PymCurrency';

export interface AccumulatorDisplay {
  readonly available: MoneyUnits;
  /** From here on the pot can be collected. */
  readonly minimum: MoneyUnits;
  readonly maximum: MoneyUnits;
  readonly ready: boolean;
  /** Percent, to two places. A pot that isn't ready never shows 100. */
  readonly progress: number;
}

/** What the gauge shows of a member's pot; nothing where he has none. */
export function accumulatorDisplay(record: unknown): AccumulatorDisplay | undefined {
  if (!isRecord(record) || record.enabled !== true) return undefined;
  const available = Number(record.available);
  const minimum = Number(record.minimum);
  const maximum = Number(record.maximum);
  const { progressBps } = record;
  const isSound = isInteger(available, 0) && isInteger(minimum, 1) && isInteger(maximum, minimum);
  if (!isSound || !Number.isFinite(progressBps) || (progressBps as number) < 0) return undefined;
  const ready = available >= minimum;
  const progress = ready ? 100 : Math.min(9999, Math.floor((available / minimum) * 10_000)) / 100;
  return { available, minimum, maximum, ready, progress };
}
