import { finite } from '../../../../src/vosk/bridge';
import type { Message } from '../../hosted/game';
import type { WaveSync } from '../../syncs/wave-sync';
import type { HostedRoom } from '../room/HostedRoom';
import type { OnDemand } from '../room/OnDemand';
import type { LocalFish } from '../TolmoRenderer';
import type { FishBook } from './FishBook';
import { formationRows, requireRow, rowIndex } from './formations';

/** Longest time between a wave's news and its fish. */
const LONGEST_TITLE_MS = 4000;

/** Types above this one are made up of a set of fish; 13 is the set that the game takes for want of a better one. */
const LAST_SINGLE_TYPE = 17;
const ANY_SET = 13;

/** Starts a formation. Its places that the authority has no fish for carry negative ids, and stay empty. */
export function startWave(
  room: HostedRoom,
  book: FishBook,
  sync: OnDemand<WaveSync>,
  fish: readonly LocalFish[],
  formationId: number,
): void {
  const rows = formationRows(room, formationId);
  const placed = new Map<number, LocalFish>();
  for (const one of fish) {
    const index = rowIndex(one.fish.vosk, formationId);
    requireRow(rows, index, 'VOSK_FORMATION_INDEX');
    placed.set(index, one);
  }
  const delays = fish.map(({ fish: { vosk } }) => finite(vosk.visibleInMs ?? 0, 0, LONGEST_TITLE_MS));

  for (const { localId, fish: record } of fish) book.record(localId, record);
  const setOf = (index: number) => placed.get(index)?.fish.vosk.setFishId ?? ANY_SET;
  const payload: Message = {
    id: formationId,
    fs: rows.map((_, index) => placed.get(index)?.localId ?? -(index + 1)),
    bs:
      room.game === 38002 ? rows.flatMap(({ fishid }, index) => (fishid > LAST_SINGLE_TYPE ? [setOf(index)] : [])) : [],
  };
  const isTimed = fish.some(({ fish: { vosk } }) => vosk.visibleInMs !== undefined);
  if (isTimed) sync.get().start(payload, Math.max(...delays));
  else room.main._onGetFishComing(payload);
}
