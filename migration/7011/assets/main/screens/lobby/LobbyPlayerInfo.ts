/*
 * Shows the player's name and credit in the lobby. Messages from the page and from the server
 * reach the proxy through the mediator. The proxy remembers the latest of each and repaints the
 * layer if the screen is active, otherwise `begin` paints it later. Amounts come in two units, and
 * both end as cents before they are turned into text.
 */
import type { Label } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { RootMediator, type EventMap } from '../../framework/mvc';
import { WebEvent } from '../../host/events';
import type { UserInfoWebData } from '../../host/records';
import { ProtocolEvent } from '../../protocol/events';
import type { SCChangeBalanceProtocolData, SCUserInfoProtocolData } from '../../protocol/messages';
import { SceneEnum } from '../../scene/events';
import { AdaptiveViewport } from '../../util/CanvasUtil';
import { CENTS, getCreditString, NumberUtil } from '../../util/numbers';
import { layerFor, ScreenProxy } from '../ScreenProxy';

/** Who plays, and what he has. The server's word counts for more than that of the page around the game. */
export class LobbyPlayerInfoProxy extends ScreenProxy<LobbyPlayerInfoLayerComponent> {
  static override readonly NAME = 'LobbyPlayerInfoProxy';

  private userName = '';
  private showName = '';
  /**
   * The last credit message, kept as the call that writes it, so its unit needn't be stored beside
   * the amount. Undefined means that there is no amount to write.
   */
  private write: ((layer: LobbyPlayerInfoLayerComponent) => void) | undefined;

  protected begin(layer: LobbyPlayerInfoLayerComponent): void {
    // An empty `showName` falls through to the page's name, so the order in which the two messages
    // arrive doesn't matter.
    layer.setName(this.showName || this.userName);
    this.write?.(layer);
  }

  private refresh(): void {
    if (this.activity && this.layer) this.begin(this.layer);
  }

  onGetUserInfoDone({ userName, userID, uid }: UserInfoWebData): void {
    // `??` passes over null and undefined only: an empty `userName` is taken as it stands and
    // `userID` isn't tried.
    this.userName = userName ?? userID ?? uid;
    this.refresh();
  }

  onSetSCUserInfoDone({ showName, llCent }: SCUserInfoProtocolData): void {
    this.showName = showName ?? '';
    this.write = (layer) => layer.setCreditByCent(llCent);
    this.refresh();
  }

  onSetSCChangeBalanceDone({ balance }: SCChangeBalanceProtocolData): void {
    // Replaces what the user info set, and the other way round: whichever message came last
    // decides the credit.
    this.write = (layer) => layer.setCreditByTenDollar(balance);
    this.refresh();
  }

  /** What he had before the battle is no longer true. */
  onSetSCRoomLogoutDone(): void {
    // No refresh here. The next `begin` sets the name and leaves the credit label alone until a
    // new amount arrives.
    this.write = undefined;
  }
}

export class LobbyPlayerInfoMediator extends RootMediator {
  static override readonly NAME = 'LobbyPlayerInfoMediator';

  override registerNotification(): EventMap {
    const info = () => LobbyPlayerInfoProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Lobby, info),
      [WebEvent.ON_GET_USER_INFO_DONE]: (user: UserInfoWebData) => info().onGetUserInfoDone(user),
      [ProtocolEvent.ON_SET_SC_USER_INFO_DONE]: (user: SCUserInfoProtocolData) => info().onSetSCUserInfoDone(user),
      [ProtocolEvent.ON_SET_SC_CHANGE_BALANCE_DONE]: (change: SCChangeBalanceProtocolData) =>
        info().onSetSCChangeBalanceDone(change),
      [ProtocolEvent.ON_SET_SC_ROOM_LOGOUT_DONE]: () => info().onSetSCRoomLogoutDone(),
    };
  }
}

export class LobbyPlayerInfoLayerComponent extends layerFor(() => LobbyPlayerInfoProxy.getInstance()) {
  nameLabel: Label | null = null;
  creditLabel: Label | null = null;

  override start(): void {
    if (this.node.parent) AdaptiveViewport.register(this.node.parent);
  }

  setName(name: string): void {
    if (this.nameLabel) this.nameLabel.string = name;
  }

  setCreditByCent(cents: number): void {
    if (this.creditLabel) this.creditLabel.string = getCreditString(cents);
  }

  /** Of credits. What is less than a cent doesn't count. */
  setCreditByTenDollar(credits: number): void {
    // Multiplies first and cuts afterwards. Cut first, 12.5 credits would count as 12 and lose the
    // half.
    this.setCreditByCent(NumberUtil.trunc(NumberUtil.multiply(credits, CENTS)));
  }

  cleanAllUiObjs(): void {}
}

script('LobbyPlayerInfo', { LobbyPlayerInfoLayerComponent });
