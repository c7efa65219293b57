import { requireValue } from '../../../src/primitives';
import { finite, identity, integer } from '../../../src/vosk/bridge';
import type { VoskBossLifecycle, VoskBossPhase } from '../../../src/vosk/room-state';

/** A boss's phases in the order in which he goes through them. */
const PHASES: readonly VoskBossPhase[] = ['warning', 'entry', 'active', 'ended'];
const ORIGINS: readonly unknown[] = ['natural', 'directed-qa'];

/** Checks all but the way of a boss in the field. Stale news needs no more. */
export function requireBossLifecycle(value: unknown): VoskBossLifecycle {
  const lifecycle = (value ?? {}) as VoskBossLifecycle;
  const { cycleId, sourceId, origin, phase, fishId, generation } = lifecycle;
  identity(cycleId);
  const isKnown = sourceId === 38002 && ORIGINS.includes(origin) && PHASES.includes(phase);
  requireValue(isKnown, 'VOSK_WD_BOSS_LIFECYCLE');
  if (fishId !== undefined) {
    identity(fishId);
    integer(generation, 1);
  }
  const { warningAt, spawnAt, entryEndsAt, endsAt } = lifecycle;
  const times = [warningAt, spawnAt, entryEndsAt, endsAt].map((time) => finite(time));
  requireValue(
    times.every((time, index) => index === 0 || time >= times[index - 1]!),
    'VOSK_WD_BOSS_TIME',
  );
  return lifecycle;
}

export function requireBossCourse({ pathIndex, pathElapsedMs, pathDurationsMs }: VoskBossLifecycle): void {
  integer(pathIndex, 0, 2);
  finite(pathElapsedMs);
  requireValue(Array.isArray(pathDurationsMs) && pathDurationsMs.length === 3, 'VOSK_WD_BOSS_DURATIONS');
  for (const duration of pathDurationsMs) finite(duration, 1);
}

/** News of an earlier boss, or of a phase that the boss has left. */
export function isStaleBoss(news: VoskBossLifecycle, known: VoskBossLifecycle): boolean {
  if (news.warningAt < known.warningAt) return true;
  return news.cycleId === known.cycleId && PHASES.indexOf(news.phase) < PHASES.indexOf(known.phase);
}
