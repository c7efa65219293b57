/*
 * Turns notifications about assets, user info and rooms into steps of the scene flow. The mediator
 * passes each one to the proxy, which mostly records it in the flow's readiness flags and then
 * lets the flow check whether it can go on. Because the flags stay set until a scene uses them up,
 * resources and server answers may arrive in varying order. The proxy also decides whether a
 * player skips the lobby and which room he is logged into again after maintenance.
 */
import { find } from '../../../../../hosted/engine';
import { AssetsEvent } from '../assets/events';
import { ErrorMessageEvent } from '../errors/events';
import { BaseConfig } from '../framework/settings';
import { BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { CSProtocolEvent, CSRoomLogoutEnum, ProtocolEvent } from '../protocol/events';
import { ProtocolProxy } from '../protocol/ProtocolProxy';
import { SceneEnum, SceneEvent, type SceneChange } from './events';
import { DirectBattle3DSceneFlow, type SceneFlow } from './SceneFlow';

/** What the server offers a player who has logged in. */
interface UserInfo {
  readonly iRoomType: readonly number[];
  readonly specificRoomType?: number;
}

/** Which scene is shown. */
export class SceneProxy extends BaseProxy {
  static override readonly NAME = 'SceneProxy';

  private flow: SceneFlow = new DirectBattle3DSceneFlow();
  /**
   * The room of the last quick login, kept for logging in again after maintenance.
   */
  private roomType: number | undefined;
  /** A developer wants to see the lobby whatever the server offers. */
  isLobbyForced = false;

  /**
   * Nothing is carried over from the former flow: its current scene, readiness flags and root
   * nodes go with it.
   */
  initSceneFlowStrategy(flow: SceneFlow): void {
    this.flow = flow;
  }

  get scene(): number {
    return this.flow.currentScene;
  }

  get isDirectBattle(): boolean {
    return this.flow instanceof DirectBattle3DSceneFlow && this.flow.isDirectBattle;
  }

  onLoadingResourceDone(): void {
    // The roots must be known before loadScene, since the flow hangs the new view below them. One
    // that isn't found stays undefined and is looked up again at the next call.
    this.flow.root ??= find('Canvas/Scenes') ?? undefined;
    this.flow.stageRoot ??= find('Stage3D') ?? undefined;
    this.flow.ready.loading.isLoadingResourceDone = true;
    this.flow.loadScene(SceneEnum.Loading);
  }

  onLobbyResourceDone(): void {
    this.flow.ready.lobby.isLobbyResourceDone = true;
    this.flow.check();
  }

  onBattleResourceDone(): void {
    this.flow.ready.battle.isBattleResourceDone = true;
    this.flow.check();
  }

  /** The lobby waits for it. A player who has just come, and whose room is settled, needs none. */
  onUserInfoDone({ iRoomType, specificRoomType }: UserInfo): void {
    const { flow } = this;
    const [only, ...others] = iRoomType;
    const named = BaseConfig.isSpecificRoomType ? specificRoomType : undefined;
    // A single offered room is settled: [2] gives 2, while [0, 1] and an empty list give
    // undefined. A specific room type goes before the list where the settings allow it.
    const room = named ?? (others.length ? undefined : only);
    // Relies on the order in SceneEnum: only Main (0) and Loading (1) count as having just come.
    const isNew = flow.currentScene <= SceneEnum.Loading && room !== undefined && !this.isLobbyForced;
    this.setDirectBattle(isNew);
    // Set even when he goes straight into a room. The flag then waits, and the lobby can use it
    // once he has left the battle.
    flow.ready.lobby.isSCUserInfoDone = true;
    const wanted = flow.ready.betweenBattles.isMaintenance ? this.roomType : isNew ? room : undefined;
    if (wanted !== undefined) notify(CSProtocolEvent.LOGIN, wanted);
    else flow.check();
  }

  /** No room lets him in: he chooses another. */
  onGoToLobby(): void {
    // Must come before the lobby is checked, because a direct battle bars the way to it. From a
    // battle only the logout is requested here; the scene changes when that logout is reported.
    this.setDirectBattle(false);
    this.flow.ready.betweenBattles.isMaintenance = false;
    if (this.scene === SceneEnum.Battle) notify(CSProtocolEvent.LOGOUT);
    else this.returnToLobby();
  }

  /** The server should say anew what it offers him. Where it is silent, its last word counts. */
  returnToLobby(): void {
    const { lobby } = this.flow.ready;
    lobby.isSCUserInfoDone ||= ProtocolProxy.getInstance().scUserInfo !== undefined;
    this.flow.check();
  }

  private setDirectBattle(isDirect: boolean): void {
    // Other flows have no such switch, so for them this does nothing.
    if (this.flow instanceof DirectBattle3DSceneFlow) this.flow.isDirectBattle = isDirect;
  }

  onQuickRoomLogin({ iRoomType }: { readonly iRoomType: number }): void {
    this.roomType = iRoomType;
    this.flow.ready.toBattle.isCSQuickRoomLogin = true;
    this.flow.check();
  }

  onRoomLoginDone(): void {
    const { battle, toLobby, betweenBattles } = this.flow.ready;
    battle.isSCRoomLogin = true;
    // Whatever he has left, he is in a room again.
    toLobby.isCSRoomLogout = betweenBattles.isCSRoomLogout = false;
    this.flow.check();
  }

  onRoomLogout({ type = CSRoomLogoutEnum.NORMAL }: { readonly type?: number }): void {
    const { betweenBattles, toLobby, battle } = this.flow.ready;
    // Withdraws a login that no battle has used yet. Otherwise someone who left before the
    // battle's resources were there would still be taken into it.
    battle.isSCRoomLogin = false;
    // The server goes for a moment: the same battle is entered again.
    if (type === CSRoomLogoutEnum.MAINTENANCE) betweenBattles.isMaintenance = true;
    else {
      // Both flags are set because each flow reads its own: the direct one betweenBattles, the
      // others toLobby.
      betweenBattles.isCSRoomLogout = toLobby.isCSRoomLogout = true;
      this.setDirectBattle(false);
    }
    this.flow.check();
  }
}

/** Nobody looks at a transition for longer than that. */
const PATIENCE_MS = 5000;

export class SceneMediator extends RootMediator {
  static override readonly NAME = 'SceneMediator';

  override registerNotification(): EventMap {
    // Looked up when a notification arrives, so registering the mediator doesn't need the proxy
    // yet.
    const scenes = () => SceneProxy.getInstance();
    return {
      [AssetsEvent.ON_LOAD_BATCH_0_DONE]: () => scenes().onLoadingResourceDone(),
      [AssetsEvent.ON_LOAD_BATCH_1_DONE]: () => scenes().onLobbyResourceDone(),
      [AssetsEvent.ON_LOAD_BATCH_2_DONE]: () => scenes().onBattleResourceDone(),
      [ProtocolEvent.ON_SET_SC_USER_INFO_DONE]: (info: UserInfo) => scenes().onUserInfoDone(info),
      [ProtocolEvent.ON_SET_CS_QUICK_ROOM_LOGIN_DONE]: (request: { iRoomType: number }) =>
        scenes().onQuickRoomLogin(request),
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: () => scenes().onRoomLoginDone(),
      [SceneEvent.ON_CHANGE_DONE]: ([, entered]: SceneChange) => {
        if (entered !== SceneEnum.TransitionsB2B) return;
        // The timer isn't cancelled when user info comes in time, so the scene is checked again
        // when it fires. If he reached the lobby after two seconds, nothing happens at five.
        setTimeout(() => scenes().scene === SceneEnum.TransitionsB2B && scenes().returnToLobby(), PATIENCE_MS);
      },
      [ErrorMessageEvent.ON_GO_TO_LOBBY]: () => scenes().onGoToLobby(),
      [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: (request: { type?: number }) => scenes().onRoomLogout(request),
    };
  }
}
