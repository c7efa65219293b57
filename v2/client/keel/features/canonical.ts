/*
 * Builds JSON text by walking a value recursively, so that equal commands can be compared as
 * strings and the text parsed back.
 */
import { fail } from '../../../src/primitives';

/** One text for equal plain data: keys in order, absent fields left out. */
export function canonical(value: unknown): string {
  if (value === null || typeof value === 'string' || typeof value === 'boolean' || Number.isFinite(value)) {
    return JSON.stringify(value);
  }
  // `Array.from` visits holes as undefined, which is refused below, as are NaN and the infinities.
  if (Array.isArray(value)) return `[${Array.from(value, canonical).join(',')}]`;
  if (!isPlainRecord(value)) return fail('FEATURE_PAYLOAD_INVALID');

  // For example, `{ b: [1], a: undefined }` gives `{"b":[1]}`.
  const fields = Object.keys(value)
    .filter((key) => value[key] !== undefined)
    .sort()
    .map((key) => `${JSON.stringify(key)}:${canonical(value[key])}`);
  return `{${fields.join(',')}}`;
}

function isPlainRecord(value: unknown): value is Record<string, unknown> {
  if (typeof value !== 'object' || value === null) return false;
  const prototype: unknown = Object.getPrototypeOf(value);
  return prototype === Object.prototype || prototype === null;
}
