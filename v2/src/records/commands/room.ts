import type { MirrorCorvoReply } from '../../mirror-corvo/records';
import type { MirrorMarlReply, MirrorMarlWorldStamp } from '../../mirror-marl/records';
import type { Mirror7011BattleSnapshot } from '../../mirror7011/records';
import type { Mirror7011SpecialReply } from '../../mirror7011/specials/Mirror7011SpecialSessions';
import { isRecord, type Fields } from '../../primitives';
import type { VoskBridgeInit } from '../../vosk/records';
import type { RoomScope } from '../authority';
import type { HallRoom } from '../hall';
import type { PymCollection } from '../pym';
import type { AuthorityReply, FireReply } from '../room-packet';
import { CHOICE_7011, isCoordinate, OPERATION, PYM_STEP, SHOT } from './common';
import {
  field,
  isAnything,
  isCount,
  isFiniteNumber,
  isName,
  isNumber,
  isPositive,
  isString,
  optional,
  readFields,
  type CommandTable,
  type RecordOf,
} from './fields';

const isCorvoKind = (value: unknown): value is 'login' | 'extension' => value === 'login' || value === 'extension';
const isScope = (value: unknown): value is RoomScope =>
  isRecord(value) && isString(value.roomId) && isString(value.sessionId) && isCount(value.epoch);
const isWorldStamp = (value: unknown): value is MirrorMarlWorldStamp =>
  isRecord(value) && isString(value.version) && isString(value.pathCatalogHash);
/** Hosted games say null where they have nothing to say. */
const orNull =
  <Value>(accepts: (value: unknown) => value is Value) =>
  (value: unknown): value is Value | null =>
    value === null || accepts(value);

/** A command of a game that speaks to a server of its own; its family reads what is in the body. */
const NATIVE = {
  /** Release id of the room that the game was opened for. */
  templateId: field(isString, 'KEEL_TEMPLATE_NOT_PUBLISHED'),
  /** The family's word, the page's 32 hexadecimal digits and a rising serial, with "_" between them. */
  operationId: field(isString, 'KEEL_NATIVE_INSTANCE_INVALID'),
  body: field(isRecord, 'KEEL_NATIVE_REQUEST_INVALID'),
  scope: optional(field(isScope, 'STALE_ROUTE')),
};

/**
 * What a room's presentation asks the client's gateway for: each row is the command's type and its reader at once. The room's
 * scope goes with all that are asked in one.
 */
