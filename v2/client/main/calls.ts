import type { HallRoom } from '../../src/records/hall';
import type { RoomPacket } from '../../src/records/room-packet';

/** When a room request's reply arrived, on the server's clock and on the page's monotonic one. */
export interface ReplyReceipt {
  serverNow: number;
  receivedMonoMs: number;
}

/**
 * Operations that the files of this folder call in circles. Each file binds its own when the client starts, so that no
 * import does work and none of them has to import the others.
 */
export interface ClientCalls {
  log(text: string): void;
  /** Tells the player of a failure; never throws and changes no client state. */
  fail(error: unknown): void;
  api<Reply = unknown>(url: string, body?: unknown, timeoutMs?: number): Promise<Reply>;
  /** True the first time a key is seen. */
  receipt(key: string): boolean;
  rpc<Reply = unknown>(
    method: string,
    body?: unknown,
    id?: string,
    onReceipt?: (receipt: ReplyReceipt) => void,
  ): Promise<Reply>;
  roomAction<Reply = unknown>(method: string, body: unknown): Promise<Reply>;
  loggedOut(message?: string): void;
  ensureProductSocket(type: HallRoom): Promise<void>;
  enterRoom(type: HallRoom): Promise<void>;
  leaveRoom(): Promise<void>;
  showHall(message?: string): Promise<void>;
  dispatchRoomPacket(packet: Partial<RoomPacket>): void;
  ensureBattle(legacy: boolean): Promise<void>;
  stopFire(): void;
  updateMembers(): void;
  clearBattle(): void;
}

const bound: Partial<ClientCalls> = {};

export function bindCalls(part: Partial<ClientCalls>): void {
  Object.assign(bound, part);
}

/** Calls through to what is bound; a call that nobody has bound is a fault of start-up and says so. */
export const calls = new Proxy({} as ClientCalls, {
  get: (_, name: keyof ClientCalls) => {
    const call = bound[name];
    if (!call) throw new Error(`CLIENT_CALL_UNBOUND ${name}`);
    return call;
  },
});
