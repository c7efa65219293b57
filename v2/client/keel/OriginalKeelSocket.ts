/*
 * Opens an authority connection as soon as it is constructed and passes local JSON requests to a
 * gateway, whose replies and room packets come out through `onmessage`. The state goes from
 * connecting to open to closed, or straight to closed, and never back. Whatever ends the socket
 * passes through `finish`, which lets `onclose` run once. After each wait the closed state is
 * looked at again, because the socket may have been closed meanwhile.
 */
import { codeOf, fail, isRecord, requireValue } from '../../src/primitives';
import type { RoomPacket } from '../../src/records/room-packet';
import { localReply, type LocalRoomReply } from './gateway/local-reply';
import { KeelConnection } from './KeelConnection';
import { KeelGameGateway } from './KeelGameGateway';
import type { KeelPlayerApi } from './KeelPlayerApi';
import { pagePlatform, type Platform } from './platform';

export interface LocalCloseEvent {
  readonly code: 1000;
  readonly reason: string;
  readonly wasClean: false;
}

const CONNECTING = 0;
const OPEN = 1;
const CLOSED = 3;
/**
 * Compared with `text.length`, which counts UTF-16 units and not bytes.
 */
const MAX_REQUEST = 65536;

/**
 * The web client's room socket. It has the shape of a page WebSocket, but the other end is here: a gateway that
 * answers the local requests over one authority connection.
 */
export class OriginalKeelSocket {
  readonly binaryType = 'arraybuffer';
  readonly bufferedAmount = 0;
  readonly protocol = '';
  readonly extensions = '';
  readyState = CONNECTING;

  onopen: (() => void) | null = null;
  /**
   * The data is an object, not JSON text as from a real socket.
   */
  onmessage: ((event: { data: LocalRoomReply | RoomPacket }) => void) | null = null;
  onclose: ((event: LocalCloseEvent) => void) | null = null;
  onerror: (() => void) | null = null;

  private connection: KeelConnection | undefined;
  private gateway: KeelGameGateway | undefined;

  constructor(
    readonly url: string,
    private readonly token: string,
    private readonly api: KeelPlayerApi,
    private readonly platform: Platform = pagePlatform,
  ) {
    void this.open();
  }

  private get closed(): boolean {
    return this.readyState === CLOSED;
  }

  /** Signs of life that have come over the line. */
  get heard(): number {
    return this.connection?.heard ?? 0;
  }

  private async open(): Promise<void> {
    try {
      if (this.api.games.length === 0) await this.api.loadCatalog();
      // Closed while the catalogue was loading: going on would open a connection that nobody
      // closes.
      if (this.closed) return;
      await this.connect().open();
    } catch (error) {
      // A connection that ended by itself has already told `onclose` through `finish`.
      if (this.closed) return;
      this.onerror?.();
      this.close(undefined, codeOf(error, 'REQUEST_FAILED'));
    }
    // Also stops the failed path, which arrives here after `close`.
    if (this.closed) return;
    this.readyState = OPEN;
    this.onopen?.();
  }

  private connect(): KeelConnection {
    const { createSocket, now, after, soon } = this.platform;
    const connection = new KeelConnection({
      url: this.url,
      token: this.token,
      games: this.api.games,
      deferEvents: true,
      // `gateway` is declared further down, so this may only run once `connect` has built it.
      onEvent: (event, body) => gateway.receive(event, body),
      onClosed: (reason) => this.finish(reason),
      createSocket,
      now,
      after,
      soon,
    });
    const gateway = new KeelGameGateway(connection, this.api, (packet) => this.emit(packet));
    this.connection = connection;
    this.gateway = gateway;
    return connection;
  }

  /** Takes one JSON request. The reply comes as a message, whatever becomes of the request. */
  send(text: string): void {
    // A request that fails these checks throws at the caller and gets no reply message.
    const { gateway } = this;
    if (this.readyState !== OPEN || !gateway) fail('CONNECTION_CLOSED');
    requireValue(typeof text === 'string' && text.length <= MAX_REQUEST, 'KEEL_LOCAL_REQUEST_INVALID');
    const request: unknown = JSON.parse(text);
    requireValue(
      isRecord(request) &&
        typeof request.id === 'string' &&
        typeof request.method === 'string' &&
        (request.method === 'auth' || request.v === 2),
      'KEEL_LOCAL_REQUEST_INVALID',
    );
    const { id, method, body } = request;
    // Requests don't wait for each other, so replies may come in another order and are matched by
    // id.
    void localReply(gateway, id as string, method as string, body).then((reply) => this.emit(reply));
  }

  close(_code?: number, reason = 'CONNECTION_CLOSED'): void {
    if (this.closed) return;
    // If this calls `onClosed` at once, `finish` runs there and the call below does nothing.
    this.connection?.close(reason);
    this.finish(reason);
  }

  async ask(): Promise<unknown> {
    return this.connection?.ask();
  }

  async latency(): Promise<number> {
    return (this.connection ?? fail('CONNECTION_CLOSED')).latency();
  }

  private emit(data: LocalRoomReply | RoomPacket): void {
    if (!this.closed) this.onmessage?.({ data });
  }

  private finish(reason: string): void {
    if (this.closed) return;
    // Set before the callback, so that a `close` from inside `onclose` returns at once.
    this.readyState = CLOSED;
    // A reason of 120 characters loses its last 20.
    this.onclose?.({ code: 1000, reason: reason.slice(0, 100), wasClean: false });
  }
}

export function originalKeelSocket(url: string, token: string, api: KeelPlayerApi): OriginalKeelSocket {
  return new OriginalKeelSocket(url, token, api);
}

/** Round trip to the authority in milliseconds. */
export async function originalKeelLatency(socket: unknown): Promise<number> {
  return socket instanceof OriginalKeelSocket ? socket.latency() : fail('KEEL_SOCKET_REQUIRED');
}
