/*
 * Opens the web client's room socket, makes it the shared `state.ws` and authenticates it, then
 * sorts what it receives: replies settle waiting requests, events go to the product sockets and on
 * to `calls`. A connection counts only while it is still `state.ws` and its registration is
 * current. That is asked for each message and after each wait, since another connection may have
 * taken its place.
 */
import { DomainError } from '../../../src/primitives';
import { originalKeelSocket, type OriginalKeelSocket } from '../../keel/OriginalKeelSocket';
import { calls } from '../calls';
import { playerApi } from '../player-api';
import { NOT_CONNECTED, playerText, ROOM_LINE_LOST } from '../player-texts';
import { productSockets } from './product-sockets';
import { failRequests, nextRequestId, rpc, settleRequest } from './room-requests';
import { state } from '../state';

const OPEN_LIMIT_MS = 5000;

/** Opens, registers and authenticates a room socket. From here on it is the one in use. */
export async function connectSocket(path: string, productId?: string): Promise<OriginalKeelSocket> {
  const url = new URL(path, location.origin);
  url.protocol = location.protocol === 'https:' ? 'wss:' : 'ws:';
  const socket = originalKeelSocket(url.href, state.token, playerApi);
  state.ws = socket;
  const sockets = productSockets();
  const generation = sockets.register(socket, productId);
  const isCurrent = () => state.ws === socket && sockets.current(socket, generation);
  const requireCurrent = () => {
    if (!isCurrent()) throw new DomainError('CONNECTION_CHANGED');
  };

  socket.onmessage = ({ data }) => {
    if (!isCurrent()) return;
    if ('id' in data) settleRequest(socket, generation, data);
    if (!('event' in data)) return;
    sockets.event(socket, data.event, data.body);
    calls.dispatchRoomPacket(data);
  };
  const opened = new Promise<void>((resolve, reject) => {
    const refuse = () => reject(new Error(NOT_CONNECTED));
    const timer = setTimeout(refuse, OPEN_LIMIT_MS);
    socket.onopen = () => {
      clearTimeout(timer);
      resolve();
    };
    // The timer runs on after an error, but a promise that is settled already ignores the second
    // rejection.
    socket.onerror = refuse;
  });
  socket.onclose = ({ reason }) => {
    const expected = sockets.closed(socket);
    // Requests fail even when the close was expected; otherwise they would wait for their own time
    // limits.
    failRequests(socket);
    if (expected || !isCurrent()) return;
    const text = reason === 'AUTH_REQUIRED' ? playerText(reason) : ROOM_LINE_LOST;
    calls.loggedOut(state.screen === 'login' ? '' : text);
  };

  await opened;
  requireCurrent();
  // `rpc` sends over whatever `state.ws` holds, so the check directly before it keeps `auth` off a
  // newer socket.
  await rpc('auth', {}, nextRequestId('auth'));
  requireCurrent();
  return socket;
}

/** For a request whose fate is unknown: the authority settles the room, and the player logs in anew. */
export function closeRoomSocket(): void {
  const { nativeBattleHost: app, ws } = state;
  if (app) app.gateway.connection.close();
  else ws?.close();
}
