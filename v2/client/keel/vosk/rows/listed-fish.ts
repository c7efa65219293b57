import type { AuthorityFish } from '../../../../src/records/authority';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import { keelVoskRoomState, type VoskBossLifecycle } from '../../../../src/vosk/room-state';
import type { VoskMemory } from '../memory';
import type { VoskRoomState } from '../room-state';
import { sceneFish } from './fish';

/** The fish that presentations are to show at the time of a state. */
export function listedFish(memory: VoskMemory, room: VoskRoomState, fish: readonly AuthorityFish[]): VoskSceneFish[] {
  const { bossLifecycle } = keelVoskRoomState(memory.sourceId, room);
  const listed: VoskSceneFish[] = [];
  for (const row of fish) if (isListed(memory, row, room, bossLifecycle)) listed.push(sceneFish(memory, row, room.at));
  return listed;
}

/** Formations are told of before they come. The boss of 38002 has the pond for itself. */
function isListed(
  { sourceId }: VoskMemory,
  { id, bornAt, vosk }: AuthorityFish,
  { at }: VoskRoomState,
  boss: VoskBossLifecycle | undefined,
): boolean {
  if (sourceId === 38002 && boss) {
    const { phase, fishId } = boss;
    if (phase === 'entry' || phase === 'active') return id === fishId;
    if (phase === 'ended' && id === fishId) return false;
  }
  return bornAt <= at || (vosk?.sourceFormationId ?? vosk?.formationId) !== undefined;
}