const ROOM_COMMANDS = {
  auth: {},
  'room.enter': { productId: field(isString, 'ROOM_CLOSED'), roomTypeId: field(isString, 'ROOM_CLOSED') },
  'room.leave': {},
  'room.snapshot': {},
  'room.fire': {
    ...SHOT,
    /** The presentation's own count; the gateway has another. */
    seq: field(isPositive, 'INVALID_SEQUENCE'),
    cannonId: field(isString, 'CANNON_NOT_AVAILABLE'),
    /** Stake in the room's own money. */
    power: field(isNumber, 'KEEL_WAGER_INVALID'),
    /** 0 for the ordinary cannon. */
    bulletType: optional(field(isCount, 'PYM_UNKNOWN_BULLET')),
    /** Width of the shooter's own view. */
    pymViewportWidth: optional(field(isFiniteNumber, 'AIM_INVALID')),
    /** Where the stroke of a first-generation cannon began. */
    strokeStartX: optional(field(isCoordinate, 'AIM_INVALID')),
    strokeStartY: optional(field(isCoordinate, 'AIM_INVALID')),
  },
  'room.equip': { cannonId: field(isString, 'VOSK_UNKNOWN_WEAPON') },
  'room.feature': PYM_STEP,
  'room.accumulator': OPERATION,
  'room.mirror7011.special': { ...OPERATION, ...CHOICE_7011 },
  'room.vosk.action': {
    eventId: field(isCount, 'VOSK_FEATURE_SCOPE'),
    stage: field(isCount, 'VOSK_FEATURE_STAGE'),
    op: field(isString, 'VOSK_FEATURE_PHASE'),
    choice: optional(field(orNull(isNumber), 'VOSK_FEATURE_CHOICE')),
    aimX: optional(field(orNull(isNumber), 'INVALID_AIM')),
    aimY: optional(field(orNull(isNumber), 'INVALID_AIM')),
    targetFishId: optional(field(orNull(isName), 'TARGET_INVALID')),
    targetGeneration: optional(field(orNull(isCount), 'TARGET_INVALID')),
    shotId: optional(field(orNull(isCount), 'VOSK_FEATURE_PHASE')),
  },
  'room.vosk.inventory': {
    op: field(isString, 'VOSK_INVENTORY_REQUEST'),
    operationId: optional(field(isString, 'VOSK_INVENTORY_REQUEST')),
    /** What is used. */
    itemId: optional(field(isString, 'VOSK_INVENTORY_REQUEST')),
    /** Only `true` says anything. */
    bombRange: optional(field(isAnything, 'VOSK_INVENTORY_REQUEST')),
    /** The bomb that is thrown. */
    grantId: optional(field(isString, 'VOSK_INVENTORY_REQUEST')),
  },
  'room.vosk.prop': {
    propType: field(isCount, 'VOSK_PROP_REQUEST'),
    /** Of the use in this room: asked for again it can't count twice. */
    sequence: field(isPositive, 'VOSK_PROP_REQUEST'),
  },
  'room.vosk.exchange': { ...OPERATION, points: field(isString, 'WD_EXCHANGE_POINTS') },
  'room.mirrorCorvo.request': {
    ...NATIVE,
    kind: field(isCorvoKind, 'MIRROR_CORVO_COMMAND_UNSUPPORTED'),
    command: field(isString, 'MIRROR_CORVO_COMMAND_UNSUPPORTED'),
  },
  'room.mirrorMarl.request': {
    ...NATIVE,
    service: field(isCount, 'KEEL_MARL_FEATURE_ADAPTER_PENDING'),
    cmd: field(isCount, 'KEEL_MARL_FEATURE_ADAPTER_PENDING'),
    /** Names the world that the game draws. */
    clientWorld: optional(field(isWorldStamp, 'MIRROR_MARL_WORLD_MISMATCH')),
  },
} as const satisfies CommandTable;

export type RoomCommandName = keyof typeof ROOM_COMMANDS;
export type RoomCommand<Name extends RoomCommandName> = RecordOf<(typeof ROOM_COMMANDS)[Name]>;

type Outside = 'auth' | 'room.enter' | 'room.mirrorCorvo.request' | 'room.mirrorMarl.request';

/** A command as it is sent. */
export type RoomRequest<Name extends RoomCommandName> = Name extends Outside
  ? RoomCommand<Name>
  : RoomCommand<Name> & RoomScope;

/** The reply of "room.enter"; a family adds what its presentation starts from. */
export type RoomAdmission = RoomScope & {
  template?: HallRoom;
  vosk?: VoskBridgeInit;
  mirror7011?: Mirror7011BattleSnapshot;
};

interface RoomReplies {
  auth: unknown;
  'room.enter': RoomAdmission;
  'room.leave': AuthorityReply;
  /** The family's own entry snapshot. */
  'room.snapshot': unknown;
  'room.fire': FireReply;
  'room.equip': { cannonId: string; power: 1 };
  'room.feature': unknown;
  'room.accumulator': PymCollection;
  'room.mirror7011.special': Mirror7011SpecialReply;
  'room.vosk.action': unknown;
  'room.vosk.inventory': Fields;
  'room.vosk.prop': AuthorityReply;
  'room.vosk.exchange': Fields;
  'room.mirrorCorvo.request': MirrorCorvoReply;
  'room.mirrorMarl.request': MirrorMarlReply;
}

export type RoomReply<Name extends RoomCommandName> = RoomReplies[Name];

/** A command with the room that it is sent from. */
export const inRoom = <Command extends object>(
  { roomId, sessionId, epoch }: RoomScope,
  command: Command,
): Command & RoomScope => ({ ...command, roomId, sessionId, epoch });

export const isRoomCommand = (name: string): name is RoomCommandName => Object.hasOwn(ROOM_COMMANDS, name);

export function readRoomCommand<Name extends RoomCommandName>(name: Name, body: Fields): RoomCommand<Name> {
  return readFields<(typeof ROOM_COMMANDS)[Name]>(ROOM_COMMANDS[name], body);
}
