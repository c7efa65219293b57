import { awaitServer } from '../../../../files/silence';
import { DomainError } from '../../../src/primitives';
import {
  inRoom,
  type RoomCommand,
  type RoomCommandName,
  type RoomReply,
  type RoomRequest,
} from '../../../src/records/commands/room';
import type { LocalRoomReply } from '../../keel/gateway/local-reply';
import type { OriginalKeelSocket } from '../../keel/OriginalKeelSocket';
import type { ReplyReceipt } from '../calls';
import { productSockets } from './product-sockets';
import { roomLifecycle, state } from '../state';

interface WaitingRequest {
  readonly socket: OriginalKeelSocket;
  /** Registration of the socket that the request was sent under. */
  readonly generation: number;
  readonly timer: ReturnType<typeof setTimeout>;
  readonly onReceipt?: (receipt: ReplyReceipt) => void;
  resolve(body: unknown): void;
  reject(error: Error): void;
}

const LIMIT_MS = 10_000;
/**
 * The gateway knows how long an entry or a settlement may take, and closes the socket when none is to be had any more. Some
 * pages enter and leave by requests of their own.
 */
const LONGEST_MS = 30_000;
const LIMITS_MS: Readonly<Record<string, number>> = {
  auth: 5000,
  'room.enter': LONGEST_MS,
  'room.leave': LONGEST_MS,
  'room.mirrorCorvo.request': LONGEST_MS,
  'room.mirrorMarl.request': LONGEST_MS,
};

const waiting = new Map<string, WaitingRequest>();
let rid = 0;

export const nextRequestId = (prefix: 'rpc' | 'auth'): string => `${prefix}_${++rid}`;

/** Sends a room request and resolves with the reply's body, or fails with its code. */
export async function rpc<Name extends RoomCommandName>(
  method: Name,
  body: RoomRequest<Name>,
  id = nextRequestId('rpc'),
  onReceipt?: (receipt: ReplyReceipt) => void,
): Promise<RoomReply<Name>> {
  if (state.nativeBattleHost) return askHost(method, body, onReceipt);
  const socket = state.ws;
  if (!socket) throw new DomainError('CONNECTION_CLOSED');
  const generation = productSockets().begin(socket, id, method, body);
  const reply = new Promise<RoomReply<Name>>((resolve, reject) => {
    const timer = setTimeout(() => expire(id, method), LIMITS_MS[method] ?? LIMIT_MS);
    const request = { socket, generation, timer, onReceipt, resolve: resolve as (body: unknown) => void, reject };
    waiting.set(id, request);
    const frame = method === 'auth' ? { id, method, token: state.token } : { v: 2, id, method, body };
    try {
      socket.send(JSON.stringify(frame));
    } catch (error) {
      take(id);
      productSockets().timedOut(socket, id);
      reject(error as Error);
    }
  });
  return awaitServer(reply);
}

async function askHost<Name extends RoomCommandName>(
  method: Name,
  body: RoomRequest<Name>,
  onReceipt?: (receipt: ReplyReceipt) => void,
): Promise<RoomReply<Name>> {
  const { gateway } = state.nativeBattleHost!;
  const reply = await gateway.request(method, body);
  const serverNow = (reply as { at?: number } | undefined)?.at ?? gateway.room?.at;
  if (serverNow !== undefined) onReceipt?.({ serverNow, receivedMonoMs: performance.now() });
  return reply;
}

function take(id: string): WaitingRequest | undefined {
  const request = waiting.get(id);
  if (request) clearTimeout(request.timer);
  waiting.delete(id);
  return request;
}

function expire(id: string, method: string): void {
  const request = take(id);
  if (!request) return;
  productSockets().timedOut(request.socket, id);
  request.reject(new DomainError(method === 'auth' ? 'AUTH_TIMEOUT' : 'REQUEST_TIMEOUT'));
  // The player may sit in a room that nobody here knows of. Closing makes the authority settle it.
  if (method === 'room.enter') request.socket.close();
}

/** Settles the request that a reply belongs to. One that nobody waits for any more is dropped. */
export function settleRequest(socket: OriginalKeelSocket, generation: number, reply: LocalRoomReply): void {
  const request = waiting.get(reply.id);
  if (request?.socket !== socket || request.generation !== generation) return;
  take(reply.id);
  productSockets().finish(socket, reply.id, reply);
  if (reply.ok) {
    const { serverNow } = reply;
    if (serverNow !== undefined) request.onReceipt?.({ serverNow, receivedMonoMs: performance.now() });
    request.resolve(reply.body);
  } else {
    const { featureSequenceConfirmed } = reply;
    const refusal = new DomainError(reply.error);
    request.reject(featureSequenceConfirmed ? Object.assign(refusal, { featureSequenceConfirmed }) : refusal);
  }
}

/** Fails everything that still waits on a socket, or on any. */
export function failRequests(socket?: OriginalKeelSocket): void {
  for (const [id, request] of waiting) {
    if (!socket || request.socket === socket) take(id)!.reject(new DomainError('CONNECTION_CLOSED'));
  }
}

export async function roomAction<Name extends RoomCommandName>(
  method: Name,
  command: RoomCommand<Name>,
): Promise<RoomReply<Name>> {
  const generation = roomLifecycle.capture();
  const isCurrent = () => state.screen === 'battle' && roomLifecycle.current(generation);
  if (!isCurrent() || !state.route) throw new DomainError('ROOM_CONTEXT_CHANGED');
  const reply = await rpc(method, inRoom(state.route, command) as RoomRequest<Name>);
  if (!isCurrent()) throw new DomainError('ROOM_CONTEXT_CHANGED');
  return reply;
}
