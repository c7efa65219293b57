import type { RoomScope } from '../../src/records/authority';
import type { HallRoom } from '../../src/records/hall';
import type { RoomPageHost } from '../hosts/RoomPageHost';
import { scopeOf } from '../keel/scope';
import { calls, roomLifecycle, state } from '../main';
import { handOver, offerToLeave } from './hosted-page';

/** The reply of "room.enter"; a family adds what its page starts from. */
export type Admission = RoomScope & { template?: HallRoom; vosk?: unknown; mirror7011?: unknown };

/** Begins a stay in a room. The test that it gives back tells whether that stay is still on. */
export function beginEntry(type: HallRoom): () => boolean {
  const generation = roomLifecycle.begin();
  state.screen = 'entering';
  state.held = false;
  state.currentType = type;
  state.seq = 0;
  calls.log('正在加载…');
  return () => roomLifecycle.current(generation);
}

/** Enters a room with the authority and then shows it on the page that `open` makes. */
export async function enterHostedRoom(
  type: HallRoom,
  open: (admission: Admission, scope: RoomScope, isCurrent: () => boolean) => RoomPageHost,
): Promise<void> {
  const isCurrent = beginEntry(type);
  try {
    const { productId, roomTypeId } = type;
    const admission = await calls.rpc<Admission>('room.enter', { productId, roomTypeId });
    if (!isCurrent()) return;
    const scope = scopeOf(admission);
    state.route = scope;
    roomLifecycle.bind(scope, roomLifecycle.capture());
    state.currentType = admission.template ?? type;
    const host = open(admission, scope, isCurrent);
    await host.ready;
    if (!isCurrent()) return;
    state.screen = 'battle';
    handOver(host);
  } catch (error) {
    if (isCurrent()) await giveUp(error, isCurrent);
  }
}

/** Leaves the half-entered room, so that the player's seat is settled, and tells why in the hall. */
async function giveUp(error: unknown, isCurrent: () => boolean): Promise<void> {
  if (state.route) {
    try {
      await calls.rpc('room.leave', state.route);
      if (!isCurrent()) return;
      state.route = undefined;
    } catch (refusal) {
      if (!isCurrent()) return;
      state.screen = 'battle';
      offerToLeave();
      calls.fail(refusal);
      throw error;
    }
  }
  await calls.showHall();
  // The screen that the room was chosen on is gone, and with it whoever would tell the player.
  calls.fail(error);
  throw error;
}
