import { catalogue } from '../framework/mvc';

/** The kinds of messages that the store keeps the last of. */
const KINDS = [
  'CS_GAME_LOGIN',
  'SC_GAME_LOGIN',
  'SC_LOBBY_JOIN',
  'SC_LOBBY_INFO',
  'SC_USER_INFO',
  'CS_QUICK_ROOM_LOGIN',
  'SC_QUICK_ROOM_LOGIN_FAIL',
  'SC_ROOM_JOIN',
  'SC_ROOM_LOGIN',
  'CS_ROOM_LOGOUT',
  'SC_ROOM_LOGOUT',
  'SC_PLAYER_ROOM_LOGIN',
  'SC_PLAYER_ROOM_LOGOUT',
  'SC_TURN',
  'CS_FIRE',
  'SC_FIRE',
  'CS_HIT',
  'SC_SYNC',
  'SC_CHANGE_BALANCE',
  'CS_ACHIEVEMENT_DRAW',
  'SC_ACHIEVEMENT_DRAW',
  'SC_ACHIEVEMENT_DRAW_ERROR',
  'SC_MAINTENANCE',
  'SC_BROADCAST',
  'CS_TRANSFER_AMOUNT',
  'SC_TRANSFER_AMOUNT',
  'SC_JACKPOT_POOL_BROADCAST',
  'SC_JACKPOT_HIT_BROADCAST',
  'CS_GET_JACKPOT_RANKING_LIST',
  'SC_GET_JACKPOT_RANKING_LIST',
  'CS_ANIMATION_COMPLETE',
] as const;

export type MessageKind = (typeof KINDS)[number];
type SetEvent = `ON_SET_${MessageKind}_${'START' | 'DONE'}`;

const setEvents = Object.fromEntries(
  KINDS.flatMap((kind) => [`ON_SET_${kind}_START`, `ON_SET_${kind}_DONE`]).map((name) => [name, name]),
) as { readonly [Name in SetEvent]: Name };

/** What the store of messages tells: of each kind that a message comes, and that it is kept. The body is the message. */
export const ProtocolEvent = catalogue('ProtocolEvent', {
  /** [message id, request]: it is kept, and sent. */
  NEW_PROTOCOL: 'newProtocol',
  ENABLE_SC_SEND_NOTIFICATION: 'enableSCSendNotification',
  ENABLE_CS_HIT_SEND_NOTIFICATION: 'enableCSHitSendNotification',
  CLEAR_LOBBY_ROOM_DATA: 'clearLobbyRoomData',
  /** Before anybody else hears of the user's information. */
  ON_SET_SC_USER_INFO_DONE_BEFORE: 'ON_SET_SC_USER_INFO_DONE_BEFORE',
  ON_SET_SC_SYNC_DONE2: 'ON_SET_SC_SYNC_DONE2',
  /** A shot that has hit nothing that the server knows. */
  ON_SET_SC_SYNC_FAIL: 'ON_SET_SC_SYNC_FAIL',
  ...setEvents,
});

/** What the connection is asked for, and tells. */
export const GameServerEvent = catalogue('GameServerEvent', {
  DISCONNECT: 'Disconnect',
  MAINTENANCE_RECONNECT: 'MaintenanceReconnect',
  ENABLE_SEND_REQUEST: 'EnableSendRequest',
  BEFORE_MAINTENANCE_RECONNECT: 'beforeMaintenanceReconnect',
  ON_CS_CONNECTION_DONE: 'onCSConnectionDone',
  ON_CS_DISCONNECT_DONE: 'onCSDisconnectDone',
  ON_CS_LOGIN_DONE: 'onCSLoginDone',
  ON_SC_CONNECTION_DONE: 'onSCConnectionDone',
  ON_SC_CONNECTION_FAIL: 'onSCConnectionFail',
  ON_SC_CONNECTION_LOST: 'onSCConnectionLost',
  ON_SC_LOGIN_DONE: 'onSCLoginDone',
  ON_SC_LOGIN_FAIL: 'onSCLoginErrorFail',
  ON_SC_EXTENSION_DONE: 'onSCExtensionDone',
  ON_SC_PUBLIC_DONE: 'onSCPublicDone',
  ON_SC_LOBBY_JOIN_DONE: 'onSCLobbyJoinDone',
  ON_SC_LOBBY_JOIN_ERROR: 'onSCLobbyJoinError',
  ON_SC_ROOM_JOIN_DONE: 'onSCRoomJoinDone',
  ON_SC_ROOM_JOIN_ERROR: 'onSCRoomJoinError',
  ON_PING_PONG_DONE: 'onPingPongDone',
  ON_SET_IS_RECONNECT_REQUEST_DONE: 'onSetIsReconnectRequestDone',
  ON_SEND_STREAMER_HISTORY_DONE: 'onSCStreamerLoginDone',
});

/** What the player wants of the server. */
export const CSProtocolEvent = catalogue('CSProtocolEvent', {
  /** The cannon's angle in whole degrees. */
  FIRE: 'fire',
  /** A `HitCSProtocolData`. */
  HIT: 'hit',
  /** A `CSRoomLogoutEnum`, or nothing. */
  LOGOUT: 'logout',
  /** The room's type. */
  LOGIN: 'login',
});

/** Why the player leaves a room. */
export const CSRoomLogoutEnum = { NORMAL: 0, MAINTENANCE: 1, INSUFFICIENT: 2 } as const;
export type CSRoomLogout = (typeof CSRoomLogoutEnum)[keyof typeof CSRoomLogoutEnum];
