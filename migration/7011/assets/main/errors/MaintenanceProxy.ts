/*
 * Holds a maintenance announcement back until the player can be interrupted, then has the game
 * connect anew. The announcement, a scene change, the seat's idle notification and a new ticket
 * all lead to the same check, which goes on only in the lobby or in a battle where nothing of his
 * is pending. On its way the check sends a notification that returns through the mediator and sets
 * the flag that stops further checks. The next finished game login clears both flags.
 */
import { SeatEvent } from '../battle/seats/events';
import { SeatProxy } from '../battle/seats/SeatProxy';
import { BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { proxyNamed } from '../framework/proxies';
import { WebEvent } from '../host/events';
import { CSProtocolEvent, CSRoomLogoutEnum, GameServerEvent, ProtocolEvent } from '../protocol/events';
import { SceneEnum, SceneEvent, type SceneChange, type SceneValue } from '../scene/events';
import { ErrorMessageEvent, MaintenanceEvent } from './events';

/** The server goes for a while: the player is logged in anew as soon as nothing of his is under way. */
export class MaintenanceProxy extends BaseProxy {
  static override readonly NAME = 'MaintenanceProxy';

  private scene: SceneValue | undefined;
  private isAnnounced = false;
  private isReconnecting = false;

  setScene(scene: SceneValue): void {
    this.scene = scene;
  }

  /** Whoever has no seat has nothing under way. */
  isSelfIdle(): boolean {
    return SeatProxy.getInstance().getSelfSeatData()?.isSelfIdle ?? true;
  }

  /**
   * Listeners are told of false as well; the check that follows then ends at its first line.
   */
  setMaintenance(isAnnounced: boolean): void {
    this.isAnnounced = isAnnounced;
    notify(MaintenanceEvent.ON_MAINTENANCE);
  }

  checkMaintenance(): void {
    if (!this.isAnnounced || this.isReconnecting) return;
    if (this.scene === SceneEnum.Battle) {
      // The announcement stays set on this return, so a later idle notification, scene change or
      // ticket tries again. A JuBaoPenProxy that isn't registered holds nothing up.
      if (!this.isSelfIdle() || proxyNamed('JuBaoPenProxy')?.hasPendingBonusOrInOpenProcess()) return;
      notify(CSProtocolEvent.LOGOUT, CSRoomLogoutEnum.MAINTENANCE);
    } else if (this.scene !== SceneEnum.Lobby) return;
    notify(ErrorMessageEvent.SHOW_MAINTENANCE_ANNOUNCE);
    // The mediator answers this with beforeMaintenanceReconnect before notify returns. So
    // isReconnecting is already true when MAINTENANCE_RECONNECT goes out, and a check set off by
    // that one stops at once.
    notify(GameServerEvent.BEFORE_MAINTENANCE_RECONNECT);
    notify(GameServerEvent.MAINTENANCE_RECONNECT);
  }

  beforeMaintenanceReconnect(): void {
    this.isReconnecting = true;
  }

  /** The announcement was for the server that has gone. */
  onGameLoginDone(): void {
    // Read before the flags are cleared: a login that no maintenance caused ends quietly, and
    // listeners to ON_MAINTENANCE_DONE find both flags false.
    const wasReconnecting = this.isReconnecting;
    this.isReconnecting = this.isAnnounced = false;
    if (!wasReconnecting) return;
    notify(WebEvent.RESET_WEB_ERROR_MESSAGE);
    notify(MaintenanceEvent.ON_MAINTENANCE_DONE);
  }
}

/** The scene's parts come to rest first. */
const AFTER_SCENE_MS = 200;

export class MaintenanceMediator extends RootMediator {
  static override readonly NAME = 'MaintenanceMediator';

  override registerNotification(): EventMap {
    const maintenance = () => MaintenanceProxy.getInstance();
    const check = () => maintenance().checkMaintenance();
    return {
      [SceneEvent.ON_CHANGE_DONE]: (change: SceneChange) => {
        if (change.length < 2) return;
        maintenance().setScene(change[1]);
        // The scene is stored at once and only the check waits. It reads the state at the time it
        // runs, so a further change within the 200 ms is taken into account.
        setTimeout(check, AFTER_SCENE_MS);
      },
      [SeatEvent.ON_SET_SELF_IS_IDLE_CHANGE_DONE]: check,
      [ProtocolEvent.ON_SET_SC_MAINTENANCE_DONE]: (isAnnounced: boolean) => maintenance().setMaintenance(isAnnounced),
      // Nothing else may happen for a while to a player who only watches.
      [MaintenanceEvent.ON_MAINTENANCE]: check,
      [GameServerEvent.BEFORE_MAINTENANCE_RECONNECT]: () => maintenance().beforeMaintenanceReconnect(),
      [WebEvent.ON_GET_NEW_TICKET_DONE]: check,
      [ProtocolEvent.ON_SET_SC_GAME_LOGIN_DONE]: () => maintenance().onGameLoginDone(),
    };
  }
}
