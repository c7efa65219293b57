import { bindCalls } from './calls';
import { bindClientStatus } from './client-status';
import { ensureProductSocket } from './room/product-sockets';
import { dispatchRoomPacket } from './room/packets';
import { api } from './player-api';
import { receipt } from './room/receipts';
import { enterLoadedRoom, enterRoom, expectRoom, roomFiles } from './room/room-entry';
import { leaveRoom, roomDeparture } from './room/room-leaving';
import { releaseRoom } from './room/room-release';
import { roomAction, rpc } from './room/room-requests';
import { closeRoomSocket, connectSocket } from './room/room-socket';
import { loggedOut, login } from './session';
import { showHall } from './hall-return';
import { fail, log } from './status-line';

export { addStatus, diagnostics } from './diagnostics';
export { giveUpEntry } from './room/room-leaving';
export { bindCalls, calls } from './calls';
export type * from './calls';
export { loadPart } from './parts';
export { playerApi } from './player-api';
export { roomLifecycle, state } from './state';
export type * from './state';

/** Binds the session core. The page does so when it starts, the app before it enters a battle. */
export function bindPart(): void {
  bindClientStatus();
  bindCalls({
    log,
    fail,
    api,
    receipt,
    rpc,
    roomAction,
    connectSocket,
    closeRoomSocket,
    login,
    loggedOut,
    ensureProductSocket,
    enterRoom,
    expectRoom,
    roomFiles,
    enterLoadedRoom,
    leaveRoom,
    roomDeparture,
    showHall,
    dispatchRoomPacket,
    clearBattle: releaseRoom,
  });
}
