import { hostStorage } from '../../../../client/src/platform/RuntimeHost';
import { isFiniteNumber } from '../../../src/vosk/numbers';

/** From 0 to 1 in tenths. */
export interface Volumes {
  music: number;
  effects: number;
}

const keyOf = (sourceId: number) => `tidewyn-v2:vosk-audio:${sourceId}`;
const isVolume = (value: unknown): value is number => isFiniteNumber(value, 0, 1);

/** What the player has set for a game; all of it where he hasn't, or where that can't be read. */
export function storedVolumes(sourceId: number): Volumes {
  const volumes: Volumes = { music: 1, effects: 1 };
  try {
    const stored = JSON.parse(hostStorage().getItem(keyOf(sourceId)) ?? '{}') as Partial<
      Record<string, unknown>
    > | null;
    if (isVolume(stored?.music)) volumes.music = stored.music;
    if (isVolume(stored?.effects)) volumes.effects = stored.effects;
  } catch {
    // A store may be closed to us, or hold something else.
  }
  return volumes;
}

export function storeVolumes(sourceId: number, volumes: Volumes): void {
  try {
    hostStorage().setItem(keyOf(sourceId), JSON.stringify(volumes));
  } catch {
    // They hold until the room ends.
  }
}

/** A step louder or softer. */
export const steppedVolume = (volume: number): number => Math.min(1, Math.max(0, Math.round(volume * 10) / 10));
