import { isRecord } from '../primitives';

/** True when the authority has refused an operation for good: it was surely not carried out, and its id isn't used again. */
export const isRefusedForGood = (error: unknown): boolean => isRecord(error) && error.featureSequenceConfirmed === true;

/**
 * Tells an action's next operation id from the last one. After a refusal the authority would only repeat the refusal,
 * so asking again is a new operation. After any other failure the action may have been carried out, so asking again
 * repeats the operation and can't make it happen twice.
 *
 * An action's name holds all that the player chose: the same id must never go out with another choice.
 */
export class OperationAttempts {
  private readonly refusals = new Map<string, number>();

  /** The number of the attempt to make now, from 0. It belongs into the operation's id. */
  next(action: string): number {
    return this.refusals.get(action) ?? 0;
  }

  /** Takes what an attempt has failed with. True when the next one is a new operation. */
  failed(action: string, error: unknown): boolean {
    const isRefused = isRefusedForGood(error);
    if (isRefused) this.refusals.set(action, this.next(action) + 1);
    return isRefused;
  }

  forget(): void {
    this.refusals.clear();
  }
}
