/*
 * Checks a settlement event against the open stage and works out the running payment from the
 * budget that is left, changing nothing in the record.
 */
import { sourceCredits } from '../../../../src/numeric/money';
import { isInteger, requireValue } from '../../../../src/primitives';
import type { VoskEvent } from '../room-state';
import type { VoskStage } from './stage';

/** One settled stage: what it paid, and what the whole feature has paid with it. */
interface Receipt {
  readonly stage: number;
  readonly final: boolean;
  readonly reward: number;
  readonly paid: number;
  /**
   * A budget mismatch doesn't throw; it is handed to the caller as false.
   */
  readonly isWithinBudget: boolean;
}

export function readReceipt(record: VoskStage, event: VoskEvent): Receipt {
  const { vosk, stage, index, final } = event;
  const isOwn =
    event.sessionId === record.rawSession &&
    (event.sourceSymbolId ?? event.symbolId) === record.sourceSymbolId &&
    event.sourceFeature === record.kind &&
    vosk?.schema === 1 &&
    vosk.ruleVersion === record.ruleVersion &&
    vosk.sourceSymbolId === record.sourceSymbolId;
  requireValue(isOwn, 'KEEL_VOSK_STAGE_EVENT_IDENTITY');
  requireValue(isInteger(stage, 1) && isInteger(index) && typeof final === 'boolean', 'KEEL_VOSK_STAGE_EVENT');
  const left = sourceCredits(event.budgetRemaining);
  const reward = sourceCredits(event.reward);
  // With a total of 100000 and 40000 left, 60000 is paid so far, this reward included. A reward of
  // 25000 fits; one of 70000 would exceed the sum it belongs to and clears the flag.
  const paid = record.total - left;
  const isWithinBudget = sourceCredits(event.budgetTotal) === record.total && paid >= 0 && reward <= paid;
  return { stage, final, reward, paid, isWithinBudget };
}
