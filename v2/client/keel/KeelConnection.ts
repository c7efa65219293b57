import { hear } from '../../../files/silence';
import { FinanceTracker } from '../../keel-client/finance-v2';
import {
  BatchDecoder,
  catalogVersions,
  decodeFrame,
  encodeFrame,
  FINANCE_VERSION,
  PRESENTATION_VERSION,
  WIRE_EXTENSIONS,
  WIRE_VERSION,
  type AckFrame,
  type AuthFrame,
  type AuthorityMessage,
} from '../../keel-client/wire-v4';
import { codeOf, DomainError, fail, isInteger, isRecord, requireValue, type Fields } from '../../src/primitives';
import type { RoomScope } from '../../src/records/authority';
import type { AuthorityCommandName, AuthorityRequest } from '../../src/records/commands/authority';
import type { CatalogGame } from '../../src/records/hall';
import type { AuthorityReply } from '../../src/records/room-packet';
import { Absence, isSeated } from './connection/Absence';
import { readAuthReply, type AuthorityIdentity } from './connection/auth-reply';
import { readFeatureReply } from './connection/feature-reply';
import { PacketDelivery, type ReadPacket } from './connection/packet-delivery';
import { PendingRequests, type PendingRequest } from './connection/pending-requests';
import { isOutOfRoom, saysNothing } from './connection/refusals';
import { deferred, type Deferred } from './deferred';
import { pagePlatform, type Platform, type SocketPort } from './platform';
import { sameRoom, sameState, scopeOf } from './scope';

export interface KeelConnectionOptions extends Partial<Pick<Platform, 'createSocket' | 'now' | 'after' | 'soon'>> {
  url: string;
  token: string;
  games: readonly CatalogGame[];
  /** Limit for the socket to open and for every reply; 10 s when absent. A settlement may take twice as long. */
  timeoutMs?: number;
  /** Deliver a packet's events after its replies have reached their callers. */
  deferEvents: boolean;
  onEvent(event: string, body: unknown): void;
  onClosed(reason: string): void;
}

interface Settlement extends Deferred<RoomScope> {
  readonly scope: RoomScope;
  readonly settlement: unknown;
}

const MAX_PENDING = 256;
const OPEN = 1;
const ROOM_METHODS: ReadonlySet<string> = new Set(['fire', 'feature', 'leave']);

/**
 * The client's one link to the game authority. It never reconnects: once anything is wrong it stops for good and
 * every waiting request fails with the reason, so that no caller is left guessing about its money.
 */
export class KeelConnection {
  scope: RoomScope | undefined;
  identity: AuthorityIdentity | undefined;

  private readonly platform: Pick<Platform, 'createSocket' | 'now' | 'after'>;
  private readonly timeoutMs: number;
  private readonly pending: PendingRequests;
  private readonly decoder: BatchDecoder;
  private readonly finance = new FinanceTracker();
  private readonly delivery: PacketDelivery;
  private socket: SocketPort | undefined;
  private serial = 0;
  private stopReason: string | undefined;
  private opening: Promise<AuthorityIdentity> | undefined;
  /**
   * Packets so far. A line that has gone dead brings no more, and nothing else tells of it. Refusals alone are no sign that a
   * room goes on.
   */
  heard = 0;
  private readonly absence = new Absence();
  private failOpening: ((error: unknown) => void) | undefined;
  private settlement: Settlement | undefined;

  constructor(private readonly options: KeelConnectionOptions) {
    const { createSocket, now, after, soon } = pagePlatform;
    this.platform = {
      createSocket: options.createSocket ?? createSocket,
      now: options.now ?? now,
      after: options.after ?? after,
    };
    this.timeoutMs = options.timeoutMs ?? 10_000;
    const closeWith = (reason: string) => this.close(reason);
    this.pending = new PendingRequests(this.platform.after, this.timeoutMs);
    this.decoder = new BatchDecoder({ after: this.platform.after, onStreamTimeout: closeWith });
    this.delivery = new PacketDelivery(options.soon ?? soon, (packet) => this.applyFrame(packet), closeWith);
  }

  /** The local monotonic clock in milliseconds. */
  now(): number {
    return this.platform.now();
  }

  /** Waits by the same clock. */
  pause(ms: number): Promise<void> {
    return new Promise((resolve) => void this.platform.after(ms, resolve));
  }

  get ready(): boolean {
    return this.isOpen && this.identity !== undefined;
  }

  /** The authority shows the player's table without him. */
  get isAbsent(): boolean {
    return this.absence.isLikely;
  }

  get pendingCount(): number {
    return this.pending.size;
  }

  private get isOpen(): boolean {
    return this.stopReason === undefined && this.socket?.readyState === OPEN;
  }

  open(): Promise<AuthorityIdentity> {
    if (this.stopReason !== undefined) return Promise.reject(new DomainError('CONNECTION_CLOSED'));
    this.opening ??= this.connect();
    return this.opening;
  }

