/*
 * Decides whether a message may reach the hosted game, and fails with a code when it may not. The
 * envelope is checked first: room and epoch, numbering, and whether the command belongs to its
 * channel. Only then does a command's own check, if it has one, look into the fields. Whether the
 * sequence follows the previous one is not judged here, since nothing is remembered between calls.
 */
import { isRecord, requireValue, type Fields } from '../../primitives';
import { assertMirror7011Public } from '../public-data';
import { requireAuthority, type Mirror7011BridgeInit, type Mirror7011Init } from './init';
import { integer, jsonField, text } from './values';

/** A message of the authority to the hosted game, in the words of the game's own server. */
export interface Mirror7011AuthorityEvent {
  type: 'mirror7011.authority';
  protocol: 1;
  roomId: string;
  epoch: number;
  sequence: number;
  eventId: string;
  channel: 'public' | 'extension' | 'transport';
  command: string;
  fields: Fields;
}

/**
 * A command counts only on the channel that lists it: 'EV_SG_LOGIN' passes on 'extension' but is
 * refused on 'public'.
 */
const CHANNELS = new Map<unknown, readonly unknown[]>([
  [
    'public',
    ['EV_SG_TURN', 'EV_SG_FIRE', 'EV_SG_SYNC', 'EV_SG_OTHERS_LOGIN', 'EV_SG_OTHERS_LOGOUT', 'EV_SG_LOBBY_INFO'],
  ],
  [
    'extension',
    [
      'gameLoginReturn',
      'EV_SG_USERINFO',
      'EV_SG_LOGIN',
      'EV_SG_LOGOUT',
      'EV_SG_QUICK_LOGIN',
      'changeBalance',
      'heartbeat',
      'IDLE_REMIND',
      'SC_ACCOUNT_STATUS',
    ],
  ],
  ['transport', ['login', 'lobbyJoin', 'roomJoin', 'disconnect']],
]);

/**
 * Strings, because they are compared with the keys of a parsed object.
 */
const SEATS: readonly string[] = ['0', '1', '2'];
const LONGEST_ENTITY = 1_000_000;
const MOST_ENTRIES = 128;

/** The commands whose fields are looked into. */
const CHECKS = new Map<unknown, (fields: Fields, init: Mirror7011BridgeInit) => void>([
  ['login', ({ playerId }, init) => requireValue(playerId === init.playerId, 'MIRROR7011_PLAYER_MISMATCH')],
  ['changeBalance', ({ balance }) => void integer(balance)],
  ['EV_SG_TURN', ({ llTurn }) => void integer(llTurn)],
  ['EV_SG_LOGIN', checkRoomLogin],
  ['EV_SG_FIRE', (fields) => void readEntries(fields)],
  ['EV_SG_SYNC', (fields) => readEntries(fields).forEach(checkSync)],
]);

/**
 * Returns the very object it was given, not a copy. Commands without an entry in `CHECKS` pass
 * with any record as their fields.
 */
export function validateMirror7011Authority(init: Mirror7011Init, event: unknown): Mirror7011AuthorityEvent {
  requireAuthority(init);
  assertMirror7011Public(event);
  // Anything but a record becomes an empty one, so that it fails the scope check below instead of
  // breaking the destructuring.
  const message = isRecord(event) ? event : {};
  const { type, protocol, roomId, epoch, sequence, eventId, fields, channel, command } = message;
  const isOurs = roomId === init.roomId && epoch === init.epoch;
  requireValue(type === 'mirror7011.authority' && protocol === 1 && isOurs, 'MIRROR7011_SCOPE');
  integer(sequence, 1);
  text(eventId, 160);
  requireValue(isRecord(fields), 'MIRROR7011_FIELDS');
  requireValue(CHANNELS.get(channel)?.includes(command), 'MIRROR7011_AUTHORITY_CHANNEL');
  CHECKS.get(command)?.(fields, init);
  return message as unknown as Mirror7011AuthorityEvent;
}

function checkRoomLogin(fields: Fields, { playerId }: Mirror7011BridgeInit): void {
  requireValue(fields.bLogInSuccess === true && fields.bStreamer === false, 'MIRROR7011_ROOM_LOGIN');
  integer(fields.llTurn);
  integer(fields.iRoomType, 0, 2);
  // The inner call runs first and gives the lower bound for the outer one: with iMinBet 1, an
  // iMaxBet of 0 is refused and 1 passes.
  integer(fields.iMaxBet, integer(fields.iMinBet, 1));
  const view = jsonField(fields.sRoomView);
  // An empty view passes this test, but fails the one for the player's own seat.
  const isTable = Object.keys(view).every((seat) => SEATS.includes(seat));
  requireValue(isTable, 'MIRROR7011_THREE_SEATS');
  const players = Object.values(view) as Fields[];
  const isSeated = players.some(({ id }) => id === playerId);
  requireValue(isSeated, 'MIRROR7011_OWN_SEAT_REQUIRED');
  for (const { id, cb, uid } of players) {
    integer(id, 1);
    integer(cb);
    text(uid, 64);
  }
}

/**
 * Checks the list but not its entries: 128 pass, 129 don't, and even a null entry is returned.
 */
function readEntries({ entity, ts }: Fields): Fields[] {
  const entries: unknown = jsonField(entity, LONGEST_ENTITY);
  requireValue(Array.isArray(entries) && entries.length <= MOST_ENTRIES, 'MIRROR7011_EVENT_ARRAY');
  integer(ts);
  return entries;
}

/** What a shot has brought: the game would show a result without a total as a win of nothing. */
function checkSync({ playerId, bulletId, creditBalance, spinRequest, spinResult }: Fields): void {
  integer(playerId, 1);
  integer(bulletId);
  integer(creditBalance);
  requireValue(isRecord(spinRequest), 'MIRROR7011_SPIN_REQUEST');
  jsonField(spinRequest.targetInfo);
  // A shot without a result, null or undefined, is valid and needs no total.
  if (spinResult == null) return;
  const { mechanismResult } = spinResult as Fields;
  requireValue(isRecord(mechanismResult), 'MIRROR7011_RESULT_CONTRACT');
  integer(mechanismResult.totalWin);
}
