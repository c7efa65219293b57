import { hostStorage } from '../../../../client/src/platform/RuntimeHost';
import { storedRecord } from '../../../../client/src/platform/stored-record';

/** What the player has switched on: sounds with music; shaking and sparks. */
export interface CorvoSettings {
  sound: boolean;
  effects: boolean;
}

const KEY = 'tidewyn-v2:corvo-room-settings';

/** Both are on where nothing else can be read. */
export function storedSettings(): CorvoSettings {
  const { sound, effects } = storedRecord(hostStorage, KEY);
  return { sound: sound !== false, effects: effects !== false };
}

export function storeSettings(settings: CorvoSettings): void {
  try {
    hostStorage().setItem(KEY, JSON.stringify(settings));
  } catch {
    // They hold until the room ends.
  }
}
