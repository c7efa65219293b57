import { isRecord, type Fields } from '../src/primitives';

/** Data without the fields that are null: so many servers write what a record lacks. In a list null keeps its place. */
export function withoutNulls(data: unknown): unknown {
  if (Array.isArray(data)) return data.map(withoutNulls);
  if (!isRecord(data)) return data;
  const told: Fields = {};
  for (const name in data) if (data[name] !== null) told[name] = withoutNulls(data[name]);
  return told;
}
