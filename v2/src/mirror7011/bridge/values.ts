import { isInteger, requireValue, type Fields } from '../../primitives';
import { assertMirror7011Public } from '../public-data';

/** The hosted game keeps its numbers in 32 bits. */
export const INT32 = 2_147_483_647;

export function integer(value: unknown, lowest?: number, highest?: number): number {
  requireValue(isInteger(value, lowest, highest), 'MIRROR7011_INTEGER');
  return value;
}

export function text(value: unknown, longest = 128): string {
  const fits = typeof value === 'string' && value !== '' && value.length <= longest;
  requireValue(fits, 'MIRROR7011_STRING');
  return value;
}

/** Reads JSON inside a text, where the check of the whole message can't see a credential. */
export function jsonField(value: unknown, longest = 16_384): Fields {
  requireValue(typeof value === 'string' && value.length <= longest, 'MIRROR7011_JSON_FIELD');
  const parsed: unknown = JSON.parse(value);
  requireValue(typeof parsed === 'object' && parsed !== null, 'MIRROR7011_JSON_OBJECT');
  assertMirror7011Public(parsed);
  return parsed as Fields;
}
