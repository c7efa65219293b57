/*
 * Asserts that a value is a well-formed life of this game's boss: known origin and phase, four
 * times in order, and an ending if it is over. It returns nothing and throws at the first rule
 * that is broken.
 */
import { isRecord, requireValue } from '../../../../src/primitives';
import { PELKO_GAME } from '../../../../src/vosk/bridge';
import { PELKO_CHECKS } from '../../../../src/vosk/bridge/checks';
import type { VoskBossLifecycle } from '../../../../src/vosk/room-state';

const { id, number } = PELKO_CHECKS;
const ORIGINS: readonly unknown[] = ['natural', 'directed-qa'];
const PHASES: readonly unknown[] = ['warning', 'entry', 'active', 'ended'];
const ENDINGS: readonly unknown[] = ['captured', 'escaped'];

export function validatePelkoBossLifecycle(value: unknown): asserts value is VoskBossLifecycle {
  requireValue(isRecord(value) && value.sourceId === PELKO_GAME, 'PELKO_BOSS_LIFECYCLE');
  id(value.cycleId);
  requireValue(ORIGINS.includes(value.origin), 'PELKO_BOSS_ORIGIN');
  requireValue(PHASES.includes(value.phase), 'PELKO_BOSS_LIFECYCLE_PHASE');
  const times = [value.warningAt, value.spawnAt, value.entryEndsAt, value.endsAt] as number[];
  for (const time of times) number(time);
  // Equal neighbours pass. With warningAt 1, a spawnAt of 2 is in order and a spawnAt of 0 is not.
  const inOrder = times.every((time, index) => index === 0 || time >= times[index - 1]!);
  requireValue(inOrder, 'PELKO_BOSS_LIFECYCLE_TIME');
  if (value.fishId !== undefined) id(value.fishId);
  // The ending's time and reason are looked at in the ended phase alone.
  if (value.phase !== 'ended') return;
  number(value.endedAt);
  requireValue(ENDINGS.includes(value.endedBy), 'PELKO_BOSS_END_REASON');
}
