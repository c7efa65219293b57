/*
 * Walks a value depth first and throws at the first part that may not pass; the value itself is
 * neither changed nor copied. One count of values runs through the whole walk, and the text is
 * measured only after it.
 */
import { requireValue } from '../../primitives';

const MOST_VALUES = 100_000;
const DEEPEST = 32;
const MAX_TEXT = 2 ** 21;
/**
 * Matches whole keys in any case: `SessionId` is refused, `tokens` is not.
 */
const PRIVATE_KEY =
  /^(?:token|jwt_token|accessToken|refreshToken|authorization|password|cookie|secret|privateKey|sessionId)$/i;
const INHERITED_KEYS: readonly string[] = ['__proto__', 'constructor', 'prototype'];

/**
 * Refuses what may not cross the game frame's border: anything but plain data, credentials and session ids at any depth,
 * keys that would reach a prototype, and oversized data.
 */
export function assertMirrorCorvoPublic(value: unknown): void {
  let values = 0;
  const visit = (part: unknown, depth: number): void => {
    values += 1;
    // Checked before going deeper, so an object that contains itself ends here too.
    requireValue(values <= MOST_VALUES && depth <= DEEPEST, 'MIRROR_CORVO_DATA_LIMIT');
    if (part === null || typeof part === 'boolean' || typeof part === 'string') return;
    if (typeof part === 'number') {
      // Fractions need only be finite, but whole numbers must lie within 2 ** 53 - 1 either way,
      // beyond which neighbours become one.
      const isExact = Number.isInteger(part) ? Number.isSafeInteger(part) : Number.isFinite(part);
      return requireValue(isExact, 'MIRROR_CORVO_NUMBER');
    }
    if (Array.isArray(part)) {
      for (const element of part) visit(element, depth + 1);
      return;
    }
    requireValue(isPlain(part), 'MIRROR_CORVO_DATA_TYPE');
    for (const [key, field] of Object.entries(part)) {
      requireValue(!PRIVATE_KEY.test(key) && !INHERITED_KEYS.includes(key), 'MIRROR_CORVO_PRIVATE_FIELD');
      visit(field, depth + 1);
    }
  };
  visit(value, 0);
  // Counts the JSON's UTF-16 units, with quotes and keys. The walk has already refused a value for
  // which `stringify` gives no text.
  requireValue(JSON.stringify(value).length <= MAX_TEXT, 'MIRROR_CORVO_DATA_LIMIT');
}

function isPlain(value: unknown): value is object {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  // Lets through literals, parsed JSON and objects without a prototype; a Date or an instance of a
  // class fails.
  return prototype === null || prototype === Object.prototype;
}
