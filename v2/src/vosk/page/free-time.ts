import { fail } from '../../primitives';
import { isFiniteNumber } from '../numbers';

/** Free bullets last no longer. */
export const LONGEST_FREE_MS = 120_000;

/** A laser's whole beam. */
export const BEAM_MS = 4000;

const time = (value: unknown): number => (isFiniteNumber(value) ? value : fail('VOSK_FREE_CLOCK'));

/**
 * What is left of a time that runs out at `expiresAt`, as told at `serverAt`; nothing when either is unknown, be it 0. The two
 * clocks never meet: what has passed since the news came is measured on the page's own.
 */
export function freeRemainingMs(
  expiresAt: unknown,
  serverAt: unknown,
  receivedAt: number,
  now: number,
): number | undefined {
  if (!expiresAt || serverAt == null) return undefined;
  const told = Math.min(LONGEST_FREE_MS, time(expiresAt) - time(serverAt));
  return Math.max(0, told - Math.max(0, time(now) - time(receivedAt)));
}
