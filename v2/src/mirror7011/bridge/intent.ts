/*
 * Turns a command from the game's page into a message for its server. `mirror7011Intent` insists
 * on an authority init, finds the command's reader in `COMMANDS`, and lets it check the raw fields
 * and give back those that pass. A command without a reader is refused. Room, epoch and session
 * come from the init, not from the page's fields.
 */
import { fail, isRecord, requireValue, type Fields } from '../../primitives';
import { pick } from '../../projection/pick';
import { assertMirror7011Public } from '../public-data';
import { requireAuthority, type Mirror7011BridgeInit, type Mirror7011Init } from './init';
import { INT32, integer, jsonField } from './values';

/** A request of the hosted game to its server, as its page posts it. */
export interface Mirror7011BridgeIntent {
  type: 'mirror7011.intent';
  protocol: 1;
  roomId: string;
  epoch: number;
  /** The same for repeats of the request only. */
  operationId: string;
  command: string;
  fields: Fields;
}

/**
 * `checkShot` checks these four, and both `fire` and `hit` pass them on, so a name added here
 * needs a check there.
 */
const SHOT = ['iPlayerID', 'iBet', 'iBulletID', 'iBulletType'];
const TARGETS: readonly unknown[] = ['TI_01', 'TI_02', 'TI_03', 'TI_05', 'TI_06', 'TI_07'];
/** The game sends its degrees times 100. */
const FULL_TURN = 36_000;

/** What passes of each request, once it is checked. */
const COMMANDS = new Map<string, (raw: Fields, init: Mirror7011BridgeInit) => Fields>([
  ['EV_GS_FIRE', fire],
  ['EV_GS_HIT', hit],
  ['EV_GS_QUICK_LOGIN', ({ iRoomType }) => ({ iRoomType: integer(iRoomType, 0, 2) })],
  ['EV_GS_LOGOUT', ({ type = 0 }) => ({ type: integer(type, 0, 20) })],
  ['gameLogin', () => ({})],
  ['GEN_HEARTBEAT', () => ({})],
]);

export function mirror7011Intent(
  init: Mirror7011Init,
  sequence: number,
  command: string,
  raw: unknown,
): Mirror7011BridgeIntent {
  requireAuthority(init);
  integer(sequence, 1);
  assertMirror7011Public(raw);
  const read = COMMANDS.get(command) ?? fail('MIRROR7011_COMMAND_NOT_ENABLED');
  const { roomId, epoch, userId, commandSessionId } = init;
  // User u1 in session s1 with sequence 4 gives 7011:u1:s1:4. The caller has to keep the sequence
  // when it repeats a request and take a new one otherwise.
  const operationId = `7011:${userId}:${commandSessionId}:${sequence}`;
  // Raw data that isn't a record counts as empty. Commands without required fields still pass, but
  // a shot fails at its player id.
  const fields = read(isRecord(raw) ? raw : {}, init);
  return { type: 'mirror7011.intent', protocol: 1, roomId, epoch, operationId, command, fields };
}

/**
 * A turn of 45 degrees arrives as 4500, and a full turn either way is the limit. The extra data is
 * parsed only to check it and goes on as the text it was.
 */
function fire(raw: Fields, init: Mirror7011BridgeInit): Fields {
  checkShot(raw, init);
  integer(raw.iRotation, -FULL_TURN, FULL_TURN);
  integer(raw.iTargetSN, 0, INT32);
  jsonField(raw.sExtraData);
  return pick(raw, [...SHOT, 'iRotation', 'iTargetSN', 'sExtraData']);
}

function hit(raw: Fields, init: Mirror7011BridgeInit): Fields {
  checkShot(raw, init);
  // The parsed target serves the checks below; the server still gets the original text.
  const target = jsonField(raw.sTargetInfo);
  jsonField(raw.sBulletInfo);
  jsonField(raw.sExtraData);
  requireValue(TARGETS.includes(target.targetType), 'MIRROR7011_TARGET_TYPE');
  integer(target.targetId, 0, 301);
  integer(target.targetSN, 0, INT32);
  return pick(raw, [...SHOT, 'sTargetInfo', 'sBulletInfo', 'sExtraData']);
}

function checkShot({ iPlayerID, iBet, iBulletID, iBulletType }: Fields, init: Mirror7011BridgeInit): void {
  requireValue(iPlayerID === init.playerId, 'MIRROR7011_PLAYER_MISMATCH');
  integer(iBet, 1, INT32);
  integer(iBulletID, 0, INT32);
  // Being within 0 to 13 isn't enough: with [0, 11] enabled, type 5 passes `integer` but is
  // refused on the next line.
  const isEnabled = init.enabledBullets.includes(integer(iBulletType, 0, 13));
  requireValue(isEnabled, 'MIRROR7011_BULLET_NOT_AUTHORIZED');
}
