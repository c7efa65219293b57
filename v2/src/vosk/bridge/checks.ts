import { fail, isInteger, requireValue } from '../../primitives';
import { isFiniteNumber } from '../numbers';

/** Largest count that the pages compute with. */
const MOST = Number.MAX_SAFE_INTEGER;

const isShortText = (value: unknown): value is string =>
  typeof value === 'string' && value !== '' && value.length <= 200;

/*
 * Checks of single values. They hand on what they have checked.
 */

export const identity = (value: unknown): string => (isShortText(value) ? value : fail('VOSK_INVALID_ID'));

export const integer = (value: unknown, minimum = 0, maximum = MOST): number =>
  isInteger(value, minimum, maximum) ? value : fail('VOSK_INVALID_INTEGER');

export const finite = (value: unknown, minimum = 0, maximum = MOST): number =>
  isFiniteNumber(value, minimum, maximum) ? value : fail('VOSK_INVALID_NUMBER');

/** The same for the page of 38003, which has codes of its own. */
export const PELKO_CHECKS = {
  id: (value: unknown) => requireValue(isShortText(value) || isInteger(value), 'PELKO_ID'),
  integer(value: unknown, minimum?: number, maximum?: number) {
    PELKO_CHECKS.number(value, minimum, maximum);
    requireValue(Number.isSafeInteger(value), 'PELKO_INTEGER');
  },
  number: (value: unknown, minimum = 0, maximum = MOST) =>
    requireValue(isFiniteNumber(value, minimum, maximum), 'PELKO_NUMBER'),
};

const SECRETS = new Set(
  ['token', 'accessToken', 'refreshToken', 'password', 'authorization', 'cookie', 'sid', 'secret', 'privateKey'].map(
    (key) => key.toLowerCase(),
  ),
);
const DEEPEST = 30;

/** Nothing that a hosted page gets may hold a credential, or be nested without end. */
export function requireHarmless(value: unknown, codes: { depth: string; secret: string }, depth = 0): void {
  requireValue(depth < DEEPEST, codes.depth);
  if (typeof value !== 'object' || value === null) return;
  // Not by `Object.entries`: envelopes list hundreds of fish, many times a second.
  for (const key in value) {
    requireValue(!SECRETS.has(key.toLowerCase()), codes.secret);
    requireHarmless(value[key as keyof typeof value], codes, depth + 1);
  }
}

/** The same for all games but 38003. */
export const assertNoSecrets = (message: unknown): void =>
  requireHarmless(message, { depth: 'VOSK_MESSAGE_DEPTH', secret: 'VOSK_SECRET_IN_BRIDGE' });
