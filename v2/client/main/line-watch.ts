import { LineSilence } from '../keel/LineSilence';
import { originalKeelLatency, type OriginalKeelSocket } from '../keel/OriginalKeelSocket';
import { calls } from './calls';
import { closeRoomSocket } from './room/room-socket';
import { LINE_UNSTEADY } from './player-texts';
import { state } from './state';

const STEP_MS = 1000;
const SOCKET_OPEN = 1;
/** Steps without a message until the server is asked for one. A room speaks many times a second, the hall never. */
const PATIENCE = { room: 3, hall: 15 };
/** Steps without an answer. */
const TELL_AFTER = 3;
const GIVE_UP_AFTER = 12;

const silence = new LineSilence<OriginalKeelSocket>(originalKeelLatency);
/** The player has been told of the silence. */
let isTold = false;

/** Tells the player of a line that has gone silent, and ends a dead one. */
export function watchLine(): void {
  setInterval(checkLine, STEP_MS);
}

function checkLine(): void {
  const { ws: socket, route } = state;
  if (socket?.readyState !== SOCKET_OPEN) {
    silence.forget();
    isTold = false;
    return;
  }
  const patience = route ? PATIENCE.room : PATIENCE.hall;
  const steps = silence.check(socket, patience);
  const isTelling = steps >= patience + TELL_AFTER;
  if (steps >= patience + GIVE_UP_AFTER) closeRoomSocket();
  else if (isTelling) calls.log(LINE_UNSTEADY);
  else if (isTold) calls.log('');
  isTold = isTelling;
}
