import { afterEach, expect, test, vi } from 'vitest';
import type { OriginalKeelSocket } from '../../keel/OriginalKeelSocket';
import { productSockets } from './product-sockets';
import { rpc, settleRequest } from './room-requests';
import { state } from '../state';

vi.stubGlobal('location', { origin: 'http://page' });
vi.useFakeTimers();
afterEach(() => productSockets().reset());

function connect() {
  const sent: { id: string; method: string }[] = [];
  const close = vi.fn();
  const socket = { readyState: 1, send: (text: string) => sent.push(JSON.parse(text)), close };
  state.ws = socket as unknown as OriginalKeelSocket;
  return { sent, close, socket: state.ws, generation: productSockets().register(state.ws) };
}

test('each request gets its own reply, and a refusal fails with its code', async () => {
  const { sent, socket, generation } = connect();
  const [first, second] = [rpc('room.fire', { seq: 1 }), rpc('room.equip')];
  settleRequest(socket, generation, { id: sent[1]!.id, ok: false, error: 'BET_NOT_ALLOWED' });
  settleRequest(socket, generation + 1, { id: sent[0]!.id, ok: true, body: 'of another connection' });
  settleRequest(socket, generation, { id: sent[0]!.id, ok: true, body: { seq: 1 } });
  await expect(second).rejects.toThrow('BET_NOT_ALLOWED');
  await expect(first).resolves.toEqual({ seq: 1 });
});

test.each([
  ['room.enter', 1],
  ['room.leave', 0],
])('%s without a reply gives up after 10 s; closed connections: %i', async (method, closes) => {
  const { close } = connect();
  const reply = expect(rpc(method)).rejects.toThrow('REQUEST_TIMEOUT');
  vi.advanceTimersByTime(10_000);
  await reply;
  expect(close).toHaveBeenCalledTimes(closes);
});
