import { codeOf, DomainError, fail, isRecord, requireValue } from '../../src/primitives';
import { pagePlatform } from './platform';
import { scopeIn, SocketRecord, type ManagedSocket, type RequestResult } from './product-socket/SocketRecord';
import { ticketPath } from './product-socket/ticket';

export interface ProductSocketOptions<Socket extends ManagedSocket> {
  /** The page's origin. */
  origin: string;
  ticket(path: string, productId: string, timeLimitMs: number): Promise<unknown>;
  /** Opens, registers and authenticates a room socket. */
  connect(path: string, productId: string): Promise<Socket>;
}

const OPEN = 1;
const TICKET_LIMIT_MS = 5000;
const TICKET_RETRY_MS = 200;
const CLOSE_LIMIT_MS = 5000;

const delay = (ms: number) => new Promise<void>((resolve) => void pagePlatform.after(ms, resolve));

/**
 * Keeps one room socket per product when the login names a routing to server workers. A socket is given up only when
 * the player is provably out of every room on it.
 */
export class ProductSocket<Socket extends ManagedSocket> {
  private readonly records = new WeakMap<Socket, SocketRecord<Socket>>();
  private active: SocketRecord<Socket> | undefined;
  private nextGeneration = 0;
  /** Rises at every reset: a switch that began before it gives up. */
  private version = 0;
  private routePath: string | undefined;
  private switching: { productId: string; socket: Promise<Socket> } | undefined;
  /** A worker may hold the account a moment longer than its socket. */
  private retryAfterRetirement = false;

  constructor(private readonly options: ProductSocketOptions<Socket>) {}

  get enabled(): boolean {
    return this.routePath !== undefined;
  }

  /** Takes the login reply's routing; without one every product shares one socket. */
  configure(routing: unknown): void {
    this.reset();
    this.routePath = undefined;
    if (routing == null) return;
    const isSupported =
      isRecord(routing) && routing.mode === 'product-workers-v1' && routing.ticketPath === '/api/ws-ticket';
    requireValue(isSupported, 'SOCKET_ROUTING_UNSUPPORTED');
    this.routePath = '/api/ws-ticket';
  }

  register(socket: Socket, productId?: string): number {
    requireValue(!this.active || this.active.closed, 'PRODUCT_SOCKET_IN_USE');
    const record = new SocketRecord(socket, ++this.nextGeneration, productId);
    this.records.set(socket, record);
    this.active = record;
    return record.generation;
  }

  current(socket: Socket, generation?: number): boolean {
    const record = this.records.get(socket);
    return record !== undefined && record === this.active && (generation ?? record.generation) === record.generation;
  }

  /** Notes a request before it is sent; refuses one that could put the player into two rooms. */
  begin(socket: Socket, id: string, method: string, body: unknown): number {
    const record = this.records.get(socket);
    if (!record || record !== this.active || record.closed || record.retiring || socket.readyState !== OPEN) {
      fail('CONNECTION_CLOSED');
    }
    record.begin(id, method, isRecord(body) ? body : {}, this.enabled);
    return record.generation;
  }

  finish(socket: Socket, id: string, result: RequestResult): boolean {
    return this.records.get(socket)?.finish(id, result, this.enabled) ?? false;
  }

  timedOut(socket: Socket, id: string): void {
    this.records.get(socket)?.timedOut(id);
  }

  /** Follows a departure that came without a leave request, such as a removal by the house. */
  event(socket: Socket, event: string, body: unknown): boolean {
    const record = this.records.get(socket);
    return record !== undefined && record === this.active && event === 'room.left' && record.left(scopeIn(body));
  }

  /** Notes that the socket has closed; true when that was expected. */
  closed(socket: Socket): boolean {
    const record = this.records.get(socket);
    record?.close();
    return record?.retiring ?? false;
  }

  async retire(): Promise<void> {
    const record = this.active;
    if (!record) return;
    await record.whenIdle();
    if (this.active !== record) return;
    requireValue(record.isFree, 'PRODUCT_SOCKET_UNSETTLED');
    if (!record.retiring) {
      record.retiring = true;
      if (!record.closed) record.socket.close();
    }
    if (!record.closed) await Promise.race([record.whenClosed, delay(CLOSE_LIMIT_MS)]);
    if (!record.closed) {
      record.unknown = true;
      fail('PRODUCT_SOCKET_CLOSE_TIMEOUT');
    }
    if (this.active === record) this.active = undefined;
    this.retryAfterRetirement = true;
  }

  /** The socket that serves this product: the open one, or a new one after the old is retired. */
  async ensure(productId: string): Promise<Socket> {
    if (!this.routePath) return this.active?.socket ?? fail('CONNECTION_CLOSED');
    requireValue(/^fishing_[0-9]{2}$/.test(productId), 'PRODUCT_SOCKET_SCOPE');
    if (this.switching) {
      requireValue(this.switching.productId === productId, 'PRODUCT_SOCKET_SWITCH_PENDING');
      return this.switching.socket;
    }
    const started = { productId, socket: this.switchTo(productId, this.routePath) };
    this.switching = started;
    try {
      return await started.socket;
    } finally {
      if (this.switching === started) this.switching = undefined;
    }
  }

  reset(): void {
    this.version += 1;
    this.retryAfterRetirement = false;
    this.switching = undefined;
    this.drop();
  }

  private drop(): void {
    const record = this.active;
    this.active = undefined;
    if (!record) return;
    record.retiring = true;
    record.forgetRequests();
    if (!record.closed) record.socket.close();
  }

  private async switchTo(productId: string, routePath: string): Promise<Socket> {
    const { version } = this;
    const record = this.active;
    if (record?.productId === productId && isReady(record)) return record.socket;
    await this.retire();
    this.requireVersion(version);
    const ticket = await this.askTicket(productId, routePath, version);
    this.requireVersion(version);
    const path = ticketPath(ticket, productId, this.options.origin);
    const socket = await this.connect(path, productId, version);
    if (this.version !== version) socket.close();
    this.requireVersion(version);
    this.retryAfterRetirement = false;
    return socket;
  }

  /** A socket that never got ready has seen no room. Kept, it would stand in the way of every other. */
  private async connect(path: string, productId: string, version: number): Promise<Socket> {
    try {
      return await this.options.connect(path, productId);
    } catch (error) {
      if (this.version === version) {
        this.drop();
        this.retryAfterRetirement = true;
      }
      throw error;
    }
  }

  private async askTicket(productId: string, routePath: string, version: number): Promise<unknown> {
    const { now } = pagePlatform;
    const deadline = now() + TICKET_LIMIT_MS;
    for (;;) {
      try {
        return await this.options.ticket(routePath, productId, Math.max(1, deadline - now()));
      } catch (error) {
        const left = deadline - now();
        if (codeOf(error) !== 'ACCOUNT_CONNECTED' || !this.retryAfterRetirement || left <= 0) throw error;
        await delay(Math.min(TICKET_RETRY_MS, left));
        this.requireVersion(version);
      }
    }
  }

  private requireVersion(version: number): void {
    if (this.version !== version) throw new DomainError('CONNECTION_CHANGED');
  }
}

function isReady<Socket extends ManagedSocket>(record: SocketRecord<Socket>): boolean {
  return (
    record.socket.readyState === OPEN &&
    record.authenticated &&
    !record.closed &&
    !record.retiring &&
    record.isFree &&
    record.isIdle
  );
}
