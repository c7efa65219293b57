import { catalogue } from '../framework/mvc';

export const ErrorMessageEvent = catalogue('ErrorMessageEvent', {
  /** [kind, value] or [kind, value, text] */
  SHOW_ERROR: 'showError',
  SHOW_MAINTENANCE_ANNOUNCE: 'showMaintenanceAnnounce',
  ON_DISCONNECT: 'onDisconnect',
  ON_GO_TO_LOBBY: 'onGoToLobby',
  /** [code of the page around the game, text] */
  ON_SHOW_ERROR_MSG: 'onShowErrorMsg',
});

export const MaintenanceEvent = catalogue('MaintenanceEvent', {
  ON_MAINTENANCE: 'onMaintenance',
  ON_MAINTENANCE_DONE: 'onMaintenanceDone',
});

export const InsufficientBalanceEvent = catalogue('InsufficientBalanceEvent', { ON_INSUFFICIENT: 'onInsufficient' });

/** What has failed. */
export const TypeErrorMessageEnum = {
  LoadGroupError: 0,
  ConnectionFail: 1,
  ConnectionLost: 2,
  LoginError: 3,
  GameLoginFail: 4,
  IdleRemind: 5,
  AccountStatus: 6,
  ServerErrorCode: 7,
  MaintenanceAnnounce: 8,
  LobbyJoinError: 9,
  QuickRoomLoginFail: 10,
  RoomJoinError: 11,
  RoomLoginFail: 12,
  StoreError: 13,
} as const;

/** What the server says of a failure. */
export const ServerErrorCodeErrorMessageEnum = {
  LoginError: 0,
  LogoutError: 1,
  Disconnect: 2,
  FCInfoIndexError: 3,
  FireError: 4,
  FireDragonDataError: 5,
  HitDataError: 6,
  HitAccountError: 7,
  LimitReached: 9,
  InsufficientBalance: 10,
  TopUpFailed: 11,
  WithDrawError: 100,
  DefaultError: 9999,
} as const;

/** What the page around the game is told, which has a text for each. */
export const WebErrorCodeErrorMessageEnum = {
  ConnectionFail: 0,
  ConnectionLost: 1,
  CanNotLoginRoomWithNoMoney: 2,
  YourHaveReachedYourBettingLimit: 9,
  InsufficientBalance: 10,
  IdleTooLong: 100,
  AccountStatus: 101,
  GameLoginReturn: 200,
  GameLoadingFail: 220,
  ReInquireTicketFail: 301,
  FCInfoIndexError: 7102,
  FireError: 7103,
  FireDragonDataError: 7104,
  HitDataError: 7105,
  HitAccountError: 7106,
  WithdrawError: 7107,
  CantLogin: 7108,
  FullSeat: 7109,
  LoginError: 7110,
  LogoutError: 7111,
  Disconnect: 7112,
  LoginFail: 7113,
  TopUpFailed: 7116,
  DefaultError: 9999,
} as const;
