import { CHECK_MS, LineWatch } from '../keel/LineWatch';
import { calls } from './calls';
import { closeRoomSocket } from './room/room-socket';
import { LINE_UNSTEADY } from './player-texts';
import { state } from './state';

const SOCKET_OPEN = 1;

const watch = new LineWatch();
/** The player has been told of the silence. */
let isTold = false;

/** Tells the player of a line that has gone silent, and ends a dead one. */
export function watchLine(): void {
  setInterval(checkLine, CHECK_MS);
}

function checkLine(): void {
  const { ws: socket, route } = state;
  if (socket?.readyState !== SOCKET_OPEN) {
    watch.forget();
    isTold = false;
    return;
  }
  const line = watch.check(socket, route ? 'room' : 'hall');
  if (line === 'dead') closeRoomSocket();
  else if (line === 'silent') calls.log(LINE_UNSTEADY);
  else if (isTold) calls.log('');
  isTold = line === 'silent';
}