  private async connect(): Promise<AuthorityIdentity> {
    await this.openSocket();
    const reply = await this.request('auth', {});
    // The rest of the reply's packet may have ended the connection.
    if (this.stopReason !== undefined) fail(this.stopReason);
    try {
      this.identity = readAuthReply(reply);
      return this.identity;
    } catch (error) {
      this.close(codeOf(error));
      throw error;
    }
  }

  private openSocket(): Promise<void> {
    const socket = this.platform.createSocket(this.options.url);
    this.socket = socket;
    socket.binaryType = 'arraybuffer';
    return new Promise((resolve, reject) => {
      const disarm = this.platform.after(this.timeoutMs, () => this.close('AUTH_TIMEOUT'));
      this.failOpening = (error) => {
        disarm();
        reject(error);
      };
      socket.onopen = () => {
        disarm();
        resolve();
      };
      socket.onmessage = ({ data }) => this.receive(data);
      socket.onerror = () => this.close('NETWORK_ERROR');
      socket.onclose = () => this.stop('CONNECTION_CLOSED');
    });
  }

  async request<Name extends AuthorityCommandName>(
    method: Name,
    body: AuthorityRequest<Name>,
    id = `native_${++this.serial}`,
  ): Promise<AuthorityReply> {
    const fields = body as Fields;
    if (!this.isOpen) fail('CONNECTION_CLOSED');
    if (!this.identity && method !== 'auth') fail('AUTH_REQUIRED');
    if (this.pending.size >= MAX_PENDING) fail('CLIENT_BACKPRESSURE');
    if (this.pending.has(id)) fail('RPC_ID_IN_USE');
    if (ROOM_METHODS.has(method)) {
      if (!this.scope) fail('NOT_IN_ROOM');
      if (!sameRoom(fields, this.scope)) fail('STALE_ROUTE');
    }
    const { featureSeq } = method === 'feature' ? fields : {};
    requireValue(featureSeq === undefined || isInteger(featureSeq, 1), 'FEATURE_SEQUENCE_INVALID');

    const frame = encodeFrame(method === 'auth' ? this.authFrame(id) : { v: WIRE_VERSION, id, method, body });
    const request = { method, sentAt: this.now(), scope: this.scope, featureSeq };
    // A line may fall silent for as long as `LineWatch` bears it, and the settlement comes all the same.
    const reply = this.pending.add(id, request, method === 'leave' ? 2 * this.timeoutMs : this.timeoutMs);
    try {
      this.socket?.send(frame);
    } catch {
      this.close('CONNECTION_CLOSED');
    }
    return reply;
  }

  private authFrame(id: string): AuthFrame {
    return {
      id,
      method: 'auth',
      token: this.options.token,
      transport: WIRE_VERSION,
      financeVersion: FINANCE_VERSION,
      presentationVersion: PRESENTATION_VERSION,
      wireExtensions: [...WIRE_EXTENSIONS],
      catalogVersions: catalogVersions(this.options.games),
    };
  }

  /** Reads one socket message. Its replies go out at once, its events afterwards. */
  receive(data: unknown): void {
    if (this.stopReason !== undefined) return;
    hear();
    try {
      requireValue(data instanceof ArrayBuffer || data instanceof Uint8Array, 'BINARY_REQUIRED');
      const { seq, messages } = this.decoder.accept(decodeFrame(data));
      const isRefusal = messages.length > 0 && messages.every(({ ok }) => ok === false);
      if (!this.scope || !isRefusal) this.heard += 1;
      const packet = { seq, events: messages.flatMap((message) => this.read(message)) };
      this.finishAdministrative();
      if (this.options.deferEvents) this.delivery.add(packet);
      else this.applyFrame(packet);
    } catch (error) {
      this.close(codeOf(error, 'WIRE_PROTOCOL_INVALID'));
    }
  }

  /** Settles the request that a message answers, and returns the event that is left to deliver. */
  private read({ id, ok, error, event, body }: AuthorityMessage): ReadPacket['events'] {
    const request = id === undefined ? undefined : this.pending.take(id);
    if (request) {
      const failure = ok === false ? new DomainError(error || 'REQUEST_FAILED') : this.accept(request, body);
      if (failure) {
        request.reject(failure);
        // The login has ended, and with it the connection: nothing can be asked any more, not even to leave.
        if (this.identity && failure.code === 'AUTH_REQUIRED') throw failure;
        return this.isLost(request, failure) ? [{ event: 'room.lost', body: this.scope }] : [];
      }
    }
    if (event === 'ledger.applied') this.finance.applied(body);
    const isRoom = event === 'room';
    if (this.scope && (isRoom || request?.method === 'snapshot')) {
      if (isSeated(body, this.scope)) {
        this.absence.end();
        return isRoom ? [{ event, body }] : [];
      }
      this.absence.goOn(this.now());
      if (this.absence.isCertain) return [{ event: 'room.lost', body: this.scope }];
    }
    // Presentations count on his seat: until it is back, or he is out, they show the room as it was.
    return event === undefined || isRoom ? [] : [{ event, body }];
  }

