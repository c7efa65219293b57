/*
 * Drives a real `KeelConnection` over the fake socket, clock and scheduler of `ScriptedAuthority`.
 * `setUp` builds a connection that isn't open yet; `inRoom` opens it and enters a room, which room
 * requests need. What is set in `authority.answers` decides how a request is answered, `push`
 * brings packets of the test's own, and `pass` moves the clock on to the timeouts. Since events
 * are deferred, a test awaits `settled` before it looks at events or acknowledgements.
 */
import { expect, test, vi } from 'vitest';
import { encodeFrame, MAX_FRAME_BYTES, WIRE_EXTENSIONS } from '../../keel-client/wire-v4';
import type { Fields } from '../../src/primitives';
import { KeelConnection } from './KeelConnection';
import { SCOPE, ScriptedAuthority, settled } from './testing/ScriptedAuthority';

const GAME = { gameId: 'fishing_01', tierId: 'beginner', expectedContentVersion: 'a', expectedRevision: 1 };
/**
 * Carries the scope because `request` compares the body of a room method with the current room
 * before it sends anything.
 */
const SHOT = { ...SCOPE, seq: 1, betUnits: '1', aimX: 0, aimY: 0 };
const STEP = { ...SCOPE, kind: 'accumulator', operationId: 'a' } as const;

function setUp() {
  const authority = new ScriptedAuthority();
  const events: string[] = [];
  const onClosed = vi.fn<(reason: string) => void>();
  // A mock, so that a test can replace what happens on an event. The replacement must record the
  // event itself if `events` is still to be used.
  const onEvent = vi.fn((event: string, _body: unknown) => void events.push(event));
  const connection = new KeelConnection({
    ...authority.platform,
    url: 'ws://authority/ws',
    token: 'secret',
    games: [],
    deferEvents: true,
    onEvent,
    onClosed,
  });
  return { authority, connection, events, onEvent, onClosed };
}

async function inRoom() {
  const all = setUp();
  await all.connection.open();
  await all.connection.request('enter', GAME);
  return all;
}

/**
 * The player's own session is in the list; a state without it would be read as his absence and
 * dropped.
 */
const room = (fields: Fields = {}) => ({
  event: 'room',
  body: { ...SCOPE, players: [{ sessionId: SCOPE.sessionId }], ...fields },
});

test('the first frame authenticates, later ones carry the version, and one opening serves all callers', async () => {
  const { authority, connection } = setUp();
  // The refused request still uses up an id, since the default parameter counts `serial` up before
  // the body runs. It takes `native_1`, which is why the login below is `native_2`.
  const early = connection.request('ping', {});
  await expect(early).rejects.toThrow('CONNECTION_CLOSED');
  // Compares the promises themselves: `open` keeps the first one and hands it to later callers, so
  // no second socket is made.
  expect(connection.open()).toBe(connection.open());
  expect(await connection.open()).toMatchObject({ userId: 'user_1' });
  expect(authority.last('auth').body).toMatchObject({ id: 'native_2', token: 'secret', transport: 4 });
  expect(connection.ready).toBe(true);
});

test.each([
  [
    'an extension named twice',
    { wireExtensions: [...WIRE_EXTENSIONS, WIRE_EXTENSIONS[0]] },
    'WIRE_EXTENSIONS_REQUIRED',
  ],
  ['a missing extension', { wireExtensions: [] }, 'WIRE_EXTENSIONS_REQUIRED'],
  ['another money scale', { amountScale: 1000 }, 'FINANCE_VERSION_REQUIRED'],
])('an authority with %s is refused', async (_, fields, code) => {
  const { authority, connection, onClosed } = setUp();
  // Overrides one field of an otherwise valid login reply, so that the expected code can come from
  // that field alone.
  authority.answers.auth = { ...(authority.answers.auth as Fields), ...fields };
  await expect(connection.open()).rejects.toThrow(code);
  expect(onClosed).toHaveBeenCalledExactlyOnceWith(code);
  expect(connection.ready).toBe(false);
});

test.each([
  ['never opens', (authority: ScriptedAuthority) => authority.pass(10_000), 'AUTH_TIMEOUT'],
  ['fails', (authority: ScriptedAuthority) => authority.socket.onerror?.(), 'NETWORK_ERROR'],
  ['closes', (authority: ScriptedAuthority) => authority.socket.onclose?.(), 'CONNECTION_CLOSED'],
])('a socket that %s while opening ends the connection', async (_, act, code) => {
  const { authority, connection, onClosed } = setUp();
  authority.accepts = false;
  const opening = connection.open();
  // The handlers and the timer are already in place, because `open` runs up to the waiting for the
  // socket without a pause. 10,000 ms is the default limit.
  act(authority);
  await expect(opening).rejects.toThrow(code);
  expect(onClosed).toHaveBeenCalledExactlyOnceWith(code);
});

