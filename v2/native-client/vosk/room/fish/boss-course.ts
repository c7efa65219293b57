import { rotationFor } from '../../../../src/vosk/facing';
import { isFiniteNumber, toDegrees } from '../../../../src/vosk/numbers';
import { placeOnPath } from '../../../../src/vosk/paths/path-point';
import { VOSK_PATHS, WD_BOSS_PACE, WD_BOSS_PATHS } from '../../../../src/vosk/paths/path-table';
import { clamp } from '../../art/stage';
import type { VoskFishActor } from './FishActor';

export interface CoursePlace {
  readonly x: number;
  readonly y: number;
  /** How far its picture is turned. Degrees, anticlockwise. */
  readonly rotation: number;
}

const TOLERANCE_MS = 0.001;
/** It swims on alone for no longer than this after news of it. */
const LONGEST_GUESS_MS = 100;

/** Where the boss of game 38002 is on one of its ways. Nothing where the authority takes another time for it. */
export function sampleWendBossPath(id: number, elapsedMs: number, durationMs: number): CoursePlace | undefined {
  const path = WD_BOSS_PATHS.includes(id) ? VOSK_PATHS.get(id) : undefined;
  if (!path || Math.abs(path.totalMs / WD_BOSS_PACE - durationMs) >= TOLERANCE_MS) return undefined;
  const { x, y, heading } = placeOnPath(path, WD_BOSS_PACE * clamp(elapsedMs, 0, durationMs - TOLERANCE_MS));
  return { x, y, rotation: toDegrees(rotationFor(38002, heading)) };
}

/** Between the states of the room the boss goes on by its own way: it is too large to be moved in straight steps. */
export function wendBossPose({ wendBoss, source, at }: VoskFishActor, now: number): CoursePlace | undefined {
  if (wendBoss?.phase !== 'active') return undefined;
  const { pathIndex = -1, pathElapsedMs, pathDurationsMs } = wendBoss;
  const way = source.vosk.pathIDs?.[pathIndex];
  const duration = pathDurationsMs?.[pathIndex];
  if (!way || duration === undefined || !isFiniteNumber(pathElapsedMs)) return undefined;
  return sampleWendBossPath(way.id, pathElapsedMs + clamp(now - at, 0, LONGEST_GUESS_MS), duration);
}
