import { isRecord, type Fields } from '../src/primitives';

/** The names of times on the authority's clock. */
const TIME = /^(?:at|until)$|(?:At|Until)$/;

/**
 * Data as the client knows it, whoever has written it. Many servers write null for what a record lacks: that is left out, but
 * in a list null keeps its place. Some clocks count parts of milliseconds: all times here are whole.
 */
export function cleanData(data: unknown): unknown {
  if (Array.isArray(data)) return data.map(cleanData);
  if (!isRecord(data)) return data;
  const known: Fields = {};
  for (const name in data) {
    const value = data[name];
    if (value === null) continue;
    const hasParts = typeof value === 'number' && !Number.isInteger(value) && TIME.test(name);
    known[name] = hasParts ? Math.floor(value) : cleanData(value);
  }
  return known;
}
