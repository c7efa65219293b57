import { originalKeelLatency, type OriginalKeelSocket } from '../keel/OriginalKeelSocket';
import { calls } from './calls';
import { closeRoomSocket } from './room/room-socket';
import { state } from './state';

const STEP_MS = 1000;
const SOCKET_OPEN = 1;
/** Steps without a message until the server is asked for one. A room speaks many times a second, the hall never. */
const PATIENCE = { room: 3, hall: 15 };
/** Steps without an answer. */
const TELL_AFTER = 3;
const GIVE_UP_AFTER = 12;

interface Line {
  readonly socket?: OriginalKeelSocket;
  readonly heard?: number;
  silence: number;
}

let line: Line = { silence: 0 };

/** A phone that loses its network is told nothing by its sockets: this tells the player, and ends a dead line. */
export function watchLine(): void {
  setInterval(checkLine, STEP_MS);
}

/** Counts its own steps, not the time: a page that stood still has heard nothing over the best of lines. */
function checkLine(): void {
  const { ws: socket, route } = state;
  if (socket?.readyState !== SOCKET_OPEN) {
    // A closed socket would keep its last room in memory.
    line = { silence: 0 };
    return;
  }
  const patience = route ? PATIENCE.room : PATIENCE.hall;
  const { heard } = socket;
  if (socket !== line.socket || heard !== line.heard) {
    if (socket === line.socket && line.silence >= patience + TELL_AFTER) calls.log('');
    line = { socket, heard, silence: 0 };
    return;
  }
  line.silence += 1;
  // Any message will do for an answer.
  if (line.silence === patience) originalKeelLatency(socket).catch(() => {});
  if (line.silence >= patience + GIVE_UP_AFTER) closeRoomSocket();
  else if (line.silence >= patience + TELL_AFTER) calls.log('网络不稳定，正在等待服务器…');
}
