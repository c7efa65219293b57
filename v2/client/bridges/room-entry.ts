import { letGo } from '../../src/hand/hand';
import type { RoomScope } from '../../src/records/authority';
import type { RoomAdmission } from '../../src/records/commands/room';
import type { HallRoom } from '../../src/records/hall';
import type { RoomPageHost } from '../hosts/RoomPageHost';
import { scopeOf } from '../keel/scope';
import { calls, giveUpEntry, roomLifecycle, state } from '../main';
import { leaveWord } from '../main/status-line';
import { LOADING } from '../main/texts';
import { checkLoadSignal } from '../SubgameAssets';
import { handOver, offerToLeave } from './hosted-page';

/** Begins a stay in a room. The test that it gives back tells whether that stay is still on. */
export function beginEntry(type: HallRoom): () => boolean {
  const generation = roomLifecycle.begin();
  state.screen = 'entering';
  letGo(state.hand);
  state.currentType = type;
  state.seq = 0;
  leaveWord(LOADING);
  return () => roomLifecycle.current(generation);
}

/** Enters a room with the authority and then shows it on the page that `open` makes. */
export async function enterHostedRoom(
  type: HallRoom,
  open: (admission: RoomAdmission, scope: RoomScope, isCurrent: () => boolean) => RoomPageHost,
): Promise<void> {
  const isCurrent = beginEntry(type);
  try {
    const { productId, roomTypeId } = type;
    const admission = await calls.rpc('room.enter', { productId, roomTypeId });
    if (!isCurrent()) return;
    const scope = scopeOf(admission);
    state.route = scope;
    roomLifecycle.bind(scope, roomLifecycle.capture());
    state.currentType = admission.template ?? type;
    checkLoadSignal(state.entryLoad?.signal);
    const host = open(admission, scope, isCurrent);
    await host.ready;
    if (!isCurrent()) return;
    state.screen = 'battle';
    handOver(host);
  } catch (error) {
    if (isCurrent()) await giveUpEntry(error, isCurrent, offerToLeave, calls.fail);
  }
}
