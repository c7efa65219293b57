/*
 * Waits in a battle room after an insufficient balance error until the player's own shots and
 * bonuses are done, then logs him out of the room and writes his last known credit into the stored
 * user info. The error starts the wait and checks at once; the seat's notification checks again
 * later. His own syncs keep the credit up to date meanwhile. Without enable no error starts a
 * wait, and disable drops one that is unfinished.
 */
import { whileIn } from '../battle/BattleProxy';
import { SeatEvent } from '../battle/seats/events';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { proxyNamed } from '../framework/proxies';
import { CSProtocolEvent, CSRoomLogoutEnum, GameServerEvent, ProtocolEvent } from '../protocol/events';
import { ProtocolProxy } from '../protocol/ProtocolProxy';
import type { SCSyncProtocolData } from '../protocol/sync';
import { SceneEnum } from '../scene/events';
import { ErrorMessageEvent, InsufficientBalanceEvent, ServerErrorCodeErrorMessageEnum } from './events';

/** Takes a player who can't pay any more out of his room, once all that he has shot is settled. */
export class InsufficientBalanceProxy extends BaseProxy {
  static override readonly NAME = 'InsufficientBalanceProxy';

  private isActive = false;
  private isInsufficient = false;
  /** What he has after his last hit: the server's information is from before the battle. */
  private credit: number | undefined;

  getIsInsufficient(): boolean {
    return this.isInsufficient;
  }

  setIsInsufficient(isInsufficient: boolean): void {
    this.isInsufficient = isInsufficient;
    notify(InsufficientBalanceEvent.ON_INSUFFICIENT, isInsufficient);
  }

  enable(): void {
    this.isActive = true;
    // A credit left from an earlier room would otherwise end up in the user info if no sync of his
    // own comes in this one.
    this.credit = undefined;
  }

  onSync({ isSelf, creditBalance }: SCSyncProtocolData): void {
    if (isSelf) this.credit = creditBalance;
  }

  /** The next room hears the server, whatever this one was waiting for. */
  disable(): void {
    this.isActive = false;
    // During a wait check switches the server's notifications off, so dropping the wait has to
    // switch them on again. Without a wait there is nothing to undo.
    if (!this.isInsufficient) return;
    this.setIsInsufficient(false);
    notify(ProtocolEvent.ENABLE_SC_SEND_NOTIFICATION, true);
  }

  onShowError([, value]: readonly [number, number]): void {
    if (value !== ServerErrorCodeErrorMessageEnum.InsufficientBalance || !this.isActive) return;
    proxyNamed('BulletProxy')?.onInsufficientBalanceError();
    // Has to come before check, which returns at once while this is false.
    this.setIsInsufficient(true);
    this.check();
  }

  /**
   * Without a seat he counts as idle, so check doesn't wait for him.
   */
  getSelfIdle(): boolean {
    return SeatProxy.getInstance().getSelfSeatData()?.isNoQueueBulletAndBonusBySelf ?? true;
  }

  check(): void {
    if (!this.isInsufficient || !this.isActive) return;
    notify(ProtocolEvent.CLEAR_LOBBY_ROOM_DATA);
    notify(ProtocolEvent.ENABLE_SC_SEND_NOTIFICATION, false);
    if (!this.getSelfIdle()) return;
    // Cleared before the logout, so that a check set off by one of the following notifications
    // returns at once instead of logging him out twice.
    this.setIsInsufficient(false);
    notify(ProtocolEvent.ENABLE_SC_SEND_NOTIFICATION, true);
    // The server has put him out already: only the game has to learn of it.
    notify(GameServerEvent.ENABLE_SEND_REQUEST, false);
    notify(CSProtocolEvent.LOGOUT, CSRoomLogoutEnum.INSUFFICIENT);
    notify(GameServerEvent.ENABLE_SEND_REQUEST, true);
    const store = ProtocolProxy.getInstance();
    const { scUserInfo, scLobbyInfo } = store;
    // A credit of 0 counts: with 0 here and a stored llCent of 500 the result is 0. Only when no
    // sync of his own has come since enable does the 500 stay.
    if (scUserInfo) store.scUserInfo = { ...scUserInfo, llCent: this.credit ?? scUserInfo.llCent };
    if (scLobbyInfo) store.scLobbyInfo = scLobbyInfo;
  }
}

export class InsufficientBalanceMediator extends RootMediator {
  static override readonly NAME = 'InsufficientBalanceMediator';

  override registerNotification(): EventMap {
    const balance = () => InsufficientBalanceProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, balance),
      [ProtocolEvent.ON_SET_SC_SYNC_START]: (sync: SCSyncProtocolData) => balance().onSync(sync),
      [ErrorMessageEvent.SHOW_ERROR]: (failure: readonly [number, number]) => balance().onShowError(failure),
      [SeatEvent.ON_SET_SELF_IS_NO_QUEUE_BULLET_AND_BONUS_CHANGE_DONE]: () => balance().check(),
    };
  }
}
