/** An immutable copy of plain data with its keys in order, so that equal records give equal JSON text. */
export function canonicalCopy<Value>(value: Value): Value {
  if (Array.isArray(value)) return Object.freeze(value.map(canonicalCopy)) as Value;
  if (typeof value !== 'object' || value === null) return value;
  const fields = Object.entries(value).filter(([, field]) => field !== undefined);
  fields.sort(([a], [b]) => (a < b ? -1 : 1));
  return Object.freeze(Object.fromEntries(fields.map(([key, field]) => [key, canonicalCopy(field)]))) as Value;
}
