/*
 * Offers the types of rooms in the lobby and turns the player's choice into a login. The proxy
 * gathers what the server says of user and rooms, and fills the cards as soon as it is active and
 * has both the user info and a layer. A choice runs from the selector through the layer, which
 * checks the credit, to the proxy, which sends the login. A change from room to room is kept, sent
 * off as a logout, and finished when the lobby begins.
 */
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { SoundEvent } from '../../effects/sound/events';
import { ErrorMessageEvent, TypeErrorMessageEnum } from '../../errors/events';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { CSProtocolEvent, ProtocolEvent } from '../../protocol/events';
import type {
  SCChangeBalanceProtocolData,
  SCLobbyInfoProtocolData,
  SCUserInfoProtocolData,
} from '../../protocol/messages';
import { SceneEnum, SceneEvent, type SceneChange } from '../../scene/events';
import { tables } from '../../tables/TableProxy';
import { place } from '../../util/controls';
import { layerFor, ScreenProxy } from '../ScreenProxy';
import { ROOM_SELECTOR, RoomSelectorComponent } from './RoomSelector';
import { playersOf, zonesOf } from './zones';

/** Why the server lets nobody in who has nothing. */
const NO_MONEY = 2;
/** A room that hasn't answered by then may be tried again. */
const PATIENCE = 4;

/** Offers the types of rooms in the lobby. */
export class LobbyAreaProxy extends ScreenProxy<LobbyAreaLayerComponent> {
  static override readonly NAME = 'LobbyAreaProxy';

  private _scUserInfo: SCUserInfoProtocolData | undefined;
  private _isNegativeCredit = false;
  private players: readonly number[] = [];
  /** The player has chosen it before he left the last one. */
  private next: number | undefined;

  /**
   * Starts the music, fills the cards, then carries out a change of room that is under way. next
   * is cleared before the login goes out, so a later return to the lobby doesn't repeat it. The
   * test is against undefined, so a room type of 0 would count as well.
   */
  protected begin(): void {
    notify(SoundEvent.PLAY, tables().getLobbyBackgroundConfigTableData().backgroundSoundID);
    this.checkAndSetArea();
    const { next } = this;
    this.next = undefined;
    if (next !== undefined) this.onRoomSelected(next);
  }

  protected override end(): void {
    notify(SoundEvent.STOP_BY_ID, tables().getLobbyBackgroundConfigTableData().backgroundSoundID);
  }

  /**
   * Forgets the user's data when a battle is left. It must not touch next: changeRoom has set it
   * before the logout, and begin still needs it.
   */
  resetData(): void {
    this._scUserInfo = undefined;
    this._isNegativeCredit = false;
  }

  onSetScUserInfoDone(info: SCUserInfoProtocolData): void {
    this._scUserInfo = info;
    // Only a debt counts: -1 bars the way, 0 doesn't. In that case the server decides.
    this._isNegativeCredit = info.llCent < 0;
    this.checkAndSetArea();
  }

  onSetScChangeBalanceDone({ balance }: SCChangeBalanceProtocolData): void {
    // The cards don't depend on the balance, so only the flag changes.
    this._isNegativeCredit = balance < 0;
  }

  onSetScLobbyInfoDone({ iLobbyRoomInfo }: SCLobbyInfoProtocolData): void {
    this.players = iLobbyRoomInfo;
    this.checkAndSetArea();
  }

  checkAndSetArea(): void {
    const { _scUserInfo: info, layer } = this;
    // User info, room info and the beginning of the lobby may come in any order. Each of them
    // calls this method, and the last one needed gets through.
    if (!this.activity || !info || !layer) return;
    // zonesOf must give its lists in the order of the layer's parameters: smallest bets, largest
    // bets, demons.
    layer.resetZoneDataArray(...zonesOf(info));
    layer.setPlayers(playersOf(info, this.players));
  }

  getIsNavigateCredit(): boolean {
    return this._isNegativeCredit;
  }

  onRoomSelected(roomType: number): void {
    notify(CSProtocolEvent.LOGIN, roomType);
  }

  /** From one room into another: the way leads through the lobby. */
  changeRoom(roomType: number): void {
    // Stored before the logout is sent, so that begin finds it however soon the lobby follows.
    this.next = roomType;
    notify(CSProtocolEvent.LOGOUT);
  }
}

export class LobbyAreaMediator extends RootMediator {
  static override readonly NAME = 'LobbyAreaMediator';

  override registerNotification(): EventMap {
    const area = () => LobbyAreaProxy.getInstance();
    const inLobby = whileIn(SceneEnum.Lobby, area);
    return {
      ...inLobby,
      [SceneEvent.ON_BEFORE_CHANGE]: (change: SceneChange) => {
        // This entry replaces the one of the same name spread in from inLobby, so it has to call
        // that one itself. Without the call the proxy would miss what whileIn does before a
        // change.
        inLobby[SceneEvent.ON_BEFORE_CHANGE]!(change as never);
        // Needs a change that names more than one scene: [Battle, Lobby] resets the data, [Battle]
        // alone doesn't.
        if (change.length > 1 && change[0] === SceneEnum.Battle) area().resetData();
      },
      [ProtocolEvent.ON_SET_SC_USER_INFO_DONE]: (info: SCUserInfoProtocolData) => area().onSetScUserInfoDone(info),
      [ProtocolEvent.ON_SET_SC_CHANGE_BALANCE_DONE]: (change: SCChangeBalanceProtocolData) =>
        area().onSetScChangeBalanceDone(change),
      [ProtocolEvent.ON_SET_SC_LOBBY_INFO_DONE]: (info: SCLobbyInfoProtocolData) => area().onSetScLobbyInfoDone(info),
    };
  }
}

/** The cards. Until the server has said what it offers, all are open: it decides in any case. */
export class LobbyAreaLayerComponent extends layerFor(() => LobbyAreaProxy.getInstance()) {
  private selector: RoomSelectorComponent | undefined;

  override onLoad(): void {
    const hall = place(ROOM_SELECTOR, this.node);
    this.selector = hall && new RoomSelectorComponent(hall);
    // The callback is set before the cards are shown, so that no choice goes unheard.
    if (this.selector) this.selector.onRoomSelectedCallback = (roomType) => this.enter(roomType);
    this.selector?.showUI();
    super.onLoad();
  }

  resetZoneDataArray(minBets: number[], maxBets: number[], demons: number[]): void {
    this.selector?.setZones([minBets, maxBets, demons]);
  }

  setPlayers(counts: readonly number[]): void {
    this.selector?.setPlayers(counts);
  }

  /**
   * With a debt the player gets the error at once and no login is sent. Otherwise the cards are
   * locked before the login goes out, so a second tap can't send another. The selector is there
   * for certain, since the call comes from its own callback.
   */
  private enter(roomType: number): void {
    const { selector } = this;
    const area = LobbyAreaProxy.getInstance();
    if (area.getIsNavigateCredit())
      return notify(ErrorMessageEvent.SHOW_ERROR, [TypeErrorMessageEnum.QuickRoomLoginFail, NO_MONEY]);
    // One wish at a time.
    selector!.isClickEnabled = false;
    // Unlocks after 4 seconds whether or not an answer has come, so a login that leads nowhere
    // doesn't leave the cards dead.
    this.scheduleOnce(() => (selector!.isClickEnabled = true), PATIENCE);
    area.onRoomSelected(roomType);
  }
}

script('LobbyArea', { LobbyAreaLayerComponent });