test('a reply reaches its caller before the events of its packet, and the packet is acknowledged last', async () => {
  const { authority, connection, onEvent } = await inRoom();
  // Lets the acknowledgements of the entry go out first, so that the count taken below stands
  // still.
  await settled();
  const order: string[] = [];
  onEvent.mockImplementation((event) => void order.push(event, `acks ${authority.acks.length}`));
  const acks = authority.acks.length;
  authority.answers.fire = undefined;
  void connection.request('fire', SHOT).then(() => order.push('reply'));
  // Reply and event share one packet. The reply settles its request while the packet is read; the
  // event waits for the deferred delivery.
  authority.push({ id: authority.last('fire').id, ok: true, body: {} }, room({ tick: 2 }));
  await settled();
  // The count seen from within the event is still the old one: the acknowledgement is sent after
  // the loop over the packet's events.
  expect(order).toEqual(['reply', 'room', `acks ${acks}`]);
  expect(authority.acks).toHaveLength(acks + 1);
});

test('states of another room, or of a room left meanwhile, are dropped and still acknowledged', async () => {
  const { authority, connection, events } = await inRoom();
  authority.push(room({ epoch: 2 }));
  // This state is valid when it is read and is queued. The reply to `leave` then clears the scope
  // before the delivery, where the state is compared once more and skipped.
  authority.push(room());
  const acks = authority.acks.length;
  const leaving = connection.request('leave', SCOPE);
  authority.push({ id: authority.last('leave').id, ok: true, body: {} });
  await leaving;
  await settled();
  expect(events).toEqual([]);
  // Three packets were pushed and not yet delivered when the count was taken: the foreign state,
  // the own one and the reply. Packets still open from the entry may add to them.
  expect(authority.acks.length - acks).toBeGreaterThanOrEqual(3);
});

test('every request is answered, refused or timed out, and a late reply does no harm', async () => {
  const { authority, connection, events } = await inRoom();
  authority.answers.snapshot = undefined;
  authority.answers.ping = 'BUSY';
  await expect(connection.request('ping', {})).rejects.toThrow('BUSY');
  const slow = connection.request('snapshot', SCOPE);
  authority.pass(10_000);
  await expect(slow).rejects.toThrow('REQUEST_TIMEOUT');
  // The id no longer belongs to a waiting request, so the reply part is passed over, while the
  // event in the same message is delivered as usual.
  authority.push({ id: authority.last('snapshot').id, ok: true, body: {}, event: 'maintenance' });
  await settled();
  expect(events).toEqual(['maintenance']);
  expect(connection.ready).toBe(true);
});

test('a closed connection fails all waiting requests with the reason and delivers nothing more', async () => {
  const { authority, connection, events, onEvent, onClosed } = await inRoom();
  await settled();
  const acks = authority.acks.length;
  // Longer than the 100 characters that `close` hands to the socket. Callers and `onClosed` get
  // all 150.
  const reason = 'X'.repeat(150);
  authority.answers.fire = undefined;
  const shot = connection.request('fire', SHOT);
  onEvent.mockImplementation((event) => {
    events.push(event);
    connection.close(reason);
  });
  authority.push({ event: 'maintenance' });
  // Queued behind the first packet, whose event closes the connection. Stopping clears the queue,
  // and the first packet isn't acknowledged either, as `applyFrame` returns before that step.
  authority.push({ event: 'maintenance' });
  await expect(shot).rejects.toThrow(reason);
  await settled();
  expect(events).toEqual(['maintenance']);
  expect(authority.acks).toHaveLength(acks);
  expect(authority.closes).toEqual([reason.slice(0, 100)]);
  expect(onClosed).toHaveBeenCalledExactlyOnceWith(reason);
  await expect(connection.open()).rejects.toThrow('CONNECTION_CLOSED');
});

test('requests outside their room, and more than 256 at a time, are refused unsent', async () => {
  const { authority, connection } = setUp();
  await connection.open();
  await expect(connection.request('fire', SHOT)).rejects.toThrow('NOT_IN_ROOM');
  await connection.request('enter', GAME);
  await expect(connection.request('fire', { ...SHOT, epoch: 2 })).rejects.toThrow('STALE_ROUTE');
  // Numbers of features start at 1, so 0 fails before a frame is encoded.
  await expect(connection.request('feature', { ...STEP, featureSeq: 0 })).rejects.toThrow('FEATURE_SEQUENCE_INVALID');

  authority.answers.fire = undefined;
  const shots = Array.from({ length: 256 }, () => connection.request('fire', SHOT));
  const sent = authority.sent.length;
  await expect(connection.request('fire', SHOT)).rejects.toThrow('CLIENT_BACKPRESSURE');
  expect(authority.sent).toHaveLength(sent);
  // The refused 257th shot was never sent, so the last `fire` is the 256th. Its answer brings the
  // waiting requests down to 255, and one more may go out.
  authority.reply(authority.last('fire'), {});
  await shots.at(-1);
  void connection.request('fire', SHOT).catch(() => {});
  expect(authority.sent).toHaveLength(sent + 1);
  // Closing rejects the 255 shots that still wait; without a handler each would be reported as an
  // unhandled rejection.
  for (const shot of shots) shot.catch(() => {});
  connection.close();
});

