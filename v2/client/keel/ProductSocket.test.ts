/*
 * Checks when a product may get another socket, using fake sockets, tickets and timers. The
 * helpers send each request through `begin` and `finish`, as a client would, so the manager learns
 * from the outcomes alone whether the player is in a room. A switch runs in a fixed order: retire
 * the old socket, get a ticket, connect. The tests interrupt or spoil each of these steps and look
 * at the refusal code and at which socket is left.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { DomainError } from '../../src/primitives';
import { ProductSocket } from './ProductSocket';

const ROUTING = { mode: 'product-workers-v1', ticketPath: '/api/ws-ticket' };
const SCOPE = { roomId: 'r', sessionId: 's', epoch: 1 };

beforeEach(() => void vi.useFakeTimers());
afterEach(() => void vi.useRealTimers());

/** Lets all waits of the work pass. */
async function afterWaits<Result>(work: Promise<Result>): Promise<Result> {
  // Marks a rejection as handled while the timers run; the caller still gets it from the returned
  // promise.
  work.catch(() => {});
  await vi.runAllTimersAsync();
  return work;
}

class FakeSocket {
  readyState = 1;
  constructor(readonly manager: () => ProductSocket<FakeSocket>) {}
  close() {
    this.readyState = 3;
    // Reports the closing at once, so `retire` finds the record closed and has no need to wait out
    // its limit.
    this.manager().closed(this);
  }
}

function setUp(changes: Record<string, unknown> = {}) {
  const ticket = vi.fn(async (_path: string, productId: string, _limit: number): Promise<unknown> => {
    // Long past by the device's clock, which may be fast.
    return { path: '/ws?ticket=t', productId, workerId: 'worker_3', expiresAt: 1, ...changes };
  });
  // Does what the manager expects of `connect`: register the socket, then authenticate it. Without
  // the `auth` request the socket would not count as ready and would not be reused.
  const connect = vi.fn(async (_path: string, productId: string) => {
    const socket = new FakeSocket(() => sockets);
    sockets.register(socket, productId);
    ask(socket, 'auth', {});
    return socket;
  });
  const sockets: ProductSocket<FakeSocket> = new ProductSocket({ origin: 'https://play.example', ticket, connect });
  /** One request with its outcome: a reply's body, or the code of a refusal. */
  const ask = (socket: FakeSocket, method: string, body: object, outcome: object | string = {}) => {
    // When `begin` refuses, it throws here and no outcome is noted. One id serves for all requests
    // because each is finished before the next begins.
    sockets.begin(socket, 'id', method, body);
    const result = typeof outcome === 'string' ? { ok: false, error: outcome } : { ok: true, body: outcome };
    sockets.finish(socket, 'id', result);
  };
  const enter = (socket: FakeSocket, outcome: object | string, productId = 'fishing_01') =>
    ask(socket, 'room.enter', { productId }, outcome);
  sockets.configure(ROUTING);
  return { sockets, ticket, connect, ask, enter };
}

test('a product keeps its socket; another one gets a new socket after the old is closed', async () => {
  const { sockets, ticket, connect } = setUp();
  const first = await sockets.ensure('fishing_01');
  expect(await sockets.ensure('fishing_01')).toBe(first);
  // Left without an await, so the switch is still running when the next two calls come: another
  // product is refused, the same one joins it.
  const second = sockets.ensure('fishing_02');
  await expect(sockets.ensure('fishing_03')).rejects.toThrow('PRODUCT_SOCKET_SWITCH_PENDING');
  expect(await sockets.ensure('fishing_02')).toBe(await second);
  expect(first.readyState).toBe(3);
  // Five calls of `ensure` took only two tickets and two connections.
  expect([ticket.mock.calls.length, connect.mock.calls.length]).toEqual([2, 2]);
  expect([sockets.current(first), sockets.current(await second)]).toEqual([false, true]);
});

// The columns are the outcome of the entry, the body of the leave reply, and whether a switch may
// follow. A string is a refusal code: only some codes prove that the player got into no room. A
// leave reply counts only if it names the same room, session and epoch, so epoch 2 does not free a
// player who entered with epoch 1.
test.each([
  ['was refused for a known reason', 'ROOM_CLOSED', {}, true],
  ['came during maintenance', 'SERVER_DRAINING', {}, true],
  ['was too much for the server', 'SERVER_BUSY', {}, true],
  ['was refused for another reason', 'BUSY', {}, false],
  ['is still in a room', SCOPE, {}, false],
  ['left another room', SCOPE, { ...SCOPE, epoch: 2 }, false],
  ['left its room', SCOPE, SCOPE, true],
])('a player who %s', async (_, entry, left, mayGo) => {
  const { sockets, ask, enter } = setUp();
  const socket = await sockets.ensure('fishing_01');
  enter(socket, entry);
  ask(socket, 'room.leave', left);
  const switched = sockets.ensure('fishing_02');
  if (mayGo) await switched;
  else await expect(switched).rejects.toThrow('PRODUCT_SOCKET_UNSETTLED');
});

test('a removal by the house frees the socket, a request without an answer never does', async () => {
  const { sockets, enter } = setUp();
  const socket = await sockets.ensure('fishing_01');
  enter(socket, SCOPE);
  // Another session's departure says nothing about this player and leaves him in his room.
  expect(sockets.event(socket, 'room.left', { ...SCOPE, sessionId: 'other' })).toBe(false);
  expect(sockets.event(socket, 'room.left', { ...SCOPE, reason: 'manual' })).toBe(true);
  const next = await sockets.ensure('fishing_02');
  sockets.begin(next, 'slow', 'room.snapshot', {});
  // Waits for the open request. The timeout ends the wait but not the doubt, so the socket is
  // kept, and the late reply below changes nothing.
  const retired = sockets.retire();
  sockets.timedOut(next, 'slow');
  await expect(retired).rejects.toThrow('PRODUCT_SOCKET_UNSETTLED');
  expect(sockets.finish(next, 'slow', { ok: true })).toBe(false);
});

