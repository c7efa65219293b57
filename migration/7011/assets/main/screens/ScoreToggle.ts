/*
 * Keeps one flag for how wins are shown and makes the two looks of a button follow it. A tap flips
 * the flag in the proxy, which hands it back to the layer; the layer keeps no mode of its own. The
 * mediator brings the proxy news of the room login and of whether the own seat is idle.
 */
import { UIOpacity, type Node } from '../../../../../hosted/engine';
import { script } from '../../../../../hosted/engine/script';
import { whileIn } from '../battle/BattleProxy';
import { SeatEvent } from '../battle/seats/events';
import { RootMediator, type EventMap } from '../framework/mvc';
import { ProtocolEvent } from '../protocol/events';
import { SceneEnum } from '../scene/events';
import { onTap, place, playPress } from '../util/controls';
import { layerFor, ScreenProxy } from './ScreenProxy';

const ART = 'ScoreToggle';
/** The button steps back while shots fly. */
const [CALM, BUSY] = [255, 150];

/** Lets the player see his wins as amounts, or as multiples of his bet. */
export class ScoreToggleProxy extends ScreenProxy<ScoreToggleLayerComponent> {
  static override readonly NAME = 'ScoreToggleProxy';

  private _isCreditMode = true;

  protected begin(layer: ScoreToggleLayerComponent): void {
    // The flag outlives the layer, so a new layer takes up the choice made before.
    layer.setCreditMode(this._isCreditMode);
  }

  toggle(): void {
    this._isCreditMode = !this._isCreditMode;
    this.layer?.setCreditMode(this._isCreditMode);
  }

  isCreditMode(): boolean {
    return this._isCreditMode;
  }

  onRoomLoginDone(): void {
    this.layer?.setCreditMode(this._isCreditMode);
    this.layer?.showModule();
  }

  onSelfIdleChanged(isIdle: boolean): void {
    // Unlike the login, this counts only while the part is active.
    if (this.activity) this.layer?.handleSeatVisible(isIdle);
  }
}

export class ScoreToggleMediator extends RootMediator {
  static override readonly NAME = 'ScoreToggleMediator';

  override registerNotification(): EventMap {
    const toggle = () => ScoreToggleProxy.getInstance();
    return {
      ...whileIn(SceneEnum.Battle, toggle),
      [SeatEvent.ON_SELF_IDLE_CHANGED]: (isIdle: boolean) => toggle().onSelfIdleChanged(isIdle),
      [ProtocolEvent.ON_SET_SC_ROOM_LOGIN_DONE]: () => toggle().onRoomLoginDone(),
    };
  }
}

/** One button, which shows what wins are shown as. */
export class ScoreToggleLayerComponent extends layerFor(() => ScoreToggleProxy.getInstance()) {
  private button: Node | undefined;

  override onLoad(): void {
    this.button = place(ART, this.node);
    onTap(this.button, () => {
      playPress();
      ScoreToggleProxy.getInstance().toggle();
    });
    // Comes last because it hands the layer to the proxy, which may call setCreditMode at once.
    // Without the button in place that call would change nothing.
    super.onLoad();
  }

  setCreditMode(isCredit: boolean): void {
    // Exactly one look is wanted at a time: true shows Credit and hides Odds.
    for (const [name, isShown] of [['Credit', isCredit] as const, ['Odds', !isCredit] as const]) {
      const look = this.button?.getChildByName(name);
      if (look) look.active = isShown;
    }
  }

  showModule(): void {
    this.handleSeatVisible(true);
  }

  handleSeatVisible(isIdle: boolean): void {
    const { button } = this;
    if (!button) return;
    (button.getComponent(UIOpacity) ?? button.addComponent(UIOpacity)).opacity = isIdle ? CALM : BUSY;
  }
}

script('ScoreToggle', { ScoreToggleLayerComponent });
