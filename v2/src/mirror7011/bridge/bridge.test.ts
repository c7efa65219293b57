/*
 * Checks both directions of the bridge: what the game sends must become a clean-cut intent, and
 * what the authority sends must pass validation and then the gate. Small builders make valid
 * messages, and each case overrides the one thing it is about. A refusal is recognised by its
 * code, so a case fails if another check refuses the message first.
 */
import { expect, test } from 'vitest';
import type { Fields } from '../../primitives';
import { Mirror7011EventGate, mirror7011Intent, validateMirror7011Authority, validateMirror7011Init } from './index';

/**
 * Overrides come last and win. One set to undefined replaces the default, which is how a case
 * leaves out the contract.
 */
const opening = (fields: object = {}) => ({
  type: 'mirror7011.init',
  protocol: 1,
  mode: 'authority',
  authorityContract: 'mirror7011-authority-v1',
  roomId: 'room_1',
  epoch: 2,
  userId: 'u1',
  playerId: 7,
  displayName: 'Player',
  commandSessionId: 'c1',
  creditScale: 1000,
  enabledBullets: [0, 5],
  ...fields,
});
const init = validateMirror7011Init(opening());
const preview = validateMirror7011Init(opening({ mode: 'preview' }));

// The builder still passes the room, the player and the rest along with the mode, so this shows
// that validation drops them.
test('a preview learns nothing of the room', () => {
  expect(preview).toEqual({ type: 'mirror7011.init', protocol: 1, mode: 'preview' });
});

// Each row spoils a single field. 2 ** 31 is one more than a signed 32-bit integer can hold; [0,
// 0] is refused for its duplicate, [7] for its unknown type.
test.each([
  [{ protocol: 2 }, 'INIT'],
  [{ authorityContract: undefined }, 'AUTHORITY_CONTRACT_REQUIRED'],
  [{ displayName: 'x'.repeat(65) }, 'STRING'],
  [{ playerId: 2 ** 31 }, 'INTEGER'],
  [{ creditScale: 10000 }, 'SOURCE_CREDIT_SCALE_1000'],
  [{ enabledBullets: [0, 0] }, 'ENABLED_BULLETS'],
  [{ enabledBullets: [7] }, 'ENABLED_BULLETS'],
])('an init with %o is refused', (fields, code) => {
  expect(() => validateMirror7011Init(opening(fields))).toThrow(`MIRROR7011_${code}`);
});

const shot = { iPlayerID: 7, iBet: 10, iBulletID: 3, iBulletType: 0, sExtraData: '{}' };
const fire = { ...shot, iRotation: -4500, iTargetSN: 0 };
/**
 * A string, since the target travels as JSON inside the fields.
 */
const target = (fields: object = {}) => JSON.stringify({ targetType: 'TI_01', targetId: 5, targetSN: 9, ...fields });
const hit = { ...shot, sTargetInfo: target(), sBulletInfo: '{}' };

test.each([
  ['EV_GS_FIRE', fire, fire],
  ['EV_GS_HIT', hit, hit],
  ['EV_GS_LOGOUT', {}, { type: 0 }],
  ['gameLogin', { name: 'x' }, {}],
])('%s becomes an intent without what nobody asked for', (command, raw, fields) => {
  // The additional `other` must vanish from every intent. The operation's id joins the user 'u1',
  // the session 'c1' and the number 12, so the same number in another session gives another id.
  const intent = mirror7011Intent(init, 12, command, { ...raw, other: 1 });
  expect(intent).toMatchObject({ roomId: 'room_1', epoch: 2, operationId: '7011:u1:c1:12', command });
  expect(intent.fields).toEqual(fields);
});

// Type 11 fails because the init enables only 0 and 5. 'constructor' is a name that plain objects
// inherit, so a careless lookup of commands would find something under it.
test.each([
  ['EV_GS_FIRE', { ...fire, iPlayerID: 8 }, 'PLAYER_MISMATCH'],
  ['EV_GS_FIRE', { ...fire, iBulletType: 11 }, 'BULLET_NOT_AUTHORIZED'],
  ['EV_GS_FIRE', { ...fire, iRotation: 36_001 }, 'INTEGER'],
  ['EV_GS_FIRE', { ...fire, sExtraData: '{"password":1}' }, 'SECRET_IN_BRIDGE'],
  ['EV_GS_FIRE', { ...fire, sExtraData: '5' }, 'JSON_OBJECT'],
  ['EV_GS_HIT', { ...hit, sTargetInfo: target({ targetType: 'TI_04' }) }, 'TARGET_TYPE'],
  ['EV_GS_HIT', { ...hit, sTargetInfo: target({ targetId: 302 }) }, 'INTEGER'],
  ['constructor', {}, 'COMMAND_NOT_ENABLED'],
])('%s with %o is refused', (command, raw, code) => {
  expect(() => mirror7011Intent(init, 1, command, raw)).toThrow(`MIRROR7011_${code}`);
  // The same bad input gives a different code in a preview: the mode is checked before the command
  // and its fields.
  expect(() => mirror7011Intent(preview, 1, command, raw)).toThrow('MIRROR7011_PREVIEW_NO_GAMEPLAY');
});

