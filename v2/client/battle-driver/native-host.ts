/*
 * Lets an app host a battle by putting the host and the hall's data into the shared state and then
 * entering the room through the client's calls. While nativeBattleHost is set, packets are passed
 * on and a lost line leads back to the hall; without it both are ignored.
 */
import { SemanticStatus } from '../../../client/src/platform/BrowserSemantics';
import { isNativeRuntime } from '../../../client/src/platform/RuntimeHost';
import { requireValue } from '../../src/primitives';
import type { HallRoom, HallWallet } from '../../src/records/hall';
import type { RoomPacket } from '../../src/records/room-packet';
import { rendererRoute } from '../keel/renderer-route';
import { calls, state, type NativeBattleHost } from '../main';
import { LINE_LOST } from '../main/player-texts';

/** Plays a second-family room inside the app, which keeps the connection and the hall. */
export async function enterNativePym(host: NativeBattleHost, data: HallWallet, type: HallRoom): Promise<void> {
  // Also refuses a second entry while a host is still set.
  const isOurs = isNativeRuntime() && !state.nativeBattleHost && rendererRoute(type).kind === 'dragon';
  requireValue(isOurs, 'NATIVE_PYM_ROUTE_INVALID');
  state.nativeBattleHost = host;
  state.design = host.root;
  state.hallData = data;
  state.me = data.userId;
  state.weapon = Number(data.equipped || 1);
  state.semantic ??= new SemanticStatus();
  state.screen = 'hall';
  try {
    // The battle has to stand before the room is entered.
    await calls.ensureBattle(false);
    // Undone only if this host is still the current one and no route was taken. The error reaches
    // the caller either way.
    await calls.enterLoadedRoom(type);
  } catch (error) {
    // A player who is in a room that could not be left leaves it from the battle.
    if (state.nativeBattleHost === host && !state.route) {
      calls.clearBattle();
      state.nativeBattleHost = undefined;
    }
    throw error;
  }
}

export const nativeBattleOwnsRoom = (): boolean => state.nativeBattleHost !== undefined;

export function receiveNativeBattlePacket(packet: RoomPacket): void {
  if (state.nativeBattleHost) calls.dispatchRoomPacket(packet);
}

export function nativeBattleDisconnected(): void {
  if (!state.nativeBattleHost) return;
  calls.stopFire();
  calls.showHall(LINE_LOST).catch(calls.fail);
}