test('no request can put the player into two rooms or into the wrong product', async () => {
  const { sockets, enter } = setUp();
  const socket = await sockets.ensure('fishing_01');
  expect(() => enter(socket, SCOPE, 'fishing_02')).toThrow('PRODUCT_SOCKET_SCOPE');
  enter(socket, SCOPE);
  expect(() => enter(socket, SCOPE)).toThrow('PRODUCT_SOCKET_UNSETTLED');
  const join = { service: 21, cmd: 0 };
  // With this body the mirror request is held back like a second entry, as the player is already
  // in a room.
  expect(() => sockets.begin(socket, 'id', 'room.mirrorMarl.request', join)).toThrow('PRODUCT_SOCKET_UNSETTLED');
});

// Each row spoils one field of a good ticket, and no connection may be tried with it. The time is
// refused for its type, since the good ticket's 1 is long past and accepted. A bare `#` is refused
// too, although its fragment is empty.
test.each([
  ['worker', { workerId: 'worker_8' }],
  ['time', { expiresAt: 'soon' }],
  ['product', { productId: 'fishing_09' }],
  ['second parameter', { path: '/ws?ticket=t&x=1' }],
  ['fragment', { path: '/ws?ticket=t#' }],
])('a ticket with a bad %s is refused', async (_, changes) => {
  const { sockets, connect } = setUp(changes);
  await expect(sockets.ensure('fishing_01')).rejects.toThrow('PRODUCT_SOCKET_TICKET_INVALID');
  expect(connect).not.toHaveBeenCalled();
});

test('a worker that still holds the account is asked again for five seconds, only after a retirement', async () => {
  const { sockets, ticket } = setUp();
  const held = new DomainError('ACCOUNT_CONNECTED');
  ticket.mockRejectedValueOnce(held);
  // Nothing was retired before this try, so the first refusal is passed on without a wait.
  await expect(sockets.ensure('fishing_01')).rejects.toThrow('ACCOUNT_CONNECTED');
  await sockets.ensure('fishing_01');
  ticket.mockClear().mockRejectedValueOnce(held);
  // The switch retires the first socket, which permits retries: one refusal, a wait of 200 ms,
  // then the ticket.
  await afterWaits(sockets.ensure('fishing_02'));
  expect(ticket).toHaveBeenCalledTimes(2);
  ticket.mockClear().mockRejectedValue(held);
  await expect(afterWaits(sockets.ensure('fishing_03'))).rejects.toThrow('ACCOUNT_CONNECTED');
  // Waits of 200 ms within 5000 ms make about 26 tries; the bound leaves some room.
  expect(ticket.mock.calls.length).toBeGreaterThan(20);
});

test('a logout overtakes a switch and closes what it connected', async () => {
  const { sockets, connect } = setUp();
  const late = new FakeSocket(() => sockets);
  // The reset comes while the connection is being made. `switchTo` then finds a newer version,
  // closes the late socket itself and rejects.
  connect.mockImplementationOnce(async () => {
    sockets.reset();
    return late;
  });
  await expect(sockets.ensure('fishing_01')).rejects.toThrow('CONNECTION_CHANGED');
  expect(late.readyState).toBe(3);
});

test('a socket that never got ready is given up, and the next try gets another', async () => {
  const { sockets, connect, ask } = setUp();
  const dead = new FakeSocket(() => sockets);
  // Registered before it fails, so it is the active record by then. The manager must drop it, or
  // it would block the next try.
  connect.mockImplementationOnce(async (_, productId) => {
    sockets.register(dead, productId);
    ask(dead, 'auth', {}, 'AUTH_TIMEOUT');
    throw new DomainError('AUTH_TIMEOUT');
  });
  await expect(sockets.ensure('fishing_01')).rejects.toThrow('AUTH_TIMEOUT');
  expect(dead.readyState).toBe(3);
  expect(await sockets.ensure('fishing_01')).not.toBe(dead);
});

test('a socket that does not close in time is never given up', async () => {
  const { sockets } = setUp();
  const socket = await sockets.ensure('fishing_01');
  // Never reports that it closed, so `retire` runs into its five seconds. The player's state on it
  // stays unknown, and the next switch is refused for that.
  socket.close = () => {};
  await expect(afterWaits(sockets.retire())).rejects.toThrow('PRODUCT_SOCKET_CLOSE_TIMEOUT');
  await expect(sockets.ensure('fishing_02')).rejects.toThrow('PRODUCT_SOCKET_UNSETTLED');
});

test('without routing all products share the registered socket', async () => {
  const { sockets } = setUp();
  // Clears the routing that `setUp` configured; from here `ensure` hands out whatever socket is
  // registered, or fails if there is none.
  sockets.configure(undefined);
  await expect(sockets.ensure('fishing_01')).rejects.toThrow('CONNECTION_CLOSED');
  const socket = new FakeSocket(() => sockets);
  sockets.register(socket);
  expect(await sockets.ensure('fishing_01')).toBe(socket);
  expect(() => sockets.register(new FakeSocket(() => sockets))).toThrow('PRODUCT_SOCKET_IN_USE');
  expect(() => sockets.configure({ mode: 'other' })).toThrow('SOCKET_ROUTING_UNSUPPORTED');
});
