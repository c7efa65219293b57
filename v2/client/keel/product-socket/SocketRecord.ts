/*
 * Tracks, for one socket, which requests are unanswered and whether the player can be in a room.
 * Requests are registered before their answer, and an answer, a timeout or the closing of the
 * socket takes them out again. Answers to entries and leaves move the room scope, while an outcome
 * that can't be told marks the record as unknown. A routed entry may begin only while the record
 * is provably free, and waiters are released once no request is left.
 */
import { isRecord, requireValue, type Fields } from '../../../src/primitives';
import type { RoomScope } from '../../../src/records/authority';
import { BUSY } from '../connection/refusals';
import { deferred } from '../deferred';
import { findScope, sameRoom } from '../scope';

/** The part of a room socket that the manager touches. */
export interface ManagedSocket {
  readonly readyState: number;
  close(): void;
}

export interface RequestResult {
  ok: boolean;
  body?: unknown;
  error?: string;
}

interface SentRequest {
  readonly method: string;
  readonly scope: RoomScope | undefined;
  readonly admission: boolean;
  readonly leave: boolean;
}

/** Refusals of an entry that leave the player where he was: in no room. */
const REFUSED_AT_THE_DOOR: readonly unknown[] = [
  'INSUFFICIENT_COINS',
  'INSUFFICIENT_BALANCE',
  'ROOM_CLOSED',
  'ROOM_FULL',
  'CATALOG_CHANGED',
  'SERVER_DRAINING',
  ...BUSY,
];

/** What is known of the player's whereabouts on one socket. */
export class SocketRecord<Socket extends ManagedSocket> {
  /** Known to be out of every room. */
  settled = true;
  authenticated = false;
  /** A request's fate is in doubt, so the player may be in a room. Only a new login clears this. */
  unknown = false;
  /**
   * Set from outside before an intended close, so that close() doesn't put the player's
   * whereabouts in doubt.
   */
  retiring = false;
  scope: RoomScope | undefined;

  /**
   * Outlives scope, so that a leave can still be matched to the room after scope has been cleared.
   */
  private lastScope: RoomScope | undefined;
  private readonly pending = new Map<string, SentRequest>();
  private idleWaiters: (() => void)[] = [];
  private readonly closing = deferred<void>();
  private isClosed = false;

  constructor(
    readonly socket: Socket,
    readonly generation: number,
    readonly productId: string | undefined,
  ) {}

  get closed(): boolean {
    return this.isClosed;
  }

  get whenClosed(): Promise<void> {
    return this.closing.promise;
  }

  get isIdle(): boolean {
    return this.pending.size === 0;
  }

  /** Provably in no room. */
  get isFree(): boolean {
    return this.settled && !this.unknown && !this.scope;
  }

  /**
   * Both checks of a routed entry come before any change, so a refused one leaves the record as it
   * was. Clearing settled at once also blocks a second entry while the first is unanswered.
   */
  begin(id: string, method: string, body: Fields, routed: boolean): void {
    requireValue(!this.pending.has(id), 'RPC_ID_IN_USE');
    const admission = isAdmission(method, body);
    if (routed && admission) {
      requireValue(this.isFree, 'PRODUCT_SOCKET_UNSETTLED');
      requireValue(method !== 'room.enter' || body.productId === this.productId, 'PRODUCT_SOCKET_SCOPE');
      this.settled = false;
    }
    // The scope is kept from the request, because finish() takes the room that was left from here
    // and not from the reply.
    this.pending.set(id, { method, scope: scopeIn(body), admission, leave: isLeave(method, body) });
  }

  finish(id: string, result: RequestResult, routed: boolean): boolean {
    const request = this.pending.get(id);
    // The request has timed out or been forgotten, or was never begun; its late answer must change
    // nothing.
    if (!request) return false;
    this.pending.delete(id);
    if (request.method === 'auth') {
      this.authenticated = result.ok;
      if (!result.ok) this.unknown = true;
    }
    if (routed && request.admission) this.admitted(result);
    if (routed && request.leave && result.ok) this.left(request.scope);
    this.wake();
    return true;
  }

  private admitted({ ok, body, error }: RequestResult): void {
    if (ok) {
      this.scope = scopeIn(body);
      this.lastScope = this.scope ?? this.lastScope;
      // The entry succeeded, but the reply doesn't say where, so the player is in a room that
      // can't be named.
      if (!this.scope) this.unknown = true;
    } else if (!this.scope && REFUSED_AT_THE_DOOR.includes(error)) {
      this.settled = true;
    } else {
      // Any other error, or a refusal while a room is still held, proves nothing about where the
      // player is.
      this.unknown = true;
    }
  }

  /** The player has left this room; true when it is the one of this socket. */
  left(scope: RoomScope | undefined): boolean {
    // A leave for another room must not clear this one. Where it matches, unknown stays as it is,
    // so the record may still not be free.
    if (!sameRoom(scope, this.scope ?? this.lastScope)) return false;
    this.scope = undefined;
    this.settled = true;
    return true;
  }

  /**
   * Any method counts here, not just an entry: the server may have carried out the request without
   * its answer arriving.
   */
  timedOut(id: string): void {
    if (!this.pending.delete(id)) return;
    this.unknown = true;
    this.wake();
  }

  close(): void {
    this.isClosed = true;
    if (!this.retiring) this.unknown = true;
    // No answer can arrive any more, so those who wait for idleness are released instead of
    // hanging.
    this.forgetRequests();
    this.closing.resolve();
  }

  forgetRequests(): void {
    this.pending.clear();
    this.wake();
  }

  async whenIdle(): Promise<void> {
    // The loop checks again because a new request may begin between the wake-up and the moment the
    // waiter runs.
    while (!this.isIdle) await new Promise<void>((resolve) => this.idleWaiters.push(resolve));
  }

  private wake(): void {
    if (!this.isIdle) return;
    const waiters = this.idleWaiters;
    this.idleWaiters = [];
    for (const resolve of waiters) resolve();
  }
}

function isAdmission(method: string, { service, cmd, command }: Fields): boolean {
  return (
    method === 'room.enter' ||
    (method === 'room.mirrorMarl.request' && service === 21 && cmd === 0) ||
    (method === 'room.mirrorCorvo.request' && command === 'EV_GS_JOIN_FISHING')
  );
}

function isLeave(method: string, { service, cmd, command }: Fields): boolean {
  return (
    method === 'room.leave' ||
    (method === 'room.mirrorMarl.request' && service === 21 && cmd === 12) ||
    (method === 'room.mirrorCorvo.request' && command === 'EV_GS_LOGOUT')
  );
}

export function scopeIn(body: unknown): RoomScope | undefined {
  // A body may hold the scope as a member or be the scope itself.
  return isRecord(body) ? findScope(body.scope ?? body) : undefined;
}
