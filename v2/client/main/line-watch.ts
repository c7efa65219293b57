import { watchSilence } from '../../../files/silence';
import { CHECK_MS, LineWatch, type LineState } from '../keel/LineWatch';
import { closeRoomSocket } from './room/room-socket';
import { LINE_UNSTEADY } from './player-texts';
import { state } from './state';
import { leaveWord, takeBack } from './status-line';

const SOCKET_OPEN = 1;

const watch = new LineWatch();
let wasSilent = false;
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
  // Told once: what the player reads meanwhile may say why nothing came.
  if (!isSilent) takeBack(LINE_UNSTEADY);
  else if (!wasSilent && !isCovered()) leaveWord(LINE_UNSTEADY);
  wasSilent = isSilent;
}

function checkSocket(): LineState | undefined {
  const { ws: socket, route } = state;
  if (socket?.readyState === SOCKET_OPEN) return watch.check(socket, route ? 'room' : 'hall');
  watch.forget();
  return undefined;
}
