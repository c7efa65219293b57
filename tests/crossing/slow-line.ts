import { PlayerLink, type LinkServices } from '../../authority/wire/player-link';
import type { SocketPort } from '../../v2/client/keel/platform';
import type { Random } from '../../authority/random';
import { trueTime } from './true-time';

/** How far away the authority is, by how much that wavers, and how often the line is silent for a second. */
const JITTER_MS = 10;
const SILENT_EVERY_MS = 60_000;
const SILENT_MS = 1000;

/** One direction of a line. What is sent first arrives first. */
class Lane {
  private last = 0;
  constructor(
    private readonly oneWayMs: number,
    private readonly random: Random,
    private readonly since = trueTime(),
  ) {}

  carry(arrive: () => void): void {
    const now = trueTime();
    const silence = SILENT_MS - ((now - this.since) % SILENT_EVERY_MS);
    const travel = Math.max(0, silence) + this.oneWayMs + this.random() * JITTER_MS;
    this.last = Math.max(this.last, now + travel);
    setTimeout(arrive, this.last - now);
  }
}

/** The player's socket and the authority's end of it, with a slow line between them. */
export function slowSocket(oneWayMs: number, random: Random, services: LinkServices): SocketPort {
  const [up, down] = [new Lane(oneWayMs, random), new Lane(oneWayMs, random)];
  const socket = {
    readyState: 0,
    binaryType: '',
    onopen: null,
    onmessage: null,
    onclose: null,
    onerror: null,
    send(data) {
      const copy = data.slice();
      up.carry(() => link.receive(copy, true));
    },
    close() {
      Object.assign(socket, { readyState: 3 });
      up.carry(() => link.closed());
    },
  } as SocketPort;
  const link = new PlayerLink(
    {
      bufferedAmount: 0,
      send(data: Uint8Array) {
        const copy = data.slice();
        down.carry(() => socket.readyState === 1 && socket.onmessage?.({ data: copy }));
      },
      close() {
        down.carry(() => {
          Object.assign(socket, { readyState: 3 });
          socket.onclose?.();
        });
      },
    },
    services,
  );
  down.carry(() => {
    Object.assign(socket, { readyState: 1 });
    socket.onopen?.();
  });
  return socket;
}
