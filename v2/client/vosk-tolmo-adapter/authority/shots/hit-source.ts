import { isRecord, requireValue } from '../../../../src/primitives';
import { integer } from '../../../../src/vosk/bridge';
import type { VoskHitSource } from '../../../../src/vosk/records';

const KEYS = ['b', 'd', 'l', 'lr', 'rr', 'bp', 'bps'] as const;

/** What the hosted game may be told of a hit, and nothing else that its record holds. */
export function hitSource(value: unknown): VoskHitSource {
  requireValue(isRecord(value), 'VOSK_HIT_SOURCE');
  if (value.b !== undefined) integer(value.b, 0, 22);
  const known = KEYS.filter((key) => value[key] !== undefined);
  return structuredClone(Object.fromEntries(known.map((key) => [key, value[key]])));
}
