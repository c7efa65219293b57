/*
 * Turns an unknown vosk record into typed room fields, or throws with a code that names the failed
 * check. The version header is checked first, then the status and the boss are read independently;
 * a part that is absent is left out, but a malformed one fails the whole read. Results are built
 * anew from known fields, so extra ones don't get through. The boss reader checks times and fish
 * id before it calls the readers for path and ending, which build on them.
 */
import { isInteger, isRecord, requireValue, type Fields } from '../primitives';
import type { ServerMs } from '../records/authority';
import { fishGeneration } from '../projection/fish-row';
import { isFiniteNumber } from './numbers';
import type { VoskSourceId } from './products';

/** What the whole room of 38003 is up to: 0 nothing, 1 frozen, 2 a boss. */
export interface VoskRoomStatus {
  s: 0 | 1 | 2;
  st: ServerMs;
  /**
   * Either 0 or not before st: with st 5, an et of 0 or 5 passes and 4 is refused.
   */
  et: ServerMs;
}

/** Neither ice nor a boss. */
export const CALM_ROOM: VoskRoomStatus = { s: 0, st: 0, et: 0 };

export type VoskBossPhase = 'warning' | 'entry' | 'active' | 'ended';

export interface VoskBossLifecycle {
  cycleId: string;
  sourceId: VoskSourceId;
  origin: 'natural';
  phase: VoskBossPhase;
  warningAt: ServerMs;
  spawnAt: ServerMs;
  entryEndsAt: ServerMs;
  endsAt: ServerMs;
  /**
   * May be missing. A boss of 38002 without it gets neither generation nor path fields.
   */
  fishId?: string;
  /** 38002 only, as the three fields that follow: which of its three paths the boss is on, and how far. */
  generation?: number;
  /**
   * From 0 to 2, an index into pathDurationsMs. The path fields are kept only while the phase is
   * active.
   */
  pathIndex?: number;
  pathElapsedMs?: number;
  pathDurationsMs?: number[];
  endedAt?: ServerMs;
  endedBy?: 'captured' | 'escaped';
}

export interface VoskRoomStateFields {
  roomStatus?: VoskRoomStatus;
  bossLifecycle?: VoskBossLifecycle;
}

/**
 * Typed as unknown so that includes takes an unchecked value without a cast.
 */
const PHASES: readonly unknown[] = ['warning', 'entry', 'active', 'ended'];
const ENDINGS: readonly unknown[] = ['captured', 'escaped'];

/** Reads the family's record of a room state or of a room event. */
export function keelVoskRoomState(sourceId: VoskSourceId, { vosk }: { vosk?: unknown }): VoskRoomStateFields {
  if (vosk == null) return {};
  // Yields the ruleVersion itself when the rest holds, so an empty one makes the condition falsy.
  const isVersioned = isRecord(vosk) && vosk.schema === 1 && typeof vosk.ruleVersion === 'string' && vosk.ruleVersion;
  requireValue(isVersioned, 'KEEL_VOSK_ROOM_METADATA');
  const { roomStatus, bossLifecycle } = vosk as Fields;
  return {
    ...(roomStatus != null && { roomStatus: readStatus(sourceId, roomStatus) }),
    ...(bossLifecycle != null && { bossLifecycle: readLifecycle(sourceId, bossLifecycle) }),
  };
}

function readStatus(sourceId: VoskSourceId, status: unknown): VoskRoomStatus {
  const isStatus = sourceId === 38003 && isRecord(status) && isInteger(status.s, 0, 2);
  // The status is known to be a record before st and et are read from it.
  requireValue(isStatus && isFiniteNumber(status.st, 0) && isFiniteNumber(status.et, 0), 'KEEL_VOSK_ROOM_STATUS');
  const { s, st, et } = status as unknown as VoskRoomStatus;
  requireValue(et === 0 || et >= st, 'KEEL_VOSK_ROOM_STATUS_TIME');
  return { s, st, et };
}

function readLifecycle(sourceId: VoskSourceId, row: unknown): VoskBossLifecycle {
  // The games whose species tables have a boss.
  const hasBoss = sourceId === 38002 || sourceId === 38003;
  const isLifecycle =
    isRecord(row) &&
    row.sourceId === sourceId &&
    typeof row.cycleId === 'string' &&
    row.cycleId !== '' &&
    row.origin === 'natural' &&
    PHASES.includes(row.phase);
  requireValue(hasBoss && isLifecycle, 'KEEL_VOSK_BOSS_LIFECYCLE');
  const { cycleId, origin, phase, warningAt, spawnAt, entryEndsAt, endsAt, fishId } =
    row as unknown as VoskBossLifecycle;
  const times = [warningAt, spawnAt, entryEndsAt, endsAt];
  // Equal neighbours pass. Times 1, 9, 3, 4 fail at the third, as 3 is below 9. The walk stops at
  // the first failure, so a bound has itself been checked before it is used.
  const inOrder = times.every((time, index) => isFiniteNumber(time, index === 0 ? 0 : times[index - 1]));
  requireValue(inOrder, 'KEEL_VOSK_BOSS_TIME');
  requireValue(fishId === undefined || (typeof fishId === 'string' && fishId !== ''), 'KEEL_VOSK_BOSS_FISH');
  return {
    cycleId,
    sourceId,
    origin,
    phase,
    warningAt,
    spawnAt,
    entryEndsAt,
    endsAt,
    ...(fishId !== undefined && { fishId }),
    ...(sourceId === 38002 && fishId !== undefined && readCourse(row as unknown as VoskBossLifecycle)),
    ...(phase === 'ended' && readEnd(row as unknown as VoskBossLifecycle)),
  };
}

function readCourse({ fishId, phase, ...row }: VoskBossLifecycle): Partial<VoskBossLifecycle> {
  const generation = fishGeneration(fishId, 'KEEL_VOSK_BOSS_GENERATION');
  if (phase !== 'active') return { generation };
  const { pathIndex, pathElapsedMs, pathDurationsMs } = row;
  // MIN_VALUE is the smallest positive number, so as a lower bound it rules out a duration of 0.
  const isCourse =
    isInteger(pathIndex, 0, 2) &&
    isFiniteNumber(pathElapsedMs, 0) &&
    Array.isArray(pathDurationsMs) &&
    pathDurationsMs.length === 3 &&
    pathDurationsMs.every((duration) => isFiniteNumber(duration, Number.MIN_VALUE));
  requireValue(isCourse, 'KEEL_VOSK_WD_BOSS_PATH');
  // The durations are copied, so later changes to the row's array don't reach the result.
  return { generation, pathIndex, pathElapsedMs, pathDurationsMs: [...pathDurationsMs] };
}

function readEnd({ spawnAt, endedAt, endedBy }: VoskBossLifecycle): Partial<VoskBossLifecycle> {
  // The ending is measured against the spawn, not against endsAt, so a boss may end early.
  requireValue(isFiniteNumber(endedAt, spawnAt) && ENDINGS.includes(endedBy), 'KEEL_VOSK_BOSS_END');
  return { endedAt, endedBy: endedBy! };
}
