/*
 * Drives the socket through its public calls against a scripted authority and reads what comes out
 * of its four callbacks as one ordered list. The catalogue comes from a stubbed fetch, so an
 * opening can fail before there is a connection or after. Most tests await `settled` before they
 * look, since opening and replies are asynchronous. One test calls `localReply` directly with a
 * stub gateway.
 */
import { expect, test } from 'vitest';
import { DomainError } from '../../src/primitives';
import { localReply } from './gateway/local-reply';
import { KeelPlayerApi } from './KeelPlayerApi';
import { originalKeelLatency, OriginalKeelSocket } from './OriginalKeelSocket';
import { catalogue } from './testing/catalogue';
import { ScriptedAuthority, settled } from './testing/ScriptedAuthority';

function setUp(catalog: object = catalogue('fishing_01')) {
  const authority = new ScriptedAuthority();
  const api = new KeelPlayerApi(
    () => '',
    async () => ({ ok: true, status: 200, json: async () => catalog }),
  );
  // The constructor has already started the opening, yet the callbacks set below are in time:
  // `onopen` can run only after an await.
  const socket = new OriginalKeelSocket('ws://page/ws', 'secret', api, authority.platform);
  const events: unknown[] = [];
  socket.onopen = () => events.push('open');
  socket.onerror = () => events.push('error');
  socket.onclose = ({ reason }) => events.push(`close ${reason}`);
  socket.onmessage = ({ data }) => events.push(data);
  return { authority, api, socket, events };
}

test('it opens by itself, answers local requests and closes once', async () => {
  const { authority, socket, events } = setUp();
  expect(() => socket.send('{}')).toThrow('CONNECTION_CLOSED');
  await settled();
  authority.answers.ping = { pong: true };
  expect(await originalKeelLatency(socket)).toBe(0);
  socket.send('{"id":"auth_1","method":"auth","token":"x"}');
  // This passes the checks in `send`, so the refusal arrives as a reply with its id and not as a
  // throw.
  socket.send('{"id":"rpc_2","v":2,"method":"room.dance"}');
  await settled();
  authority.answers.enter = undefined;
  // Still unanswered when the socket closes, so the list below holds nothing for `rpc_3`.
  socket.send('{"id":"rpc_3","v":2,"method":"room.enter","body":{"productId":"fishing_01","roomTypeId":"beginner"}}');
  socket.close(1000, 'REQUEST_TIMEOUT');
  socket.close();
  await settled();
  expect(events).toMatchObject([
    'open',
    { id: 'auth_1', ok: true, body: { userId: 'user_1' } },
    { id: 'rpc_2', ok: false, error: 'KEEL_SOURCE_ADAPTER_PENDING' },
    'close REQUEST_TIMEOUT',
  ]);
  expect(authority.closes).toEqual(['REQUEST_TIMEOUT']);
});

// Each row breaks one condition of `send`. The last is a valid request of 26 characters, filled up
// with spaces to one more than the limit.
test.each([
  ['a number for an id', '{"id":1,"v":2,"method":"room.leave"}'],
  ['no version', '{"id":"1","method":"room.leave"}'],
  ['65537 characters', '{"id":"1","method":"auth"}'.padEnd(65537)],
])('a request with %s is refused', async (_, text) => {
  const { socket } = setUp();
  await settled();
  expect(() => socket.send(text)).toThrow('KEEL_LOCAL_REQUEST_INVALID');
  // Exactly 65536 characters still pass, as JSON allows trailing spaces and `auth` needs no
  // version.
  expect(() => socket.send('{"id":"1","method":"auth"}'.padEnd(65536))).not.toThrow();
});

test('only a consumed feature refusal says so, and replies carry the room clock', async () => {
  const refusal = Object.assign(new DomainError('NO_ITEM'), { featureSequenceConfirmed: true });
  const gateway = {
    room: { at: 5 },
    answer: (method: string) => (method === 'room.leave' ? Promise.resolve({}) : Promise.reject(refusal)),
  };
  expect(await localReply(gateway, '1', 'room.feature', {})).toEqual({
    id: '1',
    ok: false,
    error: 'NO_ITEM',
    featureSequenceConfirmed: true,
  });
  // The same error object carries the flag, but only `room.feature` passes it on.
  expect(await localReply(gateway, '2', 'room.fire', {})).toEqual({ id: '2', ok: false, error: 'NO_ITEM' });
  expect(await localReply(gateway, '3', 'room.leave', {})).toEqual({ id: '3', ok: true, body: {}, serverNow: 5 });
});

test('an opening that fails before there is a connection tells error, then close', async () => {
  const { events } = setUp({ schema: 2 });
  await settled();
  expect(events).toEqual(['error', 'close KEEL_CATALOG_INVALID']);
});

// The connection reports its end through `onClosed` before the opening fails, so there is no
// `error` event.
test('a connection that ends by itself closes the socket with its reason', async () => {
  const { authority, events } = setUp();
  authority.answers.auth = {};
  await settled();
  expect(events).toEqual(['close WIRE_EXTENSIONS_REQUIRED']);
});
