import { hostStorage } from '../../../../client/src/platform/RuntimeHost';
import { isRecord } from '../../../src/primitives';

/** What the player has switched on: sounds with music; shaking and sparks. */
export interface CorvoSettings {
  sound: boolean;
  effects: boolean;
}

const KEY = 'tidewyn-v2:corvo-room-settings';

/** Both are on where nothing else can be read. */
export function storedSettings(): CorvoSettings {
  try {
    const stored: unknown = JSON.parse(hostStorage().getItem(KEY) ?? '{}');
    const { sound, effects } = isRecord(stored) ? stored : {};
    return { sound: sound !== false, effects: effects !== false };
  } catch {
    return { sound: true, effects: true };
  }
}

export function storeSettings(settings: CorvoSettings): void {
  try {
    hostStorage().setItem(KEY, JSON.stringify(settings));
  } catch {
    // They hold until the room ends.
  }
}
