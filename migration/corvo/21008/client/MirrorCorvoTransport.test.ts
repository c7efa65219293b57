/*
 * Runs the transport against the shared game server library and looks at both directions: the
 * requests it posts, and the events its listeners hear. Most of it is about limits, such as what
 * is refused, which numbers are used up, and what happens once a connection is lost or the
 * transport has ended.
 */
import { expect, test } from 'vitest';
import type { MirrorCorvoMessage } from '../../../../v2/src/mirror-corvo/records';
import type { Fields } from '../../../../v2/src/primitives';
import { GSX, type GSXObject } from '../../../shared/game-server';
import { createMirrorCorvoGameServer, toGsx } from './MirrorCorvoTransport';

const NONCE = 'ab'.repeat(16);

function connected() {
  const posted: Fields[] = [];
  const transport = createMirrorCorvoGameServer(GSX, (message) => posted.push(message), NONCE);
  const line = new transport.GameServer();
  // The line counts as connected at once, so tests can send without waiting for the connection
  // event.
  line.connect();
  return { transport, line, posted };
}

const heard = (line: ReturnType<typeof connected>['line'], event: string) => {
  const events: Fields[] = [];
  line.addEventListener(event, (body) => events.push(body));
  return events;
};

test('a request leaves with a number of its own, and nothing of what the game signs in with', () => {
  const { line, posted } = connected();
  // Neither field turns up below, because the transport builds the login body itself.
  line.send(Object.assign(new GSX.LoginRequest(), { userName: 'me', password: 'secret' }));
  const params = new GSX.GSXObject();
  params.putLong('roomIndex', 1);
  line.send(new GSX.ExtensionRequest('EV_GS_JOIN_FISHING', params));
  expect(posted).toEqual([
    {
      type: 'mirrorCorvo.request',
      socketId: 1,
      operationId: `corvo_${NONCE}_1`,
      kind: 'login',
      command: 'login',
      body: { gameId: 21008, geometryVersion: 'corvo-expanded-edge-v2' },
    },
    {
      type: 'mirrorCorvo.request',
      socketId: 1,
      operationId: `corvo_${NONCE}_2`,
      kind: 'extension',
      command: 'EV_GS_JOIN_FISHING',
      body: { roomIndex: 1 },
    },
  ]);
});

test('what is refused uses up no number', () => {
  const { line, posted } = connected();
  const secret = new GSX.GSXObject();
  // The capital letter doesn't get the name past the check.
  secret.putUtfString('Password', 'x');
  expect(() => line.send(new GSX.ExtensionRequest('A', secret))).toThrow('MIRROR_CORVO_PRIVATE_FIELD');
  expect(() => line.send(new GSX.ExtensionRequest('a-b'))).toThrow('MIRROR_CORVO_COMMAND');
  expect(() => line.send({})).toThrow('MIRROR_CORVO_REQUEST_UNSUPPORTED');
  // The three refusals threw before the serial was raised, so this request is still number 1.
  line.send(new GSX.ExtensionRequest('A'));
  expect(posted.map(({ operationId }) => operationId)).toEqual([`corvo_${NONCE}_1`]);
});

test('values keep their types on the first level; what lies deeper comes as JSON', () => {
  // One value for each branch of toGsx; null is no string, boolean or number, so it comes out as
  // the text 'null'.
  const body = { a: 1, b: 2.5, c: true, d: 'x', e: null, f: [1], g: { h: 1 } };
  const values = toGsx(GSX, body);
  expect(values.getKeysArray().map((key) => values.get(key))).toEqual([1, 2.5, true, 'x', 'null', '[1]', '{"h":1}']);
});

test('answers come to the listeners of the connection that has asked, until it is lost', () => {
  const { transport, line } = connected();
  const [answers, losses] = [heard(line, GSX.GSXEvent.EXTENSION_RESPONSE), heard(line, GSX.GSXEvent.CONNECTION_LOST)];
  const answer: MirrorCorvoMessage = { kind: 'extension', command: 'LobbyInfo', body: { testMode: false } };
  // No connection has the number 2, so nobody hears this one.
  transport.receive(2, [answer]);
  // The second answer comes after the loss in the same list and finds no connection any more, so
  // one answer is heard in all.
  transport.receive(1, [answer, { kind: 'lost' }, answer]);
  expect(answers.map(({ cmd, params }) => [cmd, (params as GSXObject).get('testMode')])).toEqual([
    ['LobbyInfo', false],
  ]);
  expect([losses.length, transport.active]).toEqual([1, 0]);
  expect(() => line.send(new GSX.LoginRequest())).toThrow('MIRROR_CORVO_SOCKET_CLOSED');
});

test('two connections at a time, and none after the end', () => {
  const { transport, line } = connected();
  new transport.GameServer();
  expect(() => new transport.GameServer()).toThrow('MIRROR_CORVO_SOCKET_LIMIT');
  // Gives its place back, so that another connection fits within the two.
  line.disconnect();
  // The refused connection had already taken number 3.
  expect(new transport.GameServer().socketId).toBe(4);
  transport.dispose();
  expect(() => new transport.GameServer()).toThrow('MIRROR_CORVO_SOCKET_LIMIT');
});
