import { codeOf } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { sameRoom } from '../../keel/scope';

export interface AccumulatorRequest extends RoomScope {
  readonly operationId: string;
}

const REFUSALS: readonly unknown[] = [
  'SOURCE_ACCUMULATOR_NOT_READY',
  'SOURCE_ACCUMULATOR_DISABLED',
  'SOURCE_ACCUMULATOR_OPERATION_LIMIT',
  'SESSION_NOT_READY',
];

/** With these the authority has surely not paid. After anything else it may have. */
export const accumulatorDefiniteRejection = (error: unknown): boolean => REFUSALS.includes(codeOf(error));

/**
 * The player's wish to collect his pot. While nobody knows whether it was paid, asking again repeats the same operation,
 * so that it can't be paid twice.
 */
export class PymAccumulatorOperation {
  private pending: AccumulatorRequest | undefined;
  private sequence = 0;

  request(scope: RoomScope): AccumulatorRequest {
    if (this.pending && sameRoom(this.pending, scope)) return this.pending;
    const { roomId, sessionId, epoch } = scope;
    this.sequence += 1;
    this.pending = { roomId, sessionId, epoch, operationId: `accumulator_${sessionId}_${this.sequence}` };
    return this.pending;
  }

  complete(request: AccumulatorRequest): void {
    if (this.pending === request) this.pending = undefined;
  }

  reject(request: AccumulatorRequest, error: unknown): void {
    if (accumulatorDefiniteRejection(error)) this.complete(request);
  }

  clear(): void {
    this.pending = undefined;
  }
}
