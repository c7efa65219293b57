/*
 * Sends one request with the runtime's `fetch` and reads the whole body under one time limit. The
 * limit and the caller's signal end it through the same controller, and whatever goes wrong after
 * the start leaves as one of three codes.
 */
import type { HttpOptions } from '../../client/keel/platform';
import { DomainError, requireValue } from '../../src/primitives';
import { reply, type NativeReply } from './reply';

export const LIMIT_MS = 15_000;

/** One request by the runtime's own client. */
export async function askServer(url: string, { signal, ...options }: HttpOptions): Promise<NativeReply> {
  requireValue(!signal?.aborted, 'REQUEST_CANCELLED');
  const limit = new AbortController();
  const cancel = () => limit.abort();
  const timer = setTimeout(cancel, LIMIT_MS);
  signal?.addEventListener('abort', cancel);
  try {
    const answer = await fetch(url, { ...options, signal: limit.signal });
    const body = await answer.text();
    // An error status with a body is an answer for the caller to judge; without a body it counts
    // as a network fault.
    requireValue(answer.ok || body, 'NETWORK_ERROR');
    return reply(answer.status, body);
  } catch {
    // The caller's signal is asked first, because cancelling aborts `limit` too and would
    // otherwise look like a timeout.
    throw new DomainError(
      signal?.aborted ? 'REQUEST_CANCELLED' : limit.signal.aborted ? 'REQUEST_TIMEOUT' : 'NETWORK_ERROR',
    );
  } finally {
    clearTimeout(timer);
    signal?.removeEventListener('abort', cancel);
  }
}
