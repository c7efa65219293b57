import { once } from 'node:events';
import type { Server } from 'node:http';
import { WebSocketServer, type WebSocket } from 'ws';
import { MAX_FRAME_BYTES } from '../../v2/keel-client/wire-v4';
import { compressAtOnce } from './compression';
import { PlayerLink, type LinkServices } from './player-link';
import type { Tickets } from './tickets';

const GOODBYE_MS = 500;
/** So much may wait for a client that asks on and on and reads nothing. */
const MOST_UNREAD_BYTES = 8 * 1024 * 1024;

/** How long the server bears with a connection that says nothing. */
export interface Patience {
  /** Until it has authenticated. */
  strangerMs: number;
  /** Between two signs of life; one that misses a whole round is gone. */
  heartbeatMs: number;
}

const PATIENCE: Patience = { strangerMs: 10_000, heartbeatMs: 15_000 };

export interface Sockets {
  tellAll(event: string, body: Record<string, unknown>): void;
  close(): Promise<void>;
}

/** The WebSocket at "/ws": one link for each connection. A client may come with a ticket, where those are given out. */
export function openSockets(
  server: Server,
  services: LinkServices,
  tickets: Tickets | undefined,
  patience = PATIENCE,
): Sockets {
  const links = new Map<WebSocket, PlayerLink>();
  const alive = new WeakSet<WebSocket>();
  // A frame that is a little too long still gets its code; a longer one is cut off by the socket itself.
  const sockets = new WebSocketServer({
    server,
    path: '/ws',
    maxPayload: MAX_FRAME_BYTES + 1024,
    perMessageDeflate: true,
  });

  sockets.on('connection', (socket, { url = '' }) => {
    // The close that follows does the work.
    socket.on('error', () => {});
    compressAtOnce(socket);
    const code = new URLSearchParams(url.split('?')[1]).get('ticket');
    const pass = code === null ? undefined : tickets?.redeem(code);
    if (code !== null && !pass) return socket.close(1008, 'TICKET_INVALID');
    const link = new PlayerLink(socket, services, pass);
    links.set(socket, link);
    alive.add(socket);
    const stranger = setTimeout(() => link.isKnown || socket.close(1008, 'AUTH_TIMEOUT'), patience.strangerMs);
    socket.on('message', (data, binary) => {
      if (socket.bufferedAmount > MOST_UNREAD_BYTES) socket.terminate();
      else link.receive(data as Buffer, binary);
    });
    socket.on('pong', () => alive.add(socket));
    socket.on('close', () => {
      clearTimeout(stranger);
      links.delete(socket);
      if (pass) tickets?.release(pass);
      link.closed();
    });
  });
  sockets.on('error', () => {});

  // A phone that lost its network never says goodbye.
  const heartbeat = setInterval(() => {
    for (const socket of links.keys()) {
      if (!alive.delete(socket)) socket.terminate();
      else socket.ping();
    }
  }, patience.heartbeatMs);

  return {
    tellAll(event, body) {
      for (const link of links.values()) if (link.isKnown) link.tell(event, body);
    },
    async close() {
      clearInterval(heartbeat);
      sockets.close();
      const closing = [...links.keys()].map((socket) => {
        socket.close(1001, 'SERVER_DRAINING');
        return once(socket, 'close');
      });
      const patience = setTimeout(() => links.forEach((_, socket) => socket.terminate()), GOODBYE_MS);
      await Promise.all(closing);
      clearTimeout(patience);
    },
  };
}