  /** Whether a refusal tells that the player is out of his room, by whatever name he is refused. */
  private isLost({ method, scope }: PendingRequest, refusal: DomainError): boolean {
    // Whoever has asked to leave hears it by his answer. His next session may have the name of the last.
    if (method === 'leave' || !scope || scope !== this.scope) return false;
    if (method === 'snapshot' && !saysNothing(refusal)) this.absence.goOn(this.now());
    return isOutOfRoom(refusal) || this.absence.isCertain;
  }

  /** Takes in a successful reply. What it returns fails the request alone; what it throws ends the connection too. */
  private accept(request: PendingRequest, body: unknown): DomainError | undefined {
    const { method, sentAt } = request;
    try {
      if (method === 'feature') {
        if (!request.scope || request.scope !== this.scope) return new DomainError('STALE_ROUTE');
        const refusal = readFeatureReply(body, request.featureSeq);
        if (refusal) return refusal;
      }
      const reply = body ?? {};
      requireValue(isRecord(reply), 'WIRE_REPLY_INVALID');
      if (method === 'enter') {
        this.scope = scopeOf(reply);
        this.absence.end();
        this.finance.reset(this.scope, this.identity?.userId ?? '', this.now());
      } else if (method === 'leave') {
        this.finance.settled(reply);
        this.scope = undefined;
      } else if (method === 'fire' || method === 'feature') {
        this.finance.accepted(reply, sentAt);
      }
      request.resolve(reply);
      return undefined;
    } catch (error) {
      request.reject(error);
      throw error;
    }
  }

  /** The authority says that the player isn't in the room any more. */
  forgetRoom(): void {
    this.scope = undefined;
  }

  private applyFrame({ seq, events }: ReadPacket): void {
    for (const { event, body } of events) {
      // A later packet may have been read since, and its reply may have left this room.
      if (event === 'room' && !sameState(body as Fields | undefined, this.scope)) continue;
      this.options.onEvent(event, body);
      if (this.stopReason !== undefined) return;
    }
    if (this.isOpen) this.socket?.send(encodeFrame({ v: WIRE_VERSION, ack: seq } satisfies AckFrame));
  }

  private stop(reason: string): void {
    if (this.stopReason !== undefined) return;
    this.stopReason = reason;
    this.decoder.close();
    this.identity = undefined;
    this.failOpening?.(new DomainError(reason));
    this.pending.failAll(reason);
    this.delivery.clear();
    this.options.onClosed(reason);
    this.settlement?.reject(new DomainError(reason));
    this.settlement = undefined;
  }

  close(reason = 'CONNECTION_CLOSED'): void {
    if (this.stopReason !== undefined) return;
    this.stop(reason);
    this.socket?.close(1000, reason.slice(0, 100));
  }

  /**
   * The authority has settled the player's room session on its own. Resolves with the room that was left, once the
   * replies that still concern it have been read.
   */
  async settleAdministrative(body: unknown): Promise<RoomScope> {
    const { userId, phase, settlement } = (body ?? {}) as Fields;
    const { scope } = this;
    requireValue(
      scope &&
        this.identity &&
        userId === this.identity.userId &&
        phase === 'settled' &&
        isRecord(settlement) &&
        settlement.sessionId === scope.sessionId,
      'FINANCE_ADMIN_SCOPE_INVALID',
    );
    requireValue(!this.settlement, 'FINANCE_ADMIN_DUPLICATE');
    const waiting = { scope, settlement, ...deferred<RoomScope>() };
    this.settlement = waiting;
    this.finishAdministrative();
    return waiting.promise;
  }

  private finishAdministrative(): void {
    const waiting = this.settlement;
    if (!waiting || this.pending.includes(ROOM_METHODS)) return;
    this.settlement = undefined;
    try {
      this.finance.settled(waiting.settlement);
      this.scope = undefined;
      waiting.resolve(waiting.scope);
    } catch (error) {
      waiting.reject(error);
      this.close(codeOf(error));
    }
  }

  /** Makes the authority say something. Of a room that has fallen silent it then tells whether the player is still there. */
  async ask(): Promise<unknown> {
    return this.scope ? this.request('snapshot', this.scope) : this.latency();
  }

  /** Round trip to the authority in milliseconds. */
  async latency(): Promise<number> {
    if (!this.ready) fail('CONNECTION_CLOSED');
    const start = this.now();
    const { pong } = await this.request('ping', {});
    requireValue(pong === true, 'PING_REPLY_INVALID');
    return this.now() - start;
  }
}
