/*
 * Checks how `rpc` pairs requests with replies and when it gives up, on a fake socket and a fake
 * clock. `connect` puts the socket in `state.ws` and registers it for a generation; a test then
 * reads the request's id from `sent` and answers through `settleRequest` with both.
 */
import { afterEach, expect, test, vi } from 'vitest';
import type { OriginalKeelSocket } from '../../keel/OriginalKeelSocket';
import { productSockets } from './product-sockets';
import { rpc, settleRequest } from './room-requests';
import { state } from '../state';

// In time although the imports come first, because the manager reads `location.origin` only when
// it is first asked for.
vi.stubGlobal('location', { origin: 'http://page' });
vi.useFakeTimers();
// The manager outlives a test, so its registered sockets have to be dropped.
afterEach(() => productSockets().reset());

const TIER = { productId: 'game', roomTypeId: 'tier' };
const SEAT = { roomId: 'room', sessionId: 'session', epoch: 1 };

function connect() {
  const sent: { id: string; method: string }[] = [];
  const close = vi.fn();
  // 1 is the WebSocket's OPEN state.
  const socket = { readyState: 1, send: (text: string) => sent.push(JSON.parse(text)), close };
  state.ws = socket as unknown as OriginalKeelSocket;
  return { sent, close, socket: state.ws, generation: productSockets().register(state.ws) };
}

test('each request gets its own reply, and a refusal fails with its code', async () => {
  const { sent, socket, generation } = connect();
  const [first, second] = [rpc('room.leave', SEAT), rpc('room.equip', { ...SEAT, cannonId: '2' })];
  // Answered in reverse order, so only the id can pair them. The next reply has the right id but a
  // wrong generation; if it counted, `first` would resolve with its body.
  settleRequest(socket, generation, { id: sent[1]!.id, ok: false, error: 'BET_NOT_ALLOWED' });
  settleRequest(socket, generation + 1, { id: sent[0]!.id, ok: true, body: 'of another connection' });
  settleRequest(socket, generation, { id: sent[0]!.id, ok: true, body: { seq: 1 } });
  await expect(second).rejects.toThrow('BET_NOT_ALLOWED');
  await expect(first).resolves.toEqual({ seq: 1 });
});

test.each([
  { method: 'room.enter', ask: () => rpc('room.enter', TIER), ms: 30_000, closes: 1 },
  { method: 'room.snapshot', ask: () => rpc('room.snapshot', SEAT), ms: 10_000, closes: 0 },
])('$method without a reply gives up after $ms ms; closed connections: $closes', async ({ ask, ms, closes }) => {
  const { close } = connect();
  // The expectation is attached before the clock moves, or the rejection would come with nobody
  // handling it.
  const reply = expect(ask()).rejects.toThrow('REQUEST_TIMEOUT');
  vi.advanceTimersByTime(ms);
  await reply;
  expect(close).toHaveBeenCalledTimes(closes);
});

test.each([
  { what: 'an entry', ask: () => rpc('room.enter', TIER) },
  { what: 'a settlement', ask: () => rpc('room.leave', SEAT) },
])('$what that is late counts all the same', async ({ ask }) => {
  const { sent, socket, generation } = connect();
  const reply = ask();
  // Past the 10 000 ms at which a snapshot gives up, but an entry and a settlement still wait.
  vi.advanceTimersByTime(15_000);
  settleRequest(socket, generation, { id: sent[0]!.id, ok: true, body: { balanceUnits: '80' } });
  await expect(reply).resolves.toEqual({ balanceUnits: '80' });
});