/**
 * `others` replaces parts of the envelope, such as the epoch, while `fields` is what the command
 * carries.
 */
const message = (channel: string, command: string, fields: unknown, others: Fields = {}) => ({
  type: 'mirror7011.authority',
  protocol: 1,
  roomId: 'room_1',
  epoch: 2,
  sequence: 1,
  eventId: 'e1',
  channel,
  command,
  fields,
  ...others,
});
const seat = { id: 7, cb: 100, uid: 'u1' };
const login = (seats: object, fields: object = {}) => ({
  bLogInSuccess: true,
  bStreamer: false,
  llTurn: 0,
  iRoomType: 1,
  iMinBet: 1,
  iMaxBet: 10,
  sRoomView: JSON.stringify(seats),
  ...fields,
});
const result = (fields: object = {}) => ({
  playerId: 7,
  bulletId: 3,
  creditBalance: 90,
  spinRequest: { targetInfo: '{}' },
  ...fields,
});
/**
 * The rows are stringified, so a property set to undefined disappears from them altogether.
 */
const entity = (rows: unknown[]) => ({ entity: JSON.stringify(rows), ts: 5 });

// The sync has one shot without a result and one with a total, as both are valid. The null entry
// passes because the entries of 'EV_SG_FIRE' aren't looked into.
test.each([
  message('extension', 'EV_SG_LOGIN', login({ 0: seat, 2: { ...seat, id: 8 } })),
  message('public', 'EV_SG_SYNC', entity([result(), result({ spinResult: { mechanismResult: { totalWin: 5 } } })])),
  message('public', 'EV_SG_FIRE', entity([null])),
  message('transport', 'login', { playerId: 7 }),
])('the game may hear $command', (event) => {
  // `toBe` asks for the same object, not an equal one.
  expect(validateMirror7011Authority(init, event)).toBe(event);
});

// The login with iMaxBet 0 falls below its iMinBet of 1. The one with seat 3 does hold the
// player's own seat, so only the number of the seat can be at fault.
test.each([
  [message('public', 'EV_SG_TURN', { llTurn: 1 }, { epoch: 1 }), 'SCOPE'],
  [message('public', 'EV_SG_TURN', []), 'FIELDS'],
  [message('public', 'EV_SG_LOGIN', login({ 0: seat })), 'AUTHORITY_CHANNEL'],
  [message('extension', 'EV_SG_LOGIN', login({ 0: seat }, { bStreamer: true })), 'ROOM_LOGIN'],
  [message('extension', 'EV_SG_LOGIN', login({ 0: seat }, { iMaxBet: 0 })), 'INTEGER'],
  [message('extension', 'EV_SG_LOGIN', login({ 0: seat, 3: seat })), 'THREE_SEATS'],
  [message('extension', 'EV_SG_LOGIN', login({ 0: { ...seat, id: 8 } })), 'OWN_SEAT_REQUIRED'],
  [message('public', 'EV_SG_FIRE', entity(Array(129).fill({}))), 'EVENT_ARRAY'],
  [message('public', 'EV_SG_SYNC', entity([result({ spinRequest: undefined })])), 'SPIN_REQUEST'],
  [message('public', 'EV_SG_SYNC', entity([result({ spinResult: {} })])), 'RESULT_CONTRACT'],
])('the game never hears %#: %s', (event, code) => {
  expect(() => validateMirror7011Authority(init, event)).toThrow(`MIRROR7011_${code}`);
});

test('the gate lets events through in order, each once', () => {
  const gate = new Mirror7011EventGate();
  const accept = (sequence: number, eventId = `e${sequence}`) => gate.accept({ sequence, eventId });
  // The third call has the right sequence but a known id, so it is a repeat and the revision stays
  // at 1. That makes 3 a gap in the next step.
  expect([accept(1), accept(1), accept(2, 'e1'), gate.revision]).toEqual([true, false, false, 1]);
  expect(() => accept(3)).toThrow('MIRROR7011_AUTHORITY_GAP');
  // Starts at 2 because the failed call has changed nothing. Afterwards the gate remembers 4096
  // ids, 'e1' to 'e4096', which is all it has room for.
  for (let sequence = 2; sequence <= 4096; sequence += 1) accept(sequence);
  // 'e1' is still known at first. Accepting 'e4097' pushes it out, so the same id then passes with
  // sequence 4098.
  expect([accept(4097, 'e1'), accept(4097), accept(4098, 'e1')]).toEqual([false, true, true]);
});
