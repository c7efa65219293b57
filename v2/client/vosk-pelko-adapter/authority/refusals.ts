import { isInteger, type Fields } from '../../../src/primitives';
import { VOSK_LOCK_HINT, VOSK_LOCK_UNAVAILABLE } from '../../../src/vosk/bridge';
import type { FishIdentity } from '../../../src/vosk/page/fish-key';
import { withdrawExchange } from './exchange';
import type { PelkoRoom } from './PelkoRoom';
import { fieldsOf } from './values';

/** The client has sorted these out itself. */
const QUIET: readonly unknown[] = ['VOSK_FIRE_BUSY', 'VOSK_FIRE_RECONCILED'];
/** The second comes from the authority as it is, without the fish. */
const LOCK_GONE: readonly unknown[] = [VOSK_LOCK_UNAVAILABLE, 'VOSK_LOCK_UNAVAILABLE'];
const NOT_ENTERED = 'ROOM_NOT_READY';

/** Takes the client's word that nothing has come of a request. False when it is about an earlier shot. */
export function refuseIntent(room: PelkoRoom, { requestSequence, code, target }: Fields): boolean {
  const { fire, driver } = room;
  if (!fire.isAbout(requestSequence)) return false;
  const asked = fire.drop();
  if (LOCK_GONE.includes(code)) {
    refuseLock(room, identityOf(target) ?? asked);
    return true;
  }
  // Shots aside, only an exchange is refused so.
  if (requestSequence === undefined && code === NOT_ENTERED) withdrawExchange(room);
  if (!QUIET.includes(code)) driver.intentError(String(code || 'AUTHORITY_REJECTED'));
  return true;
}

/** The player's lock goes, unless it is on a later fish of the same name. */
function refuseLock(room: PelkoRoom, fish: FishIdentity | undefined): void {
  if (fish) {
    const isShown = room.fish.isShown(fish);
    if (isShown) room.fish.locks.reject(fish);
    if (isShown || !room.fish.byId(fish.id)) room.driver.clearSelection(fish.id);
  }
  // By itself the game just takes another fish.
  if (!room.driver.isAutomatic?.()) room.notice(VOSK_LOCK_HINT);
}

function identityOf(target: unknown): FishIdentity | undefined {
  const { id, generation } = fieldsOf(target);
  return typeof id === 'string' && isInteger(generation) ? { id, generation } : undefined;
}
