import { identity, requireValue } from '../../primitives';

const MOST = 512;

/** The fish that a step is about: each once, in the order of their ids. */
export function normalizeVoskTargets(targets: unknown, primary?: string): readonly string[] {
  requireValue(Array.isArray(targets) && targets.length <= MOST, 'VOSK_FEATURE_TARGETS');
  const ids = new Set<string>();
  for (const id of primary === undefined ? targets : [primary, ...targets]) {
    identity(id);
    ids.add(id);
  }
  requireValue(ids.size <= MOST, 'VOSK_FEATURE_TARGETS');
  // The default order is that of the ids' code units.
  return Object.freeze([...ids].sort());
}
