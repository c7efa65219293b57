/*
 * Tests the border between the game's frame and the room from both sides: requests going in,
 * replies coming out, and the check of plain data that both use. The refusals are tables of one
 * bad input and the end of its error code. Many inputs stand just beyond a limit, so a changed
 * limit shows here.
 */
import { expect, test } from 'vitest';
import type { MirrorCorvoRequest } from '../records';
import { MirrorCorvoParentRequests } from './MirrorCorvoParentRequests';
import { assertMirrorCorvoPublic } from './public-data';
import { checkMirrorCorvoReply } from './reply-check';

/**
 * 32 lower-case hex digits, as the operation id needs.
 */
const NONCE = 'ab'.repeat(16);
/**
 * A good intent; `fields` come last and so replace what a test wants to spoil.
 */
const intent = (serial: number | string, fields: object = {}) => ({
  type: 'mirrorCorvo.request',
  operationId: `corvo_${NONCE}_${serial}`,
  socketId: 1,
  kind: 'extension',
  command: 'EV_GS_FIRE',
  body: { bulletID: '7' },
  ...fields,
});
const scope = { roomId: 'room_1', sessionId: 'session_1', epoch: 1 };

test("the frame's request reaches the room as the room knows it", async () => {
  const requests = new MirrorCorvoParentRequests('release_1');
  const sent: MirrorCorvoRequest[] = [];
  const send = async (request: MirrorCorvoRequest) => {
    sent.push(request);
    // `balance` is there to be dropped: the reply check passes on only the fields it knows.
    return { messages: [{ kind: 'login' }], scope, balance: 7 };
  };
  expect(await requests.execute(intent(1), send, scope)).toEqual({ messages: [{ kind: 'login' }], scope });
  const { operationId, kind, command, body } = intent(1);
  // `type` and `socketId` stay behind, while the template id and the scope are added.
  expect(sent).toEqual([{ templateId: 'release_1', operationId, kind, command, body, scope }]);
});

// Each row spoils one field, so nothing else can be the cause of the refusal.
test.each([
  ['upper-case digits', { operationId: `corvo_${'AB'.repeat(16)}_1` }, 'REQUEST_ID'],
  ['serial 0', { operationId: `corvo_${NONCE}_0` }, 'REQUEST_ID'],
  ['a third connection', { socketId: 3 }, 'REQUEST_ID'],
  ['a login of another name', { kind: 'login' }, 'REQUEST_COMMAND'],
  ['a command with a dot', { command: 'a.b' }, 'REQUEST_COMMAND'],
  ['a list for a body', { body: [] }, 'REQUEST_BODY'],
])('%s is refused', async (_, fields, code) => {
  const requests = new MirrorCorvoParentRequests('release_1');
  await expect(requests.execute(intent(1, fields), async () => ({}))).rejects.toThrow(`MIRROR_CORVO_${code}`);
});

/**
 * So many lists around a 1: nested(2) is [[1]].
 */
const nested = (levels: number): unknown => (levels === 0 ? 1 : [nested(levels - 1)]);

test('plain data crosses the border', () => {
  // Inside the outer list the 1 of nested(31) lies at depth 32, the deepest allowed. "password"
  // passes as a value, and `tokens` as a key that only resembles a private one.
  assertMirrorCorvoPublic([nested(31), 0.5, null, 'password', { tokens: 1 }]);
});

// `JSON.parse` makes `__proto__` a field of its own, where a literal would set the prototype. The
// 100,000 zeros are one value too many because their list counts as well, and the long text goes
// over by its two quotes.
test.each([
  ['a session id', { a: [{ SessionId: 1 }] }, 'PRIVATE_FIELD'],
  ['a way to a prototype', JSON.parse('{"__proto__":{}}'), 'PRIVATE_FIELD'],
  ['a whole number that is not exact', [2 ** 53], 'NUMBER'],
  ['no number', [Number.NaN], 'NUMBER'],
  ['a date', [new Date()], 'DATA_TYPE'],
  ['a field without a value', { a: undefined }, 'DATA_TYPE'],
  ['33 levels', nested(33), 'DATA_LIMIT'],
  ['too many values', Array(100_000).fill(0), 'DATA_LIMIT'],
  ['too long a text', 'x'.repeat(2 ** 21), 'DATA_LIMIT'],
])('%s does not cross the border', (_, value, code) => {
  expect(() => assertMirrorCorvoPublic(value)).toThrow(`MIRROR_CORVO_${code}`);
});

test.each([
  ['a list of 1025', { messages: Array(1025).fill({ kind: 'ping' }) }, 'MESSAGES'],
  ['an unknown kind', { messages: [{ kind: 'push' }] }, 'MESSAGE'],
  ['no epoch', { messages: [], scope: { ...scope, epoch: 0 } }, 'REPLY_SCOPE'],
])('a reply with %s is refused', (_, reply, code) => {
  // Called directly, since the check throws at once and needs no request around it.
  expect(() => checkMirrorCorvoReply(reply)).toThrow(`MIRROR_CORVO_${code}`);
});
