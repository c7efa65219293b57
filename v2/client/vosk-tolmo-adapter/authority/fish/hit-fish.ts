import { requireValue, type Fields } from '../../../../src/primitives';
import type { VoskSceneFish } from '../../../../src/vosk/records';
import type { PageRoom } from '../PageRoom';
import { checkFish, isSameFish } from './check-fish';
import type { FishTable } from './FishTable';

/** The fish that a hit names, with the look that it had then when the authority sends it along. */
export interface HitFish {
  readonly localId: number;
  readonly fish?: VoskSceneFish;
}

export function hitFish(room: PageRoom, table: FishTable, { fishId, generation, fishType, fish }: Fields): HitFish {
  if (fish == null) return { localId: table.find(generation === undefined ? fishId : { fishId, generation }) };
  const key = checkFish(room, fish);
  const seen = fish as VoskSceneFish;
  const isNamed =
    seen.id === fishId &&
    (generation === undefined || seen.generation === generation) &&
    (fishType === undefined || seen.vosk.fishType === fishType);
  requireValue(isNamed, 'VOSK_HIT_SNAPSHOT_ID');
  const known = table.get(key);
  requireValue(!known || isSameFish(known.fish, seen), 'VOSK_HIT_SNAPSHOT_MUTATION');
  return { localId: table.localId(key) ?? introduce(room, table, key, seen), fish: seen };
}

/** A fish may come and be caught between two looks at the room. */
function introduce(room: PageRoom, table: FishTable, key: string, { id }: VoskSceneFish): number {
  requireValue(table.anyGeneration(id) === undefined, 'VOSK_UNKNOWN_FISH_GENERATION');
  const localId = room.newLocalId();
  table.retire(key, localId);
  return localId;
}
