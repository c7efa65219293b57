import { SeatEvent } from '../battle/seats/events';
import { BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { GameServerEvent, ProtocolEvent } from '../protocol/events';
import { Logger } from '../util/Logger';
import { needsDisconnect, needsLobby, webErrorCode } from './codes';
import { ErrorMessageEvent, TypeErrorMessageEnum } from './events';

type Failure = readonly [kind: number, value: number, text?: string];

/** A part of the game may keep a failure back until its own show is over. */
interface FeatureHandle {
  disableWebError(kind: number, value: number, text?: string): boolean;
}

/** Lets the page around the game tell the player of failures, and sends him where he can go on. */
export class ErrorMessageProxy extends BaseProxy {
  static override readonly NAME = 'ErrorMessageProxy';

  isReconnecting = false;
  /** One failure waits while the player is in a bonus game. */
  messageDataQueue: Failure | undefined;
  private featureHandle: FeatureHandle | undefined;
  private isInBonusGame = false;

  setFeatureHandle(handle: FeatureHandle): void {
    this.featureHandle = handle;
  }

  setWebErrorCode(kind: number, value: number, text?: string): void {
    const isFinal = kind === TypeErrorMessageEnum.ConnectionLost || needsDisconnect(kind, value);
    // Without a line a bonus game may never end.
    if (this.isInBonusGame && !isFinal) this.messageDataQueue = [kind, value, text ?? ''];
    else if (isFinal || !this.featureHandle?.disableWebError(kind, value, text)) this.show(kind, value, text);
  }

  private show(kind: number, value: number, text?: string): void {
    if (needsLobby(kind)) notify(ErrorMessageEvent.ON_GO_TO_LOBBY);
    if (needsDisconnect(kind, value)) notify(ErrorMessageEvent.ON_DISCONNECT);
    if (this.isReconnecting && kind === TypeErrorMessageEnum.ConnectionLost) return;
    const code = webErrorCode(kind, value);
    Logger.e(`[ErrorCode] ${code}`, this);
    notify(ErrorMessageEvent.ON_SHOW_ERROR_MSG, [code, text]);
  }

  setIsInBonusGame(isIn: boolean): void {
    this.isInBonusGame = isIn;
    const { messageDataQueue: failure } = this;
    if (!failure) return;
    if (isIn) return Logger.e('messageDataQueue can not have value in baseGame', this);
    this.messageDataQueue = undefined;
    this.setWebErrorCode(...failure);
  }
}

export class ErrorMessageMediator extends RootMediator {
  static override readonly NAME = 'ErrorMessageMediator';

  override registerNotification(): EventMap {
    const errors = () => ErrorMessageProxy.getInstance();
    return {
      [ErrorMessageEvent.SHOW_ERROR]: (failure: Failure) => errors().setWebErrorCode(...failure),
      [ErrorMessageEvent.SHOW_MAINTENANCE_ANNOUNCE]: () =>
        errors().setWebErrorCode(TypeErrorMessageEnum.MaintenanceAnnounce, 0),
      [SeatEvent.ON_SET_SELF_IN_BONUS_GAME_DONE]: ({ isBonus }: { readonly isBonus: boolean }) =>
        errors().setIsInBonusGame(isBonus),
      [GameServerEvent.BEFORE_MAINTENANCE_RECONNECT]: () => void (errors().isReconnecting = true),
      [ProtocolEvent.ON_SET_SC_GAME_LOGIN_DONE]: () => void (errors().isReconnecting = false),
      // His seat is gone, and its bonus game with it.
      [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: () => errors().setIsInBonusGame(false),
    };
  }
}
