/*
 * Checks the border between a game's frame and its parent: that requests are sent and delivered
 * once, refused by the right code, dropped from a full cache and stopped by closing. The remaining
 * tests call the checks of public data, replies and world descriptors directly. Requests are built
 * by one helper from a valid intent, of which a case replaces single fields.
 */
import { expect, test } from 'vitest';
import type { MirrorMarlRequest } from '../records';
import { WORLD_VERSIONS } from '../sources';
import { BOUNDS } from '../world/bounds';
import { MirrorMarlParentRequests } from './MirrorMarlParentRequests';
import { assertMirrorMarlPublic } from './public-data';
import { checkMirrorMarlReply } from './reply-check';
import { checkMirrorMarlWorldDescriptor } from './world-check';

const NONCE = 'aB'.repeat(16);
/**
 * The given fields are spread last, so they win over the defaults. A string serial allows
 * spellings that a number can't have, such as "06".
 */
const intent = (serial: number | string, fields: object = {}) => ({
  type: 'mirrorMarl.request',
  operationId: `marl:${NONCE}:${serial}`,
  socketId: 1,
  service: 21,
  cmd: 8,
  body: { multi: 100 },
  ...fields,
});
const answer = async () => ({ messages: [] });

test('a frame asks once, however often it repeats itself', async () => {
  const requests = new MirrorMarlParentRequests('release_1');
  const sent: MirrorMarlRequest[] = [];
  const send = async (request: MirrorMarlRequest) => {
    sent.push(request);
    return { messages: [], balance: 7 };
  };
  const scope = { roomId: 'r1', sessionId: 's1', epoch: 1 };
  const first = requests.execute(intent(1), send, scope);
  // Asked before the first has settled, so the repeat shares the pending entry: one is pending,
  // not two.
  const repeat = requests.execute(intent(1), send, scope);
  expect([requests.pending, requests.takeDelivery(`marl:${NONCE}:1`)]).toEqual([1, false]);
  // The sender also returned a balance; the checked reply no longer holds it.
  expect(await Promise.all([first, repeat])).toEqual([{ messages: [] }, { messages: [] }]);
  expect(sent).toEqual([
    { templateId: 'release_1', operationId: `marl_${NONCE}_1`, service: 21, cmd: 8, body: { multi: 100 }, scope },
  ]);
  expect([1, 2].map(() => requests.takeDelivery(`marl:${NONCE}:1`))).toEqual([true, false]);
});

// Each case follows a settled request with serial 5. Serial 6 keeps a case clear of the rule on
// old serials, so that the code expected is that of its own fault; 5 with another command is a
// conflict, and 4 comes too late.
test.each([
  ['other content', intent(5, { cmd: 9 }), 'REQUEST_CONTENT_CONFLICT'],
  ['an older serial', intent(4), 'REQUEST_EXPIRED'],
  ['another frame', intent(6, { operationId: `marl:${'0'.repeat(32)}:6` }), 'REQUEST_INSTANCE'],
  ['a leading zero', intent('06'), 'REQUEST_ID'],
  ['an unknown connection', intent(6, { socketId: 33 }), 'REQUEST_ID'],
  ['a command out of range', intent(6, { cmd: 512 }), 'REQUEST_COMMAND'],
  ['a list for a body', intent(6, { body: [] }), 'REQUEST_BODY'],
  ['a third key in the stamp', intent(6, { clientWorld: { version: '', pathCatalogHash: '', a: 1 } }), 'WORLD_STAMP'],
  ['a credential', intent(6, { body: { a: [{ Password: 1 }] } }), 'SECRET_IN_BRIDGE'],
])('%s is refused', async (_, wrong, code) => {
  const requests = new MirrorMarlParentRequests('release_1');
  await requests.execute(intent(5), answer);
  await expect(requests.execute(wrong, answer)).rejects.toThrow(`MIRROR_MARL_${code}`);
});

test('a full cache gives up what has settled, and refuses while nothing has', async () => {
  const requests = new MirrorMarlParentRequests('release_1', 2);
  // Each call of the slow sender overwrites this, so in the end it resolves the second request,
  // and the first stays pending for the rest of the test.
  let finish = (_: object) => {};
  const slow = () => new Promise<object>((resolve) => (finish = resolve));
  const first = requests.execute(intent(1), slow);
  const second = requests.execute(intent(2), slow);
  await expect(requests.execute(intent(3), answer)).rejects.toThrow('MIRROR_MARL_REQUEST_BUSY');
  finish({ messages: [] });
  await second;
  // The cache holds two. Serial 2 has settled and makes room for 3, though 1 is older but still
  // pending.
  await requests.execute(intent(3), answer);
  // Serial 2 was never delivered; it is false here because its entry is gone.
  expect(requests.takeDelivery(`marl:${NONCE}:2`)).toBe(false);
  requests.close();
  expect(requests.pending).toBe(0);
  await expect(requests.execute(intent(4), answer)).rejects.toThrow('MIRROR_MARL_CONTEXT_CLOSED');
  void first;
});

test('nothing is sent when the room closes in the same turn', async () => {
  const requests = new MirrorMarlParentRequests('release_1');
  let sent = 0;
  // The call returns before anything is sent, which leaves the close below time to stop it.
  const reply = requests.execute(intent(1), async () => ({ messages: [], sent: ++sent }));
  requests.close();
  await expect(reply).rejects.toThrow('MIRROR_MARL_CONTEXT_CLOSED');
  expect(sent).toBe(0);
});

test('the border lets a secret word pass as a value only', () => {
  // Only keys count: the same words inside a string pass, while a key is caught in any nested list
  // and in capitals.
  assertMirrorMarlPublic({ hint: 'password: "token":' });
  expect(() => assertMirrorMarlPublic({ list: [{ SESSIONID: 1 }] })).toThrow('MIRROR_MARL_SECRET_IN_BRIDGE');
  expect(() => assertMirrorMarlPublic(undefined)).toThrow('MIRROR_MARL_PAYLOAD_SIZE');
  expect(() => checkMirrorMarlReply({})).toThrow('MIRROR_MARL_MESSAGES');
});

test.each([
  ['its own world', {}, undefined],
  ['a wider world', { bounds: { ...BOUNDS, maxX: 1601 } }, 'MIRROR_MARL_WORLD_DESCRIPTOR'],
  ["another game's version", { sourceId: 5004 }, 'MIRROR_MARL_WORLD_DESCRIPTOR'],
  ['an upper-case hash', { pathCatalogHash: 'A'.repeat(64) }, 'MIRROR_MARL_WORLD_STAMP'],
])('a client meets %s', (_, fields, code) => {
  // A valid world of game 5001. A changed source id alone makes it fail, since the version still
  // belongs to 5001.
  const world = {
    schema: 'mirror-marl-world-v1',
    sourceId: 5001,
    version: WORLD_VERSIONS[5001],
    pathCatalogHash: 'a'.repeat(64),
    coordinate: 'x-right-y-up',
    bounds: BOUNDS,
    ...fields,
  };
  if (code) expect(() => checkMirrorMarlWorldDescriptor(world)).toThrow(code);
  else expect(checkMirrorMarlWorldDescriptor(world)).toEqual(world);
});
