import { requireValue } from '../../src/primitives';

/** A deep copy of plain data. What is shared in it stays shared, and a circle stays a circle. */
export function clone<Value>(value: Value, seen?: Map<unknown, unknown>): Value;
export function clone(value: unknown, seen = new Map<unknown, unknown>()): unknown {
  requireValue(typeof value !== 'function' && typeof value !== 'symbol', 'NATIVE_DATA_CLONE');
  if (typeof value !== 'object' || value === null) return value;
  if (seen.has(value)) return seen.get(value);
  const keep = <Copy extends object>(copy: Copy): Copy => {
    seen.set(value, copy);
    return copy;
  };
  if (value instanceof ArrayBuffer || value instanceof Uint8Array) return keep(value.slice() as object);
  const kind: unknown = Object.getPrototypeOf(value);
  requireValue(kind === Object.prototype || kind === null || Array.isArray(value), 'NATIVE_DATA_CLONE');
  const copy: object = keep(Array.isArray(value) ? Array.from({ length: value.length }) : {});
  for (const [key, field] of Object.entries(value)) {
    // Not by assignment, which a field named "__proto__" would turn into something else.
    Object.defineProperty(copy, key, {
      value: clone(field, seen),
      configurable: true,
      enumerable: true,
      writable: true,
    });
  }
  return copy;
}
