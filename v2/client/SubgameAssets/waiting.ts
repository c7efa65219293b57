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

/** Waits for the work, but no longer than the signal lets. */
export async function waitForSubgame<Result>(work: Promise<Result>, signal?: AbortSignal): Promise<Result> {
  checkLoadSignal(signal);
  if (!signal) return work;
  let abort = () => {};
  const aborted = new Promise<never>((_, reject) => {
    abort = () => reject(signal.reason);
    signal.addEventListener('abort', abort);
  });
  try {
    return await Promise.race([work, aborted]);
  } finally {
    signal.removeEventListener('abort', abort);
  }
}
