import { watchSilence } from '../../../files/silence';
import { CHECK_MS, LineWatch, type LineState } from '../keel/LineWatch';
import { closeRoomSocket } from './room/room-socket';
import { state } from './state';
import { tellSilence } from './status-line';

const SOCKET_OPEN = 1;

const watch = new LineWatch();
/** Something is awaited, and nothing comes. */
let isAwaiting = false;

/** Tells the player of a line that has gone silent, and ends a dead one. */
export function watchLine(): void {
  setInterval(checkLine, CHECK_MS);
  watchSilence((isSilent) => {
    isAwaiting = isSilent;
  });
}

/** Whatever covers the page while a game loads says so itself. */
const isCovered = () => document.querySelector('.entry-loading') !== null;

function checkLine(): void {
  const line = checkSocket();
  if (line === 'dead') closeRoomSocket();
  const isSilent = line === 'silent' || (line === 'sound' && isAwaiting);
  tellSilence(isSilent && !isCovered());
}

function checkSocket(): LineState | undefined {
  const { ws: socket, route } = state;
  if (socket?.readyState === SOCKET_OPEN) return watch.check(socket, route ? 'room' : 'hall');
  watch.forget();
  return undefined;
}
