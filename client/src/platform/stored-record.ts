import { isRecord, type Fields } from '../../../v2/src/primitives';
import type { KeyValueStore } from './RuntimeHost';

/**
 * A small record that the player's device keeps for him, such as his volumes. An empty one where nothing is stored, and where
 * the store is closed to us or holds something else. What concerns money must tell these apart, and reads for itself.
 */
export function storedRecord(store: () => Pick<KeyValueStore, 'getItem'> | undefined, key: string): Fields {
  try {
    const stored: unknown = JSON.parse(store()?.getItem(key) ?? 'null');
    return isRecord(stored) ? stored : {};
  } catch {
    return {};
  }
}
