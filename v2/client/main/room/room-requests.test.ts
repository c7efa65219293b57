import { afterEach, expect, test, vi } from 'vitest';
import type { OriginalKeelSocket } from '../../keel/OriginalKeelSocket';
import { productSockets } from './product-sockets';
import { rpc, settleRequest } from './room-requests';
import { state } from '../state';

vi.stubGlobal('location', { origin: 'http://page' });
vi.useFakeTimers();
afterEach(() => productSockets().reset());

const SEAT = { roomId: 'room', sessionId: 'session', epoch: 1 };

function connect() {
  const sent: { id: string; method: string }[] = [];
  const close = vi.fn();
  const socket = { readyState: 1, send: (text: string) => sent.push(JSON.parse(text)), close };
  state.ws = socket as unknown as OriginalKeelSocket;
  return { sent, close, socket: state.ws, generation: productSockets().register(state.ws) };
}

test('each request gets its own reply, and a refusal fails with its code', async () => {
  const { sent, socket, generation } = connect();
  const [first, second] = [rpc('room.leave', SEAT), rpc('room.equip', { ...SEAT, cannonId: '2' })];
  settleRequest(socket, generation, { id: sent[1]!.id, ok: false, error: 'BET_NOT_ALLOWED' });
  settleRequest(socket, generation + 1, { id: sent[0]!.id, ok: true, body: 'of another connection' });
  settleRequest(socket, generation, { id: sent[0]!.id, ok: true, body: { seq: 1 } });
  await expect(second).rejects.toThrow('BET_NOT_ALLOWED');
  await expect(first).resolves.toEqual({ seq: 1 });
});

test.each([
  { method: 'room.enter', ask: () => rpc('room.enter', { productId: 'game', roomTypeId: 'tier' }), closes: 1 },
  { method: 'room.snapshot', ask: () => rpc('room.snapshot', SEAT), closes: 0 },
])('$method without a reply gives up after 10 s; closed connections: $closes', async ({ ask, closes }) => {
  const { close } = connect();
  const reply = expect(ask()).rejects.toThrow('REQUEST_TIMEOUT');
  vi.advanceTimersByTime(10_000);
  await reply;
  expect(close).toHaveBeenCalledTimes(closes);
});

test('a settlement that is late is a settlement', async () => {
  const { sent, socket, generation } = connect();
  const leaving = rpc('room.leave', SEAT);
  vi.advanceTimersByTime(15_000);
  settleRequest(socket, generation, { id: sent[0]!.id, ok: true, body: { balanceUnits: '80' } });
  await expect(leaving).resolves.toEqual({ balanceUnits: '80' });
});
