import { isInteger, requireValue } from '../../primitives';
import { isFiniteNumber } from '../numbers';

/** Largest count that the pages compute with. */
const MOST = Number.MAX_SAFE_INTEGER;

/** Checks of single values. Each page fails with codes of its own. */
export interface BridgeChecks {
  id(value: unknown): void;
  integer(value: unknown, minimum?: number, maximum?: number): void;
  number(value: unknown, minimum?: number, maximum?: number): void;
}

const isShortText = (value: unknown) => typeof value === 'string' && value !== '' && value.length <= 200;

export const VOSK_CHECKS: BridgeChecks = {
  id: (value) => requireValue(isShortText(value), 'VOSK_INVALID_ID'),
  integer: (value, minimum = 0, maximum = MOST) =>
    requireValue(isInteger(value, minimum, maximum), 'VOSK_INVALID_INTEGER'),
  number: (value, minimum = 0, maximum = MOST) =>
    requireValue(isFiniteNumber(value, minimum, maximum), 'VOSK_INVALID_NUMBER'),
};

export const PELKO_CHECKS: BridgeChecks = {
  id: (value) => requireValue(isShortText(value) || isInteger(value), 'PELKO_ID'),
  integer(value, minimum, maximum) {
    PELKO_CHECKS.number(value, minimum, maximum);
    requireValue(Number.isSafeInteger(value), 'PELKO_INTEGER');
  },
  number: (value, minimum = 0, maximum = MOST) => requireValue(isFiniteNumber(value, minimum, maximum), 'PELKO_NUMBER'),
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
  for (const [key, entry] of Object.entries(value)) {
    requireValue(!SECRETS.has(key.toLowerCase()), codes.secret);
    requireHarmless(entry, codes, depth + 1);
  }
}
