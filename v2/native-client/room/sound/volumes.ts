import { hostStorage } from '../../../../client/src/platform/RuntimeHost';
import { storedRecord } from '../../../../client/src/platform/stored-record';

/** From 0 to 1 in tenths. */
export interface Volumes {
  music: number;
  effects: number;
}

const isVolume = (value: unknown): value is number => typeof value === 'number' && value >= 0 && value <= 1;

/** What the player has set under that key; all of it where he hasn't, or where that can't be read. */
export function storedVolumes(key: string): Volumes {
  const { music, effects } = storedRecord(hostStorage, key);
  return { music: isVolume(music) ? music : 1, effects: isVolume(effects) ? effects : 1 };
}

export function storeVolumes(key: string, volumes: Volumes): void {
  try {
    hostStorage().setItem(key, JSON.stringify(volumes));
  } catch {
    // They hold until the room ends.
  }
}

/** A step louder or softer. */
export const steppedVolume = (volume: number): number => Math.min(1, Math.max(0, Math.round(volume * 10) / 10));