/**
 * Arrives as a successful reply; the refusal is in its body and names the number it confirms.
 */
const REFUSAL = { featureRejected: true, featureError: 'NO_ITEM', featureSeq: 1, featureSequenceConfirmed: true };

test('a confirmed feature refusal fails its caller alone', async () => {
  const { authority, connection } = await inRoom();
  authority.answers.feature = REFUSAL;
  const refused = connection.request('feature', { ...STEP, featureSeq: 1 });
  // The refusal is returned by `accept`, not thrown, and so it rejects the request without closing
  // the connection.
  await expect(refused).rejects.toMatchObject({ code: 'NO_ITEM', featureSeq: 1, featureSequenceConfirmed: true });
  expect(connection.ready).toBe(true);
});

test('a login that has ended takes the connection along', async () => {
  const { authority, connection, onClosed } = await inRoom();
  // Once logged in, this code is thrown again after the caller has been rejected, and `receive`
  // closes on it.
  authority.answers.fire = 'AUTH_REQUIRED';
  await expect(connection.request('fire', SHOT)).rejects.toThrow('AUTH_REQUIRED');
  expect(onClosed).toHaveBeenCalledExactlyOnceWith('AUTH_REQUIRED');
});

test.each([
  ['carries more than the refusal', { ...REFUSAL, balanceUnits: '1' }],
  ['confirms another number', { featureSeq: 2, featureSequenceConfirmed: true }],
  ['confirms nothing', {}],
])('a feature reply that %s ends the connection', async (_, reply) => {
  const { authority, connection, onClosed } = await inRoom();
  authority.answers.feature = reply;
  const operation = connection.request('feature', { ...STEP, featureSeq: 1 });
  await expect(operation).rejects.toThrow('FEATURE_SEQUENCE_ACK_INVALID');
  expect(onClosed).toHaveBeenCalledWith('FEATURE_SEQUENCE_ACK_INVALID');
});

test.each([
  ['a text message', 'hello', 'BINARY_REQUIRED'],
  ['an oversized message', new ArrayBuffer(MAX_FRAME_BYTES + 1), 'WIRE_FRAME_TOO_LARGE'],
  ['a broken message', new Uint8Array([0x81, 0xa3]), 'WIRE_PROTOCOL_INVALID'],
  ['something that is no packet', encodeFrame({ messages: 1 }), 'WIRE_PACKET_INVALID'],
])('%s ends the connection', async (_, data, code) => {
  const { authority, connection, onClosed } = setUp();
  await connection.open();
  authority.pushRaw(data);
  // Needs no waiting: the message is read, and the connection closed, within the call above.
  expect(onClosed).toHaveBeenCalledExactlyOnceWith(code);
});

test('a client that falls 32 packets behind is disconnected', async () => {
  const { authority, onClosed } = await inRoom();
  await settled();
  // The loop doesn't await, so nothing is delivered in between: 32 packets may wait, and the 33rd
  // closes the connection.
  for (let packet = 0; packet < 32; packet += 1) authority.push(room());
  expect(onClosed).not.toHaveBeenCalled();
  authority.push(room());
  expect(onClosed).toHaveBeenCalledWith('CLIENT_PRESENTATION_BACKPRESSURE');
});

const KICK = { userId: 'user_1', phase: 'settled', settlement: { sessionId: SCOPE.sessionId } };

test('a removal by the house waits for the shots that are out', async () => {
  const { authority, connection } = await inRoom();
  authority.answers.fire = undefined;
  const shot = connection.request('fire', SHOT);
  const removal = connection.settleAdministrative(KICK);
  await expect(connection.settleAdministrative(KICK)).rejects.toThrow('FINANCE_ADMIN_DUPLICATE');
  expect(connection.scope).toEqual(SCOPE);
  // The reply is booked first, and the same `receive` then finds no room request waiting and
  // completes the removal.
  authority.reply(authority.last('fire'), { balanceUnits: '5' });
  await shot;
  expect(await removal).toEqual(SCOPE);
  expect(connection.scope).toBeUndefined();
  // With the scope gone the same notice fails the first check, and no longer the one for
  // duplicates.
  await expect(connection.settleAdministrative(KICK)).rejects.toThrow('FINANCE_ADMIN_SCOPE_INVALID');
});

test('a money reply of another session ends the connection', async () => {
  const { authority, connection, onClosed } = await inRoom();
  authority.answers.fire = { sessionId: 'session_2' };
  // The caller is rejected with the very error that closes the connection, so he needn't wait for
  // `onClosed`.
  await expect(connection.request('fire', SHOT)).rejects.toThrow('FINANCE_SESSION_MISMATCH');
  expect(onClosed).toHaveBeenCalledWith('FINANCE_SESSION_MISMATCH');
});
