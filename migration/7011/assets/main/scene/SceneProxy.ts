import { find } from '../../../../../hosted/engine';
import { AssetsEvent } from '../assets/events';
import { BaseConfig } from '../framework/settings';
import { BaseProxy, notify, RootMediator, type EventMap } from '../framework/mvc';
import { CSProtocolEvent, CSRoomLogoutEnum, ProtocolEvent } from '../protocol/events';
import { SceneEnum } from './events';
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
  private roomType: number | undefined;
  /** A developer wants to see the lobby whatever the server offers. */
  isLobbyForced = false;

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
    this.flow.root ??= find('Canvas/Scenes') ?? undefined;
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

  /** The lobby waits for it. A player whose room is settled needs none. */
  onUserInfoDone({ iRoomType, specificRoomType }: UserInfo): void {
    const { flow } = this;
    const [only, ...others] = iRoomType;
    const named = BaseConfig.isSpecificRoomType ? specificRoomType : undefined;
    const room = named ?? (others.length ? undefined : only);
    const isBack = flow.ready.betweenBattles.isMaintenance;
    if (flow instanceof DirectBattle3DSceneFlow) flow.isDirectBattle = room !== undefined && !this.isLobbyForced;
    flow.ready.lobby.isSCUserInfoDone = true;
    const wanted = isBack
      ? this.roomType
      : this.isDirectBattle && flow.currentScene < SceneEnum.Battle
        ? room
        : undefined;
    if (wanted !== undefined) notify(CSProtocolEvent.LOGIN, wanted);
    else flow.check();
  }

  onQuickRoomLogin({ iRoomType }: { readonly iRoomType: number }): void {
    this.roomType = iRoomType;
    this.flow.ready.toBattle.isCSQuickRoomLogin = true;
    this.flow.check();
  }

  onRoomLoginDone(): void {
    this.flow.ready.battle.isSCRoomLogin = true;
    this.flow.check();
  }

  onRoomLogout({ type = CSRoomLogoutEnum.NORMAL }: { readonly type?: number }): void {
    const { betweenBattles, toLobby, battle } = this.flow.ready;
    battle.isSCRoomLogin = false;
    // The server goes for a moment: the same battle is entered again.
    if (type === CSRoomLogoutEnum.MAINTENANCE) betweenBattles.isMaintenance = true;
    else betweenBattles.isCSRoomLogout = toLobby.isCSRoomLogout = true;
    if (type === CSRoomLogoutEnum.INSUFFICIENT && this.flow instanceof DirectBattle3DSceneFlow) {
      this.flow.isDirectBattle = false;
    }
    this.flow.check();
  }
}

export class SceneMediator extends RootMediator {
  static override readonly NAME = 'SceneMediator';

  override registerNotification(): EventMap {
    const scenes = () => SceneProxy.getInstance();
    return {
      [AssetsEvent.ON_LOAD_BATCH_0_DONE]: () => scenes().onLoadingResourceDone(),
      [AssetsEvent.ON_LOAD_BATCH_1_DONE]: () => scenes().onLobbyResourceDone(),
      [AssetsEvent.ON_LOAD_BATCH_2_DONE]: () => scenes().onBattleResourceDone(),
      [ProtocolEvent.ON_SET_SC_USER_INFO_DONE]: (info: UserInfo) => scenes().onUserInfoDone(info),
      [ProtocolEvent.ON_SET_CS_QUICK_ROOM_LOGIN_DONE]: (request: { iRoomType: number }) =>
        scenes().onQuickRoomLogin(request),
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: () => scenes().onRoomLoginDone(),
      [ProtocolEvent.ON_SET_CS_ROOM_LOGOUT_DONE]: (request: { type?: number }) => scenes().onRoomLogout(request),
    };
  }
}
