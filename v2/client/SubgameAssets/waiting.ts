export { whileWanted as waitForSubgame } from '../../../files/shared-readings';

/** How a load ends that the player has cancelled. Callers return to the hall without a word. */
export function cancellation(): Error {
  const error = new Error('已取消加载');
  error.name = 'AbortError';
  return error;
}

export const isCancellation = (error: unknown): boolean => error instanceof Error && error.name === 'AbortError';

export function checkLoadSignal(signal?: AbortSignal): void {
  signal?.throwIfAborted();
}
