/*
 * Tells where a fish is at a given time, and how long its journey takes. Most fish follow one path
 * from the table, but two bosses are worked out in their own way.
 */
import { swumMs } from '../../../v2/src/projection/frozen-time';
import type { ServerMs } from '../../../v2/src/records/authority';
import { samplePelkoBossClock } from '../../../v2/src/vosk/boss/boss-clock';
import { POND } from '../../../v2/src/vosk/lightning-motion';
import { placeOnPath, type PathPlace } from '../../../v2/src/vosk/paths/path-point';
import { PELKO_BOSS_PATH, VOSK_PATHS, WD_BOSS_PACE, WD_BOSS_PATHS } from '../../../v2/src/vosk/paths/path-table';
import type { Fish } from '../../rooms/room';

/** The boss of 38002 waits at the edge while its title plays. */
export const WD_BOSS_ENTRY_MS = 4000;

/**
 * Table time divided by the pace gives real time.
 */
export const WD_BOSS_DURATIONS = WD_BOSS_PATHS.map((id) => VOSK_PATHS.get(id)!.totalMs / WD_BOSS_PACE);

export const travelMs = (pathId: number): number => {
  if (pathId !== WD_BOSS_PATHS[0]) return VOSK_PATHS.get(pathId)!.totalMs;
  // The sum starts with the wait at the edge, so the journey covers the wait and all three paths.
  return WD_BOSS_DURATIONS.reduce((sum, duration) => sum + duration, WD_BOSS_ENTRY_MS);
};

export function pondPlace(fish: Fish, now: ServerMs): PathPlace {
  const ms = Math.max(0, swumMs(fish, now));
  if (fish.pathId === PELKO_BOSS_PATH) return pelkoBossPlace(ms);
  if (fish.pathId !== WD_BOSS_PATHS[0]) return placeOnPath(VOSK_PATHS.get(fish.pathId)!, ms);
  const { index, elapsedMs } = wdBossCourse(ms);
  // Multiplying by the pace turns real time back into the path's own time.
  return placeOnPath(VOSK_PATHS.get(WD_BOSS_PATHS[index]!)!, elapsedMs * WD_BOSS_PACE);
}

/** Which of its three paths the boss of 38002 is on, and for how long. */
export function wdBossCourse(swum: number): { index: number; elapsedMs: number } {
  let elapsedMs = Math.max(0, swum - WD_BOSS_ENTRY_MS);
  let index = 0;
  // With durations 5000, 6000 and 7000, `swum` 16000 leaves 12000 after the wait, then 7000, then
  // 1000 on index 2. The last path is never left, so the index stays valid.
  while (index < WD_BOSS_DURATIONS.length - 1 && elapsedMs >= WD_BOSS_DURATIONS[index]!) {
    elapsedMs -= WD_BOSS_DURATIONS[index]!;
    index += 1;
  }
  return { index, elapsedMs };
}

/** It moves in a scene that is centred on 0. */
function pelkoBossPlace(ms: number): PathPlace {
  const { position, rotation } = samplePelkoBossClock(ms).root;
  // This is the turn about the z axis, from the z and w parts of a quaternion.
  const heading = 2 * Math.atan2(rotation[2], rotation[3]);
  return { x: position[0] + POND.width / 2, y: position[1] + POND.height / 2, heading };
}
