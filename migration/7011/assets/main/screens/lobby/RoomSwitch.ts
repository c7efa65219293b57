/*
 * Puts a button into the battle that opens the room selector, and carries out what is chosen
 * there. The end of the button's click clip sends a notification, which the mediator hands to the
 * proxy. The proxy builds a new selector from the latest server messages each time and holds at
 * most one. A chosen room goes on to LobbyAreaProxy, and where there is no choice of rooms the
 * press asks for a logout instead.
 */
import { Button, UITransform, type Node, type sp } from '../../../../../../hosted/engine';
import { script } from '../../../../../../hosted/engine/script';
import { whileIn } from '../../battle/BattleProxy';
import { notify, RootMediator, type EventMap } from '../../framework/mvc';
import { WebProxy } from '../../host/WebProxy';
import { CSProtocolEvent } from '../../protocol/events';
import { ProtocolProxy } from '../../protocol/ProtocolProxy';
import { SceneEnum } from '../../scene/events';
import { SpineTableEnum } from '../../tables/records';
import { SpineUtil } from '../../util/table-art';
import { place, playPress } from '../../util/controls';
import { RoomSelectorEvent } from '../events';
import { layerFor, ScreenProxy } from '../ScreenProxy';
import { LobbyAreaProxy } from './LobbyArea';
import { ROOM_SELECTOR, RoomSelectorComponent } from './RoomSelector';
import { playersOf, zonesOf } from './zones';

const CLICK = 'Click';
const AREA = 76;

/** A button that acts when its press has been seen to its end. */
export class SwitchRoomComponent {
  readonly spine: sp.Skeleton | undefined;
  private onClickComplete: (() => void) | null = null;

  constructor(parent: Node) {
    this.spine = SpineUtil.attachSpineByID(SpineTableEnum.SwitchRoom, parent);
    if (!this.spine) return;
    this.spine.setCompleteListener((animation) => {
      // The listener hears the end of other clips too, and only that of the click may act.
      if (animation === CLICK) this.onClickAnimationComplete();
    });
    const { node } = this.spine;
    node.getComponent(UITransform)!.setContentSize(AREA, AREA);
    node.addComponent(Button);
    node.on(Button.EventType.CLICK, () => this.onSpineClick());
  }

  setOnClickComplete(callback: () => void): void {
    // Holds one callback: a second call replaces the first.
    this.onClickComplete = callback;
  }

  onSpineClick(): void {
    if (this.spine) SpineUtil.playAnimation(this.spine, CLICK);
    playPress();
  }

  onClickAnimationComplete(): void {
    this.onClickComplete?.call(this);
  }
}

/** Lets the player go over to another room from within the battle. */
export class RoomSelectorProxy extends ScreenProxy<RoomSelectorLayerComponent> {
  static override readonly NAME = 'RoomSelectorProxy';

  private selector: RoomSelectorComponent | undefined;

  /** Where there is only one type of room, the button leads to the lobby, if nothing else leads out of the battle. */
  protected begin(layer: RoomSelectorLayerComponent): void {
    // Hidden only when there is a single type of room and the page shows its own way home. Page
    // data that hasn't come counts as no way home, so the button stays.
    layer.button.active = this.hasChoice || !WebProxy.getInstance().gameDataWebData?.isShowGoHome;
  }

  private get hasChoice(): boolean {
    // Before the user info has come this counts 0 types, which is no choice.
    return (ProtocolProxy.getInstance().scUserInfo?.iRoomType.length ?? 0) > 1;
  }

  protected override end(): void {
    // Goes at once, without the exit clip. A selector that `hideModule` has already let go is no
    // longer held here and is destroyed by its own callback.
    this.selector?.roomNode.destroy();
    this.selector = undefined;
  }

  showModule(): void {
    if (!this.hasChoice) return notify(CSProtocolEvent.LOGOUT);
    const { scUserInfo, scLobbyInfo, scRoomLogin } = ProtocolProxy.getInstance();
    // `place` comes last in the chain, so no second board is put up while one is held, or while
    // the screen isn't active or the user info is missing.
    const hall = this.activity && !this.selector && scUserInfo && place(ROOM_SELECTOR, this.layer!.node);
    if (!hall) return;
    const selector = (this.selector = new RoomSelectorComponent(hall));
    selector.cover();
    selector.setZones(zonesOf(scUserInfo));
    selector.setPlayers(playersOf(scUserInfo, scLobbyInfo?.iLobbyRoomInfo ?? []));
    // Without a room login, -1 leaves every card without an arrow.
    selector.setCurrentRoom(scRoomLogin?.iRoomType ?? -1);
    selector.onCloseCallback = () => this.hideModule();
    selector.onRoomSelectedCallback = (roomType) => {
      // `hideModule` empties the field, so the comparison below needs the local `selector`.
      // Choosing the room he is already in just closes the board.
      this.hideModule();
      if (roomType !== selector.currentRoomType) LobbyAreaProxy.getInstance().changeRoom(roomType);
    };
    selector.showUI();
  }

  hideModule(): void {
    const { selector } = this;
    // Cleared before the exit clip starts: a second call then finds nothing to hide, and a new
    // board may open while the old one is still leaving. The callback keeps the old one through
    // the local constant.
    this.selector = undefined;
    selector?.hideUI(() => selector.roomNode.destroy());
  }
}

export class RoomSelectorMediator extends RootMediator {
  static override readonly NAME = 'RoomSelectorMediator';

  override registerNotification(): EventMap {
    const selector = () => RoomSelectorProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, selector),
      [RoomSelectorEvent.SHOW_MODULE]: () => selector().showModule(),
      [RoomSelectorEvent.HIDE_MODULE]: () => selector().hideModule(),
    };
  }
}

export class RoomSelectorLayerComponent extends layerFor(() => RoomSelectorProxy.getInstance()) {
  /** Where the button to the other rooms stands. */
  button!: Node;

  override onLoad(): void {
    // `button` must be set before this runs, since the figure is attached to it here.
    new SwitchRoomComponent(this.button).setOnClickComplete(() => notify(RoomSelectorEvent.SHOW_MODULE));
    super.onLoad();
  }
}

script('RoomSwitch', { RoomSelectorLayerComponent });
