import { ServerErrorCodeErrorMessageEnum, TypeErrorMessageEnum, WebErrorCodeErrorMessageEnum } from './events';

const Kind = TypeErrorMessageEnum;
const Server = ServerErrorCodeErrorMessageEnum;
const Web = WebErrorCodeErrorMessageEnum;

/** What the page around the game is told of each kind of failure. */
const CODES: Readonly<Record<number, number>> = {
  [Kind.LoadGroupError]: Web.GameLoadingFail,
  [Kind.ConnectionFail]: Web.ConnectionFail,
  [Kind.ConnectionLost]: Web.ConnectionLost,
  [Kind.LoginError]: Web.LoginError,
  [Kind.GameLoginFail]: Web.GameLoginReturn,
  [Kind.IdleRemind]: Web.IdleTooLong,
  [Kind.AccountStatus]: Web.AccountStatus,
  // It comes back soon.
  [Kind.MaintenanceAnnounce]: Web.Disconnect,
  [Kind.LobbyJoinError]: Web.CantLogin,
  [Kind.QuickRoomLoginFail]: Web.CantLogin,
  [Kind.RoomJoinError]: Web.CantLogin,
  [Kind.RoomLoginFail]: Web.CantLogin,
};

/** The same for what the server says of a failure. */
const SERVER_CODES: Readonly<Record<number, number>> = {
  [Server.LoginError]: Web.LoginError,
  [Server.LogoutError]: Web.LogoutError,
  [Server.Disconnect]: Web.Disconnect,
  [Server.FCInfoIndexError]: Web.FCInfoIndexError,
  [Server.FireError]: Web.FireError,
  [Server.FireDragonDataError]: Web.FireDragonDataError,
  [Server.HitDataError]: Web.HitDataError,
  [Server.HitAccountError]: Web.HitAccountError,
  [Server.LimitReached]: Web.YourHaveReachedYourBettingLimit,
  [Server.InsufficientBalance]: Web.InsufficientBalance,
  [Server.TopUpFailed]: Web.TopUpFailed,
  [Server.WithDrawError]: Web.WithdrawError,
};

/** Why a room doesn't let the player in. */
const ROOM_CODES: Readonly<Record<number, number>> = { 1: Web.FullSeat, 2: Web.CanNotLoginRoomWithNoMoney };

const ROOM_FAILURES: ReadonlySet<number> = new Set([Kind.QuickRoomLoginFail, Kind.RoomJoinError, Kind.RoomLoginFail]);
const LOST: ReadonlySet<number> = new Set([Kind.GameLoginFail, Kind.LoginError, Kind.IdleRemind, Kind.AccountStatus]);

export const webErrorCode = (kind: number, value: number): number =>
  (kind === Kind.ServerErrorCode ? SERVER_CODES[value] : undefined) ??
  (kind === Kind.QuickRoomLoginFail ? ROOM_CODES[value] : undefined) ??
  CODES[kind] ??
  Web.DefaultError;

/** He isn't let into a room, and chooses another. */
export const needsLobby = (kind: number): boolean => ROOM_FAILURES.has(kind);

/** Nothing more can be done on this line. */
export const needsDisconnect = (kind: number, value: number): boolean =>
  LOST.has(kind) || (kind === Kind.ServerErrorCode && (value === Server.Disconnect || value === Server.LoginError));
